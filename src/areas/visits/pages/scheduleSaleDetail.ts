/** One sales report; the visit's owner can change or delete it. */
import { html, type TemplateResult } from "lit-html";
import { monthOf, QUANTITIES, type VisitSalesReport } from "#areas/customers/salesReport";
import { deleteReport, listQuery, type ReportOrigin } from "#areas/visits/fixed/salesReport";
import { rowsOf } from "#blocks/list/source";
import { confirmCaution } from "#screen/dialogs";
import { grouped } from "#screen/helpers/amounts";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";
import { content, fact, navbar, section } from "#screen/views";

export default class ScheduleSaleDetailPage extends Page<ReportOrigin & { saleReport: VisitSalesReport }> {
  private async openMenu(): Promise<void> {
    const chosen = await askMenu({ edit: "编辑", delete: "删除" });
    if (chosen === "edit") await openPage("pages/scheduleVisitAddSale", this.query);
    if (chosen === "delete" && (await confirmCaution("确认删除该条数据？", "删除")))
      await this.write(() => this.delete());
  }

  private async delete(): Promise<void> {
    const { saleReport, visitUrl } = this.query;
    await deleteReport(saleReport);
    if (visitUrl) refreshPage(visitUrl);
    await goBack({ url: "pages/scheduleSaleList", force: true, query: listQuery(saleReport, this.query) });
  }

  view(): TemplateResult {
    const { saleReport = {}, isMySchedule } = this.query;
    const more = { icon: "more", label: "更多", hidden: !isMySchedule, onClick: () => this.openMenu() };
    const brands = rowsOf(saleReport.replenishtion).map((row) =>
      section(
        row.brandName,
        QUANTITIES.map(([field, label]) => fact(label, grouped(row[field]))),
        row.staffUserName,
      ),
    );
    return html`
      ${navbar({ title: "销量上报详情", right: [more] })}
      ${content([section("", fact("月份", monthOf(saleReport)), undefined, "fixed-card"), brands])}`;
  }
}
