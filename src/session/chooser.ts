/**
 * The choice of business unit, market area and role that the whole app then works for. The login asks for it
 * where the server's record leaves it open; with `switchRole` a signed-in user changes it.
 */
import { html, nothing } from "lit-html";
import { post } from "#core/service";
import { setValueToLocalStorage } from "#core/storage";
import type { AuthorizationRecord, MarketArea, Organization, PlatformLoginData, Role } from "#core/user";
import { toast } from "#screen/dialogs";
import type { Layer } from "#screen/layer";
import { fillPopAlertInfo, promptButtons } from "#session/chooser/popAlertInfo";
import * as rules from "#session/chooser/rules";
import { steps } from "#session/steps";

/** The key under which the phone remembers a user's choice: "<role code>,<business-unit id>,<market-area id>". */
export const choiceKey = (loginName: string | undefined): string => `${loginName}currentRoleAndOrganize`;

/**
 * Opens the chooser. `current` is the remembered choice, or empty. Resolves with true if the choice changed, and false
 * if the user kept it, cancelled or has to log in again.
 */
export function showMultipUserInfoChoose(
  record: AuthorizationRecord,
  login: PlatformLoginData,
  roles: readonly Role[],
  units: readonly Organization[],
  areas: readonly MarketArea[],
  current: string,
  goHome: boolean,
): Promise<boolean> {
  return new Promise((settle) => {
    new Chooser({ roles, units, areas }, current, { record, login, goHome }, settle);
  });
}

/** Whose choice it is, and whether the home opens after it. */
interface Session {
  record: AuthorizationRecord;
  login: PlatformLoginData;
  goHome: boolean;
}

class Chooser {
  private now: rules.Choosing;
  private applied = false;
  /** Without a clear answer, the server may have saved a choice all the same. */
  private hasSent = false;
  private layer: Layer;

  constructor(
    private offer: rules.Offer,
    private current: string,
    private session: Session,
    settle: (applied: boolean) => void,
  ) {
    this.now = rules.startChoosing(offer);
    this.layer = fillPopAlertInfo({
      className: "chooser",
      view: (layer) => this.view(layer),
      onBackKey: () => this.layer.close(),
      onClose: () => settle(this.applied),
    });
    this.warn(rules.warnings(offer));
  }

  /** Shows them in sequence, since a new toast replaces the previous one. */
  private warn([text, ...rest]: string[]): void {
    if (text && this.layer.isOpen) void toast(text, "tips").then(() => this.warn(rest));
  }

  private choose(now: rules.Choosing): void {
    this.now = now;
    this.layer.render();
  }

  private async confirm(): Promise<void> {
    const missing = rules.missingChoice(this.offer, this.now);
    if (missing) return void toast(missing, "tips");
    const role = this.now.role?.roleCode ?? "";
    const unit = this.now.unit?.organizationId ?? "";
    const area = this.now.area?.id;
    const isCurrent = !this.hasSent && area && this.current === `${role},${unit},${area}`;
    if (isCurrent) return this.layer.close();

    await this.layer.write(() => this.updateRoleAndOrgnize(role, unit, area));
  }

  /** Saves the choice on the server, then applies it locally unless the server requires a new login. */
  private async updateRoleAndOrgnize(role: string, organization: string, marketAreaId?: string) {
    const { record, login, goHome } = this.session;
    const choice = { userId: login.userId, role, organization, marketAreaId };
    this.hasSent = true;
    const answer = await post("HTTP_BASE_SETROLEANDORGNIZE", choice);
    // The session may have ended meanwhile; a stale reply must not restore it.
    if (!this.layer.isOpen) return;
    if (this.current) localStorage.removeItem("preAccount");
    // A role or unit that was granted after the login is missing in the record, and only a new login fetches it.
    const isNew = !goHome && !isGranted(record, role, organization);
    if (answer === "ok" || isNew) {
      toast("事业部,区域市场及角色信息发生变化，请重新登录", "success");
      steps.outLogin();
    } else {
      this.applied = true;
      const remembered = `${role},${organization},${marketAreaId ?? null}`;
      setValueToLocalStorage(choiceKey(login._A_P_userLoginName), remembered);
      steps.loginSuccAndGoHomePage(record, login, role, organization, marketAreaId ?? "", goHome);
    }
    this.layer.close();
  }

  private view(layer: Layer) {
    const { offer, now } = this;
    return html`
      <h2 class="box-title">请选择此次登录角色、组织信息</h2>
      <div class="chooser-body">
        ${choices("事业部", offer.units, offer.units, now.unit, {
          name: (unit) => unit.organizationName,
          tap: (unit) => this.choose(rules.tapUnit(offer, now, unit)),
        })}
        ${
          offer.areas.length
            ? choices("区域市场", offer.areas, now.openAreas, now.area, {
                name: (area) => area.name,
                tap: (area) => this.choose(rules.tapArea(offer, now, area)),
              })
            : nothing
        }
        ${choices("角色", offer.roles, now.openRoles, now.role, {
          name: (role) => role.roleName,
          tap: (role) => this.choose(rules.tapRole(now, role)),
        })}
      </div>
      ${promptButtons(layer, () => this.confirm())}`;
  }
}

const isGranted = (
  { authority, organizationList }: AuthorizationRecord,
  role: string,
  organization: string,
): boolean =>
  Boolean(authority?.roleList?.some(({ roleCode }) => String(roleCode) === String(role))) &&
  Boolean(organizationList?.some(({ organizationId }) => String(organizationId) === String(organization)));

interface Entry<T> {
  name(entry: T): string | undefined;
  tap(entry: T): void;
}

/** A row of single-choice chips. */
const choices = <T>(
  label: string,
  all: readonly T[],
  open: readonly T[],
  chosen: T | undefined,
  entry: Entry<T>,
) => html`
  <section class="chooser-row" role="group" aria-label=${label}>
    <h3>${label}</h3>
    ${all.map(
      (one) => html`<button type="button" class="choice" aria-pressed=${one === chosen}
        ?disabled=${!open.includes(one)} @click=${() => entry.tap(one)}>${entry.name(one)}</button>`,
    )}
    ${all.length ? nothing : html`<p>暂无数据</p>`}
  </section>`;

steps.showMultipUserInfoChoose = showMultipUserInfoChoose;
