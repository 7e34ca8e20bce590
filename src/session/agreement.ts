/** The user agreement: whoever does not accept it cannot use the app, and is asked again at the next start. */
import { html } from "lit-html";
import { setValueToLocalStorage } from "#core/storage";
import { type Layer, openLayer } from "#screen/layer";
import { button } from "#screen/views";
import { leaveApp, pressToLeave } from "#session/leaveApp";

const CHAPTERS = [
  {
    title: "我们收集哪些信息",
    text: "账号与岗位信息，用于登录并显示您有权处理的业务；设备型号与设备标识，用于保护账号安全；您在拜访、签到、拍照时的位置，以及您主动上传的照片、语音和单据内容。",
  },
  {
    title: "这些信息用来做什么",
    text: "仅用于门店拜访、活动执行、单据审批等公司业务，不用于广告，也不会提供给与上述业务无关的第三方。",
  },
  {
    title: "需要您授权的权限",
    text: "定位、相机、相册和麦克风权限只在使用相应功能时调用。您可以随时在手机设置中关闭，关闭后仅相应功能无法使用。",
  },
  {
    title: "您的责任",
    text: "请妥善保管账号和密码，如实填写拜访与单据信息。应用中的客户、价格等数据属于公司商业信息，请勿外传。",
  },
];

let overlay: Layer | undefined;

export function askForAgreement(): void {
  overlay = openLayer({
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
