/** A diagnostic page: shows the raw service replies for the last opened customer. */
import { html } from "lit-html";
import { cache } from "#core/cache";
import { get } from "#core/service";
import { alert } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { content, emptytip, navbar } from "#screen/views";

export default class ClienteleDetailPage extends Page {
  override async pageInit(): Promise<void> {
    const id = cache.get<string>("client-customerId") ?? "";
    const show = async (reply: Promise<unknown>) => alert(JSON.stringify(await reply, null, 1));
    await Promise.all([
      show(get("HTTP_CUSTOMERS_QUERYUP", { id })),
      show(get("HTTP_CUSTOMERS_GETDYINFOR", { id })),
    ]);
  }

  view() {
    const menu = { id: "cc", icon: "more", label: "更多操作", onClick: () => askMenu({}) };
    return html`${navbar({ title: "客户", right: [menu] })}${content(emptytip({ text: "诊断页：服务的应答以弹窗显示" }))}`;
  }
}
