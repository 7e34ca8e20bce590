/** One participant's result in a concluded activity, with the ways to its bills, fees and sales. */

import { html, type TemplateResult } from "lit-html";
import { qualifiedText, type SummaryRow } from "#areas/execution/summary";
import { spent } from "#areas/execution/views";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import type { Maybe } from "#core/nullable";
import { photoStrip } from "#phone/photos/photoStrip";
import { storedPhotos } from "#phone/photos/stored";
import { toast } from "#screen/dialogs";
import { grouped } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, knownFacts, listRow, navbar, type Part, rows, section } from "#screen/views";

interface Query {
  selectedData?: Maybe<SummaryRow>;
  activityCode?: Maybe<string>;
  summaryId?: Maybe<string>;
  channelTypeId?: Maybe<string>;
  applyBaseId?: Maybe<string>;
  fromPageUrl?: string;
}

const photos = (title: string, paths: Maybe<string>): Part =>
  section(title, photoStrip({ photos: storedPhotos(paths) }));

export default class VHPosActivitySummaryPage extends Page<Query> {
  static override pageName = "VHPosActivitySummaryController";

  view(): TemplateResult {
    const row = this.query.selectedData;
    return html`${navbar({ title: "终端结案" })}${content(row ? this.result(row) : emptytip())}`;
  }

  private result(row: SummaryRow): Part {
    const { inspectBill: inspectBaseId, potrolBill } = row;
    const link = (title: string, open: () => unknown, billId = inspectBaseId, missing = "您目前没有执行单") =>
      listRow({ title, onClick: () => (billId ? open() : toast(missing)) });
    const lines = (pageType: string) =>
      link(pageType, () => openPage("pages/vhcostandsales", { pageType, inspectBaseId }));
    const openExecution = () =>
      openPage("pages/activityVisitInspectionDetail", {
        ...this.prepareBill(row),
        sumInspectBaseId: inspectBaseId,
      });
    const openPatrol = () =>
      openPage("pages/vhactivitypatroldetail", { ...this.prepareBill(row), sumPotrolBaseId: potrolBill });
    return [
      section(
        row.applyObject || row.terminalStoreName,
        knownFacts({
          是否合格: qualifiedText(row),
          执行金额: spent(row.inspectAmount),
          核销金额: spent(row.refundAmount),
          销量: grouped(row.inspectSaleNumber || 0),
        }),
      ),
      section(
        "",
        rows([
          lines("费用"),
          lines("销量"),
          link("执行单", openExecution),
          link("巡查单", openPatrol, potrolBill ?? "", "您目前没有巡查单"),
        ]),
      ),
      photos("执行照片", row.inspectPhoto),
      photos("巡查照片", row.potrolPhoto),
    ];
  }

  /** Stores the context that picks the bill's template, and gives the query that both bills take. */
  private prepareBill(row: SummaryRow) {
    const {
      channelTypeId,
      terminalTypeId,
      terminalGradeId,
      applyTypeId,
      applyBaseId,
      terminalStoreId,
      applyObject,
    } = row;
    storeTerminalContext({
      chanalType: channelTypeId,
      seniorTerminalType: terminalTypeId,
      terminalGradeId,
      actScheme: applyTypeId,
    });
    return {
      applySeniorTypeCode: channelTypeId,
      applyBaseId,
      terminalStoreId,
      applyObject,
      pagefromurl: this.page.url,
    };
  }
}
