/** The popup with an activity's QR code, which guests scan to sign in. A long press saves it to the album. */
import { html } from "lit-html";
import type { Maybe } from "#core/nullable";
import { saveBase64ToGallery } from "#phone/photos/uploadImage";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { openLayer } from "#screen/layer";
import { askMenu } from "#screen/menus";
import { button } from "#screen/views";

const LONG_PRESS = 600;

export function showActivityQrCode(title: Maybe<string>, qrCode: string): void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const release = () => clearTimeout(timer);
  // A browser saves pictures through its own menu.
  const isNative = !shell();
  const press = () => {
    release();
    if (!isNative) timer = setTimeout(() => offerToSave(qrCode), LONG_PRESS);
  };
  openLayer({
    kind: "box",
    className: "hub-qr",
    onClose: release,
    view: (layer) => html`
      <h2>${title}</h2>
      <img alt="签到二维码" src="data:image/png;base64,${qrCode}" draggable="false"
        @pointerdown=${press} @pointerup=${release} @pointercancel=${release} @pointerleave=${release}
        @contextmenu=${(event: Event) => void (isNative || event.preventDefault())} />
      <p>扫码签到，长按可保存图片</p>
      ${button({ text: "关闭", kind: "plain", onClick: () => layer.close() })}`,
  });
}

async function offerToSave(qrCode: string): Promise<void> {
  if (!(await askMenu({ save: "保存图片" }))) return;
  const isSaved = await saveBase64ToGallery(`_doc/activity_qrcode_${Date.now()}.jpg`, qrCode);
  if (!isSaved) void toast("图片保存失败", "error");
}
