/** Which data the app uses, what for, and what the user can do about it. */
import { html } from "lit-html";
import { Page } from "#screen/page";
import { content, navbar, section } from "#screen/views";

const CHAPTERS = [
  [
    "我们收集哪些信息",
    "账号与岗位信息，用于登录并显示您有权处理的业务；设备型号与设备标识，用于保护账号安全；您在拜访、签到、拍照时的位置，以及您主动上传的照片、语音和单据内容。",
  ],
  [
    "这些信息用来做什么",
    "仅用于门店拜访、活动执行、单据审批等公司业务，不用于广告，也不会提供给与上述业务无关的第三方。",
  ],
  [
    "需要您授权的权限",
    "定位、相机、相册和麦克风权限只在使用相应功能时调用。您可以随时在手机设置中关闭，关闭后仅相应功能无法使用。",
  ],
  [
    "信息保存在哪里",
    "业务数据保存在公司的服务器上。手机中只保留登录状态、常用设置和便于离线查看的缓存，退出登录或重新登录时会清除。",
  ],
  [
    "您的权利",
    "您可以查看个人资料、更换头像、修改密码。如需更正或删除其他个人信息，请联系公司的系统管理员。",
  ],
];

export default class PrivacyPage extends Page {
  static override pageName = "Privacy";

  view() {
    const chapters = CHAPTERS.map(([title, text]) => html`<h2>${title}</h2><p>${text}</p>`);
    return html`
      ${navbar({ title: "隐私政策" })}
      ${content(section("", html`<div class="privacy-text">${chapters}</div>`))}`;
  }
}
