/** The summary of an activity: the hub of what was really used and spent, its approval, and the customer's claims. */
import type { TemplateResult } from "lit-html";
import { hasStatus, isFactoryVisit, isFreeBill, typeQuery } from "#areas/activities/activity";
import { summaryApproval } from "#areas/activities/approval";
import { returnTo } from "#areas/activities/componentPages";
import { listSummaryFees } from "#areas/activities/fee";
import { ActivityHub } from "#areas/activities/hub/activityHub";
import { basicInfo } from "#areas/activities/hub/views";
import {
  deleteSummary,
  getSummary,
  listSummaryAttachments,
  listSummaryComponents,
  type Summary,
  summaryQuery,
} from "#areas/activities/summary/summary";
import { openSalesTracking, summaryComponents } from "#areas/activities/summary/summaryComponents";
import { constant } from "#core/constant";
import { Page } from "#screen/page";
import { openPage, refreshPage } from "#screen/stack";
import type { ActionButton } from "#screen/views";

export default class ActivitySummaryDetailPage extends Page<{
  /** The application's id, which an approver's link carries as `billId`. */
  applyId?: string;
  junpPath?: string;
  /** "tab2" opens the components, "tab3" the fees. */
  forNum?: string;
}> {
  static override pageName = "ActivitySummaryDetail";

  private readonly hub: ActivityHub<Summary> = new ActivityHub<Summary>(this, {
    title: (summary) => summary?.sumTypeName ?? "活动总结",
    approval: summaryApproval,
    ownerId: this.query.applyId,
    load: async (applyId) => {
      const summary = await getSummary(applyId);
      return summary && { ...summary, applyBaseId: summary.applyBaseId ?? applyId };
    },
    tab: this.query.forNum,
    basicInfo: (summary) =>
      basicInfo(summary, {
        isSummary: true,
        isVisit: isFactoryVisit(summary.applyTypeCode),
        edit: isFreeBill(summary) && (() => this.hub.edit((latest) => this.edit(latest))),
      }),
    components: { codes: listSummaryComponents, table: summaryComponents },
    fees: {
      load: ({ id: sumApplyId, applyBaseId, policyBaseId }) =>
        listSummaryFees({ applyBaseId, policyBaseId, sumApplyId }),
      amount: "actualFee",
      component: constant.SUMMARYCOMPONENT.FEE,
      edit: (summary, activityFees) =>
        openPage("pages/mkma/activityFeeEdit", {
          ...summaryQuery(summary),
          pageType: "summary",
          activityFees,
          activityTypeId: summary.applyTypeId,
        }),
    },
    attachments: {
      load: listSummaryAttachments,
      add: "HTTP_ACT_SUMMARY_ADDATTACH",
      remove: "HTTP_ACT_SUMMARY_DELATTACH",
      owner: ({ id: sumApplyId }, attachGroupId) => ({ sumApplyId, attachGroupId }),
    },
    actions: (summary) => ({
      销量跟踪: isFreeBill(summary) && (() => openSalesTracking(summaryQuery(summary))),
      客户报销: hasStatus(summary, "PASS") && (() => this.claimFees(summary)),
    }),
    buttons: (summary, tab) =>
      tab === "tab3" && hasStatus(summary, "PASS") ? this.claimButtons(summary) : [],
    delete: {
      send: deleteSummary,
      back: () => {
        refreshPage("pages/mkma/activityApplyList");
        return this.backToApplication();
      },
    },
    ownerBack: () => this.backToApplication(),
    approverBack: "inbox",
  });

  view(): TemplateResult {
    return this.hub.view();
  }

  override afterFromPageBack(): void {
    this.hub.reloadFigures();
  }

  private edit(applyDetail: Summary): Promise<void> {
    return openPage("pages/mkma/activitySummaryBasicInfoEdit", {
      ...typeQuery(applyDetail),
      applyId: applyDetail.applyBaseId,
      applyDetail,
      basetype: "edit",
      junpPath: this.query.junpPath,
    });
  }

  private claimButtons(summary: Summary): ActionButton[] {
    const openList = () => openPage("pages/mkma/activityCustomerReimbursementList", summaryQuery(summary));
    return [
      { text: "报销记录", kind: "plain", onClick: openList },
      { text: "客户报销", onClick: () => this.claimFees(summary) },
    ];
  }

  private claimFees(summary: Summary): Promise<void> {
    return openPage("pages/mkma/activityCustomerReimbursementEdit", summaryQuery(summary));
  }

  /** A new summary has taken the application's place in the history, and the list is below it. */
  private backToApplication(): Promise<unknown> {
    const { junpPath } = this.query;
    return returnTo("pages/mkma/activityApplyDetail", { applyId: this.hub.bill.id, junpPath });
  }
}
