/** The sign-in that starts a patrol. Each dialog takes its own fix: an earlier one may be another store's. */
import { html, nothing, type TemplateResult } from "lit-html";
import { saveSign, whySignFailed } from "#areas/signIn/sign";
import { format } from "#core/dates";
import type { Maybe } from "#core/nullable";
import { getUserLocation, type LocationResult } from "#phone/position";
import { alert, toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";
import { bottomBar, button, loader, type Part } from "#screen/views";

const SIGNS = {
  daily: { title: "日常巡查", fields: { signType: "11", signTypeName: "日常巡查签到" } },
  activity: { title: "活动巡查", fields: { signType: "12" } },
};

interface PatrolSign {
  kind: keyof typeof SIGNS;
  /** Of the terminal, or of what is enrolled. */
  name: Maybe<string>;
  topic?: Maybe<string>;
  /** Opens the patrol form, which closes the dialog. If that fails, the next confirm repeats it without a second sign-in. */
  start: () => Promise<unknown>;
}

export const openSignDialog = (sign: PatrolSign): void => void new SignDialog(sign).locate();

class SignDialog {
  private readonly layer: Layer;
  private here?: LocationResult;
  private isLocating = true;
  private isSigned = false;

  constructor(private readonly sign: PatrolSign) {
    this.layer = openLayer({ kind: "sheet", className: "patrol-sheet", view: () => this.view() });
  }

  async locate(): Promise<void> {
    this.isLocating = true;
    this.layer.render();
    this.here = await getUserLocation().catch(() => this.here);
    this.isLocating = false;
    this.layer.render();
  }

  private view(): TemplateResult {
    const { kind, name, topic } = this.sign;
    const disabled = this.isLocating || this.isSigned;
    return html`
      <h2>${SIGNS[kind].title}签到</h2>
      <p class="patrol-name">${name}</p>
      ${topic ? html`<p class="patrol-topic">${topic}</p>` : nothing}
      <div class="patrol-place">${this.place()}</div>
      ${button({ text: "刷新位置", kind: "plain", className: "patrol-refresh", disabled, onClick: () => this.locate() })}
      ${bottomBar([
        { text: "取消", kind: "plain", onClick: () => this.layer.close() },
        { text: this.isSigned ? "开始巡查" : "签到", onClick: () => this.layer.write(() => this.confirm()) },
      ])}`;
  }

  private place(): Part {
    if (this.isLocating) return loader("正在定位");
    if (!this.here)
      return html`<span class="patrol-warning">未获取到位置信息,请点击下方刷新位置信息。</span>`;
    const { address, longitude, latitude } = this.here;
    return html`${icon("place")}${address || `${longitude}, ${latitude}`}`;
  }

  private async confirm(): Promise<void> {
    if (!this.here) return alert("未获取到位置信息，请点击刷新位置");
    if (!this.isSigned) await this.signIn(this.here);
    if (this.isSigned) await this.sign.start();
  }

  private async signIn({ latitude, longitude, address = "" }: LocationResult): Promise<void> {
    const { title, fields } = SIGNS[this.sign.kind];
    const signTime = Date.now();
    const signRemark = `${title}[${this.sign.name ?? ""}]`;
    const record = { latitude, longitude, signAddress: address, signTime, ...fields, signRemark };
    try {
      await saveSign(record);
    } catch (failure) {
      const reason = whySignFailed(failure);
      if (!reason) throw failure;
      return void toast(reason, "tips");
    }
    this.isSigned = true;
    void toast(html`签到成功<br />${format(signTime, "HH:mm")}`, "success");
  }
}
