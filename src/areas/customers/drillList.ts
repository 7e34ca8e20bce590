/** The customers behind a figure of the customer analysis: one request, and rows that lead nowhere. */
import { html, type TemplateResult } from "lit-html";
import { type AnalysisFigure, listCustomersBehind } from "#areas/customers/customer";
import { customerRow } from "#areas/customers/customerRows";
import { pagedList } from "#blocks/list/pagedList";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export interface CustomerAnalysisDrillQuery extends AnalysisFigure {
  fromPage?: string;
}

/** Returns the whole page's view; the list loads when that is first rendered. */
export function drillList(
  page: Page<CustomerAnalysisDrillQuery>,
  row = customerRow,
): (title: string) => TemplateResult {
  const { currentMarketAreaId, dateType, numType } = page.query;
  const list = pagedList(page, {
    load: () => listCustomersBehind({ currentMarketAreaId, dateType, numType }),
    row,
    pull: false,
  });
  return (title) => {
    const count = !list.hasBegun || list.loading || list.failed ? "" : `（${list.rows.length}）`;
    return html`${navbar({ title: title + count })}${content(list.view())}`;
  };
}

export abstract class DrillListPage extends Page<CustomerAnalysisDrillQuery> {
  protected abstract readonly title: string;
  private readonly listView = drillList(this);

  view(): TemplateResult {
    return this.listView(this.title);
  }
}
