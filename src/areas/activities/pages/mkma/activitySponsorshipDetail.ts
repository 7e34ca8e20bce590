/** The sponsored products: as an application or a policy plans them, or with a summary's actual sales. */
import { html, nothing, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { type ComponentQuery, componentQuery, isApplication } from "#areas/activities/componentPages";
import { productKind, productTitle } from "#areas/activities/orders/product";
import { productFilter } from "#areas/activities/orders/productFilter";
import {
  type ApplySponsorship,
  listActualSponsorships,
  listPlannedSponsorships,
  trackSales,
} from "#areas/activities/sponsorship/sponsorship";
import { listFilter } from "#blocks/filter/filter";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { sumOf } from "#blocks/rowEditor/amounts";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { orDash } from "#core/texts";
import { alert, toast } from "#screen/dialogs";
import { type Amount, figure, yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part, type RowOptions } from "#screen/views";

export default class ActivitySponsorshipDetail extends Page<ComponentQuery> {
  static override pageName = "ActivitySponsorshipDetail";
  private readonly isPlan = isApplication(this.query);
  /** The rows of a tracking reply; the next load shows them in place of a request. */
  private tracked?: ApplySponsorship[];

  private readonly filter = listFilter(this, productFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList<ApplySponsorship>(this, {
    load: () => unpaged(() => this.sponsorships()),
    pull: this.isPlan ? false : undefined,
    row: (sponsorship) => this.row(sponsorship),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "产品赞助", right: this.isPlan ? [] : [filterButton(this.filter)] })}
      ${content(this.list.view())}
      ${this.isPlan ? this.planBar() : this.summaryBar()}`;
  }

  private async sponsorships(): Promise<ApplySponsorship[]> {
    const { tracked, query } = this;
    this.tracked = undefined;
    if (this.isPlan) return listPlannedSponsorships(query.applyId);
    return tracked ?? listActualSponsorships(query.sumApplyId, this.filter.getFilterData());
  }

  private row(row: ApplySponsorship): RowOptions {
    const figures = (kind: string, sales: Amount, fee: Amount) =>
      `${kind}销量 ${figure(sales)} · ${kind}费用 ${orDash(yuan(fee))}`;
    return {
      title: productTitle(row),
      after: yuan(row.price) && `单价 ${yuan(row.price)}`,
      lines: [
        productKind(row),
        figures("预计", row.estimateSaleTarget, row.estimateTotalFee),
        this.isPlan ? nothing : figures("实际", row.actualAmount, row.actualLibraryFee),
      ],
    };
  }

  private totals(sales: keyof ApplySponsorship, fee: keyof ApplySponsorship): Part {
    const { rows } = this.list;
    const kind = this.isPlan ? "预计" : "实际";
    return rows.length
      ? totalLine({ [`${kind}销量`]: sumOf(rows, sales), [`${kind}费用`]: yuan(sumOf(rows, fee)) })
      : undefined;
  }

  private planBar(): Part {
    const openForm = async () => {
      const applySponsorships = await listPlannedSponsorships(this.query.applyId);
      await openPage("pages/mkma/activitySponsorshipEdit", {
        ...componentQuery(this.query),
        applySponsorships,
      });
    };
    const edit = {
      text: "编辑",
      hidden: !isFreeBill(this.query) || this.list.rows.length === 0,
      onClick: () => this.write(openForm),
    };
    return bottomBar([edit], this.totals("estimateSaleTarget", "estimateTotalFee"));
  }

  private summaryBar(): Part {
    const onClick = () => alert("已开始销量跟踪，请稍后在活动总结中查看计算结果！", "", () => this.track());
    return bottomBar([{ text: "销量跟踪", onClick }], this.totals("actualAmount", "actualLibraryFee"));
  }

  private track = () =>
    this.write(async () => {
      const { message, rows } = await trackSales(this.query.sumApplyId);
      if (message) void toast(message, "tips");
      if (!rows) return;
      this.tracked = rows;
      // The reply holds all products, whatever the filter said.
      this.filter.set({});
      await this.list.reload();
    });
}
