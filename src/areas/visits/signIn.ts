/**
 * Signing a visit in on the spot: only on its day, and only near the outlet or the dealer. Whatever fails on the way
 * leaves everything as it was, ready for another attempt.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import {
  HOSTS,
  hostPlace,
  isSigned,
  isToday,
  type Side,
  signIn,
  storePosition,
  type VisitRecord,
} from "#areas/visits/visit";
import { format } from "#core/dates";
import { toFixed } from "#core/numbers";
import { isRefusal, reportFailure } from "#core/service";
import { type Point, pointOf } from "#phone/map/point";
import { getDistance, getUserLocation, type LocationResult, type PositionFailure } from "#phone/position";
import { shell } from "#phone/shell";
import { alert, toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { button, type Part, section } from "#screen/views";

/** Kilometres; exactly as far is still near enough. */
const LIMITS: Record<Side, number> = { terminal: 1.5, dealer: 1 };

const LOCATE_AGAIN = "请点击重新定位";

/** The page that shows the visit. */
export interface SignInHost extends Host {
  readonly side: Side;
  readonly record: VisitRecord | undefined;
  /** Loads the visit again. */
  reread(): Promise<void>;
  /** Loads its steps again, as the subject has them now. */
  readSteps(): Promise<void>;
}

export class SignIn {
  /** Where the phone is, in words; or what to do when that isn't known. */
  place = "";
  /** Kilometres from the phone to the outlet. */
  distance?: number;
  /** The button that was tapped: it shows a spinner until its work is done. */
  private tapped?: "relocate" | "main";

  constructor(private readonly host: SignInHost) {
    // The phone may take long to answer, or never do.
    const timer = setTimeout(() => this.show(this.place || LOCATE_AGAIN), 500);
    host.onRelease(() => clearTimeout(timer));
  }

  /** Dealer visits show no address and offer no "重新定位". */
  private get hasPlaceLine(): boolean {
    return this.host.side === "terminal";
  }

  /** Takes the position and measures the distance; false when the phone can't tell where it is. */
  async locate(): Promise<boolean> {
    try {
      const here = await getUserLocation();
      this.measure(here);
      this.show(here.address || this.place);
      return Boolean(here.address);
    } catch (failure) {
      this.show("暂无地址");
      throw failure;
    }
  }

  /** Loads the visit and takes the position again. */
  private async relocate(): Promise<void> {
    if (!shell()) return void toast("请使用APP定位！", "error");
    await this.write("relocate", async () => {
      await this.host.reread();
      if (isSigned(this.host.record!)) return;
      const [isLocated] = await Promise.all([this.locate().catch(() => false), this.host.readSteps()]);
      if (isLocated) toast("位置已更新！", "success");
      else toast("获取位置失败,请点击重新定位！", "error");
    });
  }

  async signIn(): Promise<void> {
    if (this.hasPlaceLine && (!this.place || this.place === LOCATE_AGAIN)) {
      alert("请点击重新定位！", "", () => void this.relocate());
      return;
    }
    await this.onTheSpot(async (record, here) => {
      if (!this.store(record)) return tellMissing();
      this.measure(here);
      if (this.distance! > LIMITS[this.host.side]) {
        toast(`当前位置与客户位置距离${this.distance}km，超出签到有效范围`, "error");
        return;
      }
      const { latitude, longitude, address } = here;
      await signIn(this.host.side, record.id, { latitude, longitude, address });
      Object.assign(record, { isSigned: 1, signTime: Date.now(), signAddress: address });
    });
  }

  /** Stores the phone's position for an outlet that has none. */
  storePosition(): Promise<void> {
    return this.onTheSpot(async (record, here) => {
      const prefix = HOSTS[this.host.side];
      const id = record[`${prefix}Id`] || record.customerId;
      if (this.store(record) || !id) return;
      await storePosition(this.host.side, id, here);
      Object.assign(record, { [`${prefix}Latitude`]: here.latitude, [`${prefix}Longitude`]: here.longitude });
      toast("使用当前地址信息更新客户地址成功", "tips");
      await this.host.reread();
      this.measure(here);
    });
  }

