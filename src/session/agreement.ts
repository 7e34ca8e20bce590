/** The user agreement. A user who declines it can't use the app and is asked again at the next start. */
import { html } from "lit-html";
import { setValueToLocalStorage } from "#core/storage";
import { type Layer, openLayer } from "#screen/layer";
import { button } from "#screen/views";
import { DATA_USE } from "#session/dataUse";
import { leaveApp, pressToLeave } from "#session/leaveApp";

const CHAPTERS = [
  ...DATA_USE,
  {
    title: "您的责任",
    text: "请妥善保管账号和密码，如实填写拜访与单据信息。应用中的客户、价格等数据属于公司商业信息，请勿外传。",
  },
];

let overlay: Layer | undefined;

export function askForAgreement(): void {
  overlay = openLayer({
    outlivesPage: true,
    kind: "box",
    id: "peopleassis",
    closeByBackdrop: false,
    onBackKey: pressToLeave,
    view: () => html`
      <h2 class="peopleassis-title">用户协议与隐私政策</h2>
      <div class="peopleassis-text" tabindex="0">
        <p>欢迎使用营销助手。在您使用之前，请阅读以下内容。</p>
        ${CHAPTERS.map(({ title, text }) => html`<h3>${title}</h3><p>${text}</p>`)}
      </div>
      <footer class="peopleassis-buttons">
        ${button({ text: "不同意", kind: "plain", onClick: assiscancle })}
        ${button({ text: "同意并继续", onClick: assisok })}
      </footer>`,
  });
}

function assisok(): void {
  setValueToLocalStorage("assis", "false");
  overlay?.close();
}

function assiscancle(): void {
  leaveApp();
}
