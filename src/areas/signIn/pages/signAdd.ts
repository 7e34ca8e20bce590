/** Makes one sign: position, type, watermarked photos and a remark. It needs the phone's shell. */
import { html, type TemplateResult } from "lit-html";
import { saveSign, whySignFailed } from "#areas/signIn/sign";
import { SignPosition } from "#areas/signIn/signPosition";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { format, weekdayOf } from "#core/dates";
import { currentOrganization, userMarketArea } from "#core/user";
import { ImageUploader } from "#phone/photos/imageUploader";
import { photoField } from "#phone/photos/photoField";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, listRow, navbar, rows, section } from "#screen/views";

const APP_ONLY = "请在APP中使用该功能!";

interface Entered {
  signType?: string;
  signTypeName?: string;
  signRemark?: string;
}

export default class SignAddPage extends Page {
  static override pageName = "SignAdd";
  private readonly openedAt = Date.now();
  private readonly position = new SignPosition(this);
  private readonly photos = new ImageUploader("signPhoto", [], () => this.render());

  private readonly form = new PickerForm<Entered>(this, {
    sections: (row, { signTypeName }) => [
      [
        row.picker("signType", "签到类型", {
          name: "signTypeName",
          pick: () => pick("corpPages/newAgentGoodOptions", { type: "signType" }),
          value: ({ code }) => code,
        }),
        row.custom(
          "签到照片",
          photoField({ photos: this.photos, title: signTypeName ?? "签到", maximum: 9 }),
          {
            required: true,
          },
        ),
        row.textarea("signRemark", "备注", { maxLength: 200 }),
      ],
    ],
  });

  override pageInit(): void {
    if (shell()) void this.position.locate();
    else void toast(APP_ONLY, "error");
  }

  override backRule(): BackRule {
    return { caution: false };
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "签到" })}
      ${content([this.headView(), this.form.view()])}
      ${bottomBar([{ text: "提交", onClick: () => this.write(() => this.submit()) }])}`;
  }

  private headView(): TemplateResult {
    const { openedAt, position } = this;
    const day = [format(openedAt, "MM月dd日"), weekdayOf(openedAt), format(openedAt, "HH:mm")].join("  ");
    const place = listRow({
      className: "sign-place",
      media: icon("place"),
      title: position.cityText,
      lines: [position.addressText],
      button: { text: "重新定位", onClick: () => this.pickAddress() },
    });
    return section(
      html`<span class="sign-day num">${day}</span>`,
      html`<p class="sign-area">${userMarketArea().name ?? currentOrganization().organizationName}</p>${rows(place)}`,
    );
  }

  private async pickAddress(): Promise<void> {
    if (!shell()) return void toast(APP_ONLY, "error");
    const answer = await pick("pages/signaddress", {});
    if (answer) this.position.picked = answer.address;
    this.render();
  }

  private async submit(): Promise<void> {
    const { photos, position } = this;
    const place = position.signed;
    if (!place) {
      // The position is taken again here, as reopening the page would lose the photos. Its failure shows no toast, which
      // would replace the one below.
      if (shell()) void this.runOwned(() => position.locate(true));
      return void toast("未获取到定位，不可提交", "error");
    }
    if (!photos.isAllUploadSuccess()) return void toast("你还有照片未上传成功!", "error");
    if (photos.paths.length === 0) return void toast("签到照片必填!", "error");
    const { signType, signRemark = "" } = this.form.record;
    const signTime = Date.now();
    const sign = { ...place, signType, signTime, signRemark, signPhoto: photos.paths.join(",") };
    try {
      await saveSign(sign);
    } catch (failure) {
      const reason = whySignFailed(failure);
      if (!reason) throw failure;
      return void toast(reason, "tips");
    }
    void toast(html`签到成功<br />${format(signTime, "HH:mm")}`, "success");
    await goBack();
  }
}
