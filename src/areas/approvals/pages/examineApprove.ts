/** A static mock-up of the approvals in two tabs; it loads nothing. */
import { html, type TemplateResult } from "lit-html";
import { Page } from "#screen/page";
import { content, emptytip, navbar, tabStrip } from "#screen/views";

const ApproveTabs1 = () => emptytip({ text: "暂无待审批单据" });
const ApproveTabs2 = () => emptytip({ text: "暂无已审批单据" });

const TABS = [
  { key: ApproveTabs1, text: "待审批" },
  { key: ApproveTabs2, text: "已审批" },
];

export default class ExamineApprovePage extends Page {
  private tab = ApproveTabs1;

  view(): TemplateResult {
    const show = (tab: typeof ApproveTabs1) => {
      this.tab = tab;
      this.render();
    };
    return html`
      ${navbar({ title: "审批" })}
      ${tabStrip(TABS, this.tab, show, "inbox-systems")}
      ${content(this.tab())}`;
  }
}
