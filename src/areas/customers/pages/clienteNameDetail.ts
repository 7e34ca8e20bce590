/** Lists the registered companies that match a name and answers with the id of the tapped one. */
import { html, type TemplateResult } from "lit-html";
import { findCompanies } from "#areas/customers/registry";
import { pagedList } from "#blocks/list/pagedList";
import { PickerPage } from "#blocks/optionPicker/pick";
import { content, navbar } from "#screen/views";

export default class ClienteleNameDetailController extends PickerPage<{ name?: string }, { params: string }> {
  static override pageName = "ClienteleNameDetail";
  protected readonly method: "GET" | "POST" = "GET";

  private readonly list = pagedList(this, {
    load: () => findCompanies(this.query.name ?? "", this.method),
    row: ({ id, corpname, proxyer, creditcode }) => ({
      title: corpname,
      lines: [proxyer && `法定代表人：${proxyer}`, creditcode && `信用代码：${creditcode}`],
      onClick: id ? () => this.handBack({ params: id }) : undefined,
    }),
    empty: { text: "没有找到相关企业" },
    pull: false,
  });

  view(): TemplateResult {
    return html`${navbar({ title: "工商信息查询" })}${content(this.list.view())}`;
  }
}
