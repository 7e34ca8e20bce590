/** Picks the target lines that a bill is to change. Picks outlive filters, and all of them are handed back. */
import { html, type TemplateResult } from "lit-html";
import {
  type AdjustmentKind,
  type AdjustmentLine,
  hasAgreement,
  listTargets,
  oldValueOf,
} from "#areas/targets/adjustment/bill";
import { lineText } from "#areas/targets/adjustment/views";
import type { Filter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { tickAllOrClear } from "#blocks/list/row";
import { PickerPage } from "#blocks/optionPicker/pick";
import { toast } from "#screen/dialogs";
import { figure } from "#screen/helpers/amounts";
import { bottomBar, content, navbar, type Part, type RowOptions } from "#screen/views";

export abstract class TargetReferPage<Q extends object> extends PickerPage<Q, AdjustmentLine[]> {
  protected abstract readonly kind: AdjustmentKind;
  protected abstract readonly rangeId?: string;
  protected abstract readonly filter: Filter;

  protected readonly list = pagedList<AdjustmentLine>(this, {
    load: () => listTargets(this.kind, { ...this.filter.getFilterData(), saleTargetRangeId: this.rangeId }),
    row: (line) => this.row(line),
    selecting: true,
    keepsSelection: true,
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: `选择${this.kind.name}`, right: [filterButton(this.filter)] })}
      ${content(this.list.view())}
      ${this.bar()}`;
  }

  private row(line: AdjustmentLine): RowOptions {
    const { kind } = this;
    const agreed = hasAgreement(kind, line) ? ` · 协议目标 ${figure(line.agreeValue, kind.unit)}` : "";
    return {
      title: line.customerName,
      lines: [lineText(line), `考核目标 ${figure(oldValueOf(kind, line), kind.unit)}${agreed}`],
    };
  }

  /** Shown over an empty list too, since earlier picks may be hidden by the filter. */
  private bar(): Part {
    const { selection, rows } = this.list;
    return bottomBar([{ text: "确定", onClick: () => this.confirm() }], tickAllOrClear(selection, rows));
  }

  private confirm(): void {
    const { records } = this.list.selection;
    if (records.length > 0) this.handBack(records);
    else void toast("请选择要调整的目标", "tips");
  }
}
