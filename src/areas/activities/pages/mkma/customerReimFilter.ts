/** Picks the financial organisation of a customer fee bill, or the department that bears one of its fees. */
import { html, type TemplateResult } from "lit-html";
import { listUnits, type Unit } from "#areas/activities/feeBills/feeBill";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { dotted } from "#core/texts";
import { content, navbar } from "#screen/views";

const ORGANIZATIONS = { title: "财务组织", endpoint: "HTTP_ACT_ORGANIZATION" } as const;
const DEPARTMENTS = { title: "承担部门", endpoint: "HTTP_ACT_DEPARTMENT" } as const;

export default class CustomerReimFilterController extends PickerPage<
  { type?: "organizationRef" | "departmentRef" },
  Unit
> {
  static override pageName = "CustomerReimFilter";
  private readonly kind = this.query.type === "departmentRef" ? DEPARTMENTS : ORGANIZATIONS;

  private readonly list = pagedList<Unit>(this, {
    load: () => unpaged(() => listUnits(this.kind.endpoint)),
    row: (unit) => ({
      title: unit.name,
      lines: [dotted(unit.code, unit.organizationName ?? unit.parentName)],
      arrow: false,
      onClick: () => this.handBack(unit),
    }),
  });

  view(): TemplateResult {
    return html`${navbar({ title: this.kind.title })}${content(this.list.view())}`;
  }
}
