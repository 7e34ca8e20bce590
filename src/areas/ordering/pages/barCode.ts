/** Scans a code with the phone's camera and hands it to the page that opened this one. */
import { html, type TemplateResult } from "lit-html";
import { requestPermission } from "#phone/permission";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { content, emptytip, navbar } from "#screen/views";
import { scaned } from "#session/links";

const FORMATS =
  "QR EAN13 EAN8 CODE39 AZTEC DATAMATRIX UPCA UPCE CODABAR CODE93 CODE128 ITF MAXICODE PDF417 RSS14 RSSEXPANDED".split(
    " ",
  );
const ONLY_IN_APP = "请在APP中使用该功能!";

export default class BarCodePage extends Page {
  private readonly scanner = shell()?.barcode;

  override async pageInit(): Promise<void> {
    if (!this.scanner) return void toast(ONLY_IN_APP, "error");
    if (!(await requestPermission("camera"))) return void goBack();
    const area = this.page.container.querySelector<HTMLElement>("#bcid");
    if (!area) return;
    // A write, so that a code that is read twice counts once.
    const scan = this.scanner.start(area, FORMATS, (type, result, file) =>
      this.write(async () => {
        await goBack();
        scaned(type, result, file);
      }),
    );
    this.onRelease(() => scan.close());
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "扫一扫" })}
      ${this.scanner ? html`<div class="scanner"><div id="bcid"></div><p>将条码或二维码放入框内</p></div>` : content(emptytip({ text: ONLY_IN_APP }))}`;
  }
}