  /** Runs a write with a fresh position. */
  private async onTheSpot(act: (record: VisitRecord, here: LocationResult) => Promise<void>): Promise<void> {
    const { record } = this.host;
    if (!record || !isItsDay(record) || isSigned(record)) return;
    await this.write("main", async () => {
      const here = await getUserLocation().catch(tellNoPosition);
      if (here && !pointOf(here)) tellMissing();
      else if (here) await act(record, here).catch((failure: unknown) => this.tell(failure));
    });
  }

  /** After a refusal the visit is shown as it is by now: an earlier sign-in may have arrived without an answer. */
  private async tell(failure: unknown): Promise<void> {
    tellRefusal(failure);
    if (isRefusal(failure)) await this.host.reread().catch(() => undefined);
  }

  private write(button: SignIn["tapped"], action: () => Promise<void>): Promise<void> {
    return this.host.write(() => {
      this.tapped = button;
      return action().finally(() => {
        this.tapped = undefined;
      });
    });
  }

  private measure({ latitude, longitude }: Point): void {
    const store = this.host.record && this.store(this.host.record);
    this.distance = store && getDistance(latitude, longitude, store.latitude, store.longitude);
  }

  /** Undefined unless both coordinates are stored. */
  private store(record: VisitRecord): Point | undefined {
    return pointOf(hostPlace(this.host.side, record));
  }

  private show(place: string): void {
    this.place = place;
    this.host.render();
  }

  /* ---------- The view ---------- */

  view(): TemplateResult | typeof nothing {
    const { record } = this.host;
    if (!record) return nothing;
    return isSigned(record) ? signedView(record) : this.openView(record);
  }

  private placeLine(): TemplateResult {
    return html`<div class="visit-place">
      ${icon("place")}<span>${this.place || "正在定位…"}</span>
      <button type="button" @click=${() => this.relocate()}>
        ${this.tapped === "relocate" ? html`<span class="loader loader-small"></span>` : icon("refresh")}重新定位
      </button>
    </div>`;
  }

  private openView(record: VisitRecord): TemplateResult {
    const { distance } = this;
    const running = this.tapped === "main";
    const isFar = distance !== undefined && distance > LIMITS[this.host.side];
    const isUnknown = !this.store(record);
    const where: Part = isUnknown
      ? "客户还没有位置，请在店内更新后签到"
      : isFar
        ? html`不在签到范围内<span class="visit-range">(>${toFixed(distance, 2)}公里)</span>`
        : distance !== undefined
          ? "已在签到范围内"
          : "签到需在客户附近";
    return section(
      "",
      html`
        ${this.hasPlaceLine ? this.placeLine() : nothing}
        <p class="visit-where ${isFar || isUnknown ? "far" : distance === undefined ? "" : "near"}">${where}</p>
        ${
          isUnknown
            ? button({
                text: running ? "更新位置中，请稍候..." : "用当前位置更新客户位置",
                busy: running,
                onClick: () => this.storePosition(),
              })
            : button({
                text: running ? "签到中，请稍候..." : "签到",
                kind: isFar ? "plain" : "main",
                busy: running,
                onClick: () => this.signIn(),
              })
        }`,
      undefined,
      "visit-sign",
    );
  }
}

/** Tells the user when the visit is planned for another day. */
export function isItsDay({ visitDate }: VisitRecord): boolean {
  if (!visitDate || isToday(visitDate)) return true;
  toast("签到日期和拜访日期不一致，不能签到", "tips");
  return false;
}

export const signedView = ({ signTime, signAddress }: VisitRecord) =>
  section(
    "",
    html`<div class="visit-signed">
      ${icon("checkmark_circle_fill")}
      <span><b>签到成功</b>${signTime ? html`<span class="num">${format(signTime, "HH:mm")}</span>` : nothing}
        ${signAddress ? html`<small>${signAddress}</small>` : nothing}</span>
    </div>`,
    undefined,
    "visit-sign",
  );

const tellMissing = (): void => void toast("经纬度缺失，请检查位置信息", "error");

export function tellNoPosition(failure: PositionFailure): undefined {
  toast(`定位失败:${failure.message}`, "error");
}

/** A refused sign-in has its reason in the reply's data. */
export function tellRefusal(failure: unknown): void {
  const reason = isRefusal(failure) && failure.reply.data;
  if (typeof reason === "string" && reason) toast(reason, "error");
  else reportFailure(failure);
}
