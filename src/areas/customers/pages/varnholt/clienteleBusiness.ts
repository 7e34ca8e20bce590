/** Who manages a customer in which business unit, as its detail hands it over. */
import { html, type TemplateResult } from "lit-html";
import type { ManagerRelation } from "#areas/customers/customer";
import { rowsOf } from "#blocks/list/source";
import { Page } from "#screen/page";
import { content, emptytip, facts, navbar, section } from "#screen/views";

export default class ClienteleBusinessPage extends Page<{ customerManagerRelations?: ManagerRelation[] }> {
  view(): TemplateResult {
    const cards = rowsOf(this.query.customerManagerRelations).map((relation) =>
      section(
        relation.organizationName ?? "业务关系",
        facts({
          部门: relation.departmentName,
          区域市场: relation.marketAreaName,
          业务员: relation.personName,
        }),
      ),
    );
    return html`${navbar({ title: "业务关系" })}${content(cards.length ? cards : emptytip())}`;
  }
}
