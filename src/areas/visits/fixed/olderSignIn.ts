/** The sign-in of the older visit pages: within 1000 m, and with an offer to store a store's missing position. */
import { html } from "lit-html";
import { signInAt, storeCustomerPosition } from "#areas/visits/fixed/cardsDetail";
import { isItsDay, signedView, tellNoPosition, tellRefusal } from "#areas/visits/signIn";
import { isSigned, type VisitRecord } from "#areas/visits/visit";
import type { Maybe } from "#core/nullable";
import { type Point, pointOf, type StoredPoint } from "#phone/map/point";
import { getDistance, getUserLocation, type LocationResult } from "#phone/position";
import { confirmCaution, toast } from "#screen/dialogs";
import type { Host } from "#screen/page";
import { button, type Part, section } from "#screen/views";

/** Metres; exactly as far is still near enough. */
const LIMIT = 1000;

export type SignInFacts = Pick<VisitRecord, "isSigned" | "signTime" | "signAddress">;

export interface OlderSignInSettings {
  visit(): VisitRecord;
  /** Notes a sign-in in the visit that the page holds. */
  signed(sign: SignInFacts): void;
  /** Who is visited, with the position stored for them. */
  host(): Promise<StoredPoint & { id?: Maybe<string> }>;
  address(): Maybe<string>;
}

export class OlderSignIn {
  private storedHere?: Point;
  private isSigning = false;

  constructor(
    private readonly host: Host,
    private readonly settings: OlderSignInSettings,
  ) {}

  private async signIn(): Promise<void> {
    if (!isItsDay(this.settings.visit())) return;
    await this.host.write(async () => {
      this.isSigning = true;
      await this.check().catch(tellRefusal);
      this.isSigning = false;
    });
  }

  private async check(): Promise<void> {
    const here = await getUserLocation().catch(tellNoPosition);
    if (!here) return;
    if (!pointOf(here)) return void toast(`当前位置与客户位置距离计算失败:${JSON.stringify(here)}`, "error");
    const host = await this.settings.host();
    const store = this.storedHere ?? pointOf(host);
    if (!store) return this.offerToStore(host.id, here);
    if (getDistance(here.latitude, here.longitude, store.latitude, store.longitude) > LIMIT / 1000)
      return void toast(`当前位置不在${LIMIT}m有效范围内`, "error");
    await signInAt(this.settings.visit().id, here.address);
    this.settings.signed({ isSigned: 1, signTime: Date.now(), signAddress: here.address });
  }

  private async offerToStore(id: Maybe<string>, here: LocationResult): Promise<void> {
    if (!(await confirmCaution("是否用当前签到位置更新客户位置？"))) return;
    await storeCustomerPosition(id, here, this.settings.address() ? "" : here.address);
    this.storedHere = here;
    toast("使用当前地址信息更新客户地址成功", "tips");
  }

  view(): Part {
    const visit = this.settings.visit();
    if (isSigned(visit)) return signedView(visit);
    const text = this.isSigning ? "签到中，请稍候..." : "签到";
    const inner = html`<p class="visit-where">签到需在客户 ${LIMIT} 米以内</p>
      ${button({ text, busy: this.isSigning, onClick: () => this.signIn() })}`;
    return section("", inner, undefined, "visit-sign");
  }
}
