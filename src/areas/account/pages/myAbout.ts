/** The app's name and installed version. */
import { html } from "lit-html";
import { shell } from "#phone/shell";
import { picture } from "#screen/icons";
import { Page } from "#screen/page";
import { content, navbar, section } from "#screen/views";

export default class MyAboutPage extends Page {
  static override pageName = "MyAbout";

  view() {
    const version = shell()?.runtime.version;
    return html`
      ${navbar({ title: "关于" })}
      ${content([
        html`<div class="about-head">
          <img src=${picture("logo")} alt="" width="80" height="80" />
          <h2>营销助手</h2>
          <p class="num">${version && `v${version}`}</p>
        </div>`,
        section(
          "",
          html`<p class="about-text">面向一线销售人员和经销商的移动工作台：拜访门店、管理客户与终端、执行活动、提交和审批单据、跟踪销量与回款。</p>`,
        ),
      ])}`;
  }
}
