/** An activity application: the hub of its components, fees, approval and summary. */
import type { TemplateResult } from "lit-html";
import { FROM_HOME, hasStatus, isFactoryVisit, isLocked, typeQuery } from "#areas/activities/activity";
import {
  type Application,
  applicationPictures,
  deleteApplication,
  getApplication,
  hasSummary,
  listApplicationAttachments,
  listApplicationComponents,
} from "#areas/activities/application/application";
import { applicationComponents } from "#areas/activities/application/applicationComponents";
import { countAttendance } from "#areas/activities/application/attendance";
import { backToApplications } from "#areas/activities/application/listReturn";
import { applicationApproval } from "#areas/activities/approval";
import { listApplicationFees } from "#areas/activities/fee";
import { ActivityHub } from "#areas/activities/hub/activityHub";
import { basicInfo } from "#areas/activities/hub/views";
import { getSummary, getSummaryId } from "#areas/activities/summary/summary";
import { openSalesTracking } from "#areas/activities/summary/summaryComponents";
import { loadedRecord } from "#blocks/loadedRecord";
import { constant } from "#core/constant";
import { reportFailure } from "#core/service";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import type { ActionButton } from "#screen/views";

const { UNFINISH, FINISH } = constant.ACTIVITYSTATUS;

export default class ActivityApplyDetailPage extends Page<{
  applyId?: string;
  junpPath?: string;
  /** The list's activity type; in a flow from the home page it chooses the layout. */
  activityCode?: string;
  /** "detail" opens the second tab, as `forNum` "tab2" does. */
  junpType?: string;
  forNum?: string;
}> {
  static override pageName = "ActivityApplyDetail";

  private readonly hub: ActivityHub<Application> = new ActivityHub<Application>(this, {
    title: (application) => application?.applyTypeName ?? "活动申请",
    approval: applicationApproval,
    ownerId: this.query.applyId,
    load: getApplication,
    tab: this.query.junpType === "detail" ? "tab2" : this.query.forNum,
    basicInfo: (application) =>
      basicInfo(application, {
        isVisit: this.isVisit(application),
        edit: !isLocked(application) && (() => this.hub.edit((latest) => this.edit(latest))),
      }),
    components: { codes: listApplicationComponents, table: applicationComponents },
    fees: {
      load: ({ id }) => {
        void this.summary.load();
        return listApplicationFees(id);
      },
      amount: "estimateFee",
      component: constant.APPLYCOMPONENT.FEE,
      edit: ({ id: applyId, applyTypeId: activityTypeId }, activityFees) =>
        openPage("pages/mkma/activityFeeEdit", { pageType: "apply", activityFees, applyId, activityTypeId }),
    },
    attachments: { ...applicationPictures, load: listApplicationAttachments },
    actions: (application) => this.actions(application),
    buttons: (application, tab) => this.buttons(application, tab === "tab3"),
    delete: { send: deleteApplication, back: () => this.backToList() },
    ownerBack: () => this.backToList(),
  });

  /** Its state decides whether the fees can be claimed. */
  private readonly summary = loadedRecord(this, {
    load: async () => {
      const { record } = this.hub;
      return record?.id && hasSummary(record) ? getSummary(record.id) : undefined;
    },
    onFailure: reportFailure,
  });

  view(): TemplateResult {
    return this.hub.view();
  }

  override afterFromPageBack(): void {
    this.hub.reloadFigures();
  }

  /** Only the arrow leads to the list or the inbox; the key goes one page back. */
  override backRule(): BackRule {
    return { action: () => goBack(), button: { action: () => this.hub.bill.back() } };
  }

  private isVisit({ applyTypeCode }: Application): boolean {
    const { junpPath, activityCode } = this.query;
    return isFactoryVisit((junpPath === FROM_HOME && activityCode) || applyTypeCode);
  }

  private actions(application: Application) {
    const { id: applyId } = application;
    const isPassed = hasStatus(application, "PASS");
    const isSummarised = isPassed && hasSummary(application);
    return {
      查看安排:
        (isPassed || this.isVisit(application)) &&
        (() => openPage("pages/mkma/activityApplyArrange", { applyId })),
      销量跟踪: isSummarised && (async () => openSalesTracking(await this.summaryIds(application))),
      客户报销: isSummarised && (() => this.openSummary("tab3")),
    };
  }

  private buttons(application: Application, showsFees: boolean): ActionButton[] {
    if (!hasStatus(application, "PASS")) return [];
    if (!hasSummary(application)) {
      const isOpen = [UNFINISH, FINISH].some((code) => code === application.applyBillStatusCode);
      return [{ text: "活动总结", hidden: !isOpen, onClick: () => this.summarise() }];
    }
    const canClaim = showsFees && this.summary.value && hasStatus(this.summary.value, "PASS");
    return [
      { text: "客户报销", kind: "plain", hidden: !canClaim, onClick: () => this.claimFees(application) },
      { text: "查看总结", onClick: () => this.openSummary() },
    ];
  }

  private edit(applyBase: Application): Promise<void> {
    const { junpPath } = this.query;
    return openPage("pages/mkma/activityApplyBasicInfoEdit", {
      applyBase,
      ...typeQuery(applyBase),
      junpPath,
    });
  }

  private async summaryIds({
    id: applyId,
    merPolicyId: policyBaseId,
    applyTypeId: activityTypeId,
  }: Application) {
    return { applyId, policyBaseId, activityTypeId, sumApplyId: await getSummaryId(applyId) };
  }

  private async claimFees(application: Application): Promise<void> {
    await openPage("pages/mkma/activityCustomerReimbursementEdit", await this.summaryIds(application));
  }

  /** The summary starts with the number of people who have signed in. */
  private summarise(): Promise<void> {
    const openForm = async (application: Application) => {
      const { id: applyId, sumTypeId, sumTypeCode, sumTypeName } = application;
      const { signed } = await countAttendance(this.hub.bill.id);
      await openPage("pages/mkma/activitySummaryBasicInfoEdit", {
        ...typeQuery(application),
        ...{ applyId, sumTypeId, sumTypeCode, sumTypeName, junpPath: this.query.junpPath },
        applyDetail: { ...application, estimateAttendCount: signed },
      });
    };
    return this.hub.bill.record.withLatest(openForm, (latest) => !hasSummary(latest));
  }

  private openSummary(forNum?: string): Promise<void> {
    const { junpPath } = this.query;
    return openPage("pages/mkma/activitySummaryDetail", { applyId: this.hub.bill.id, junpPath, forNum });
  }

  private backToList(): Promise<boolean> {
    return backToApplications(this.hub.record, this.query.junpPath);
  }
}
