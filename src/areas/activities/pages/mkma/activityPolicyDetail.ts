/** An activity policy with its lists, fees, documents and approval. It is opened from the inbox or a message. */
import { nothing, type TemplateResult } from "lit-html";
import { applicationPictures, deleteApplication } from "#areas/activities/application/application";
import { backToApplications } from "#areas/activities/application/listReturn";
import { policyApproval } from "#areas/activities/approval";
import { ActivityHub } from "#areas/activities/hub/activityHub";
import {
  getPolicy,
  groupsOf,
  layoutOf,
  type Policy,
  type PolicyGroup,
} from "#areas/activities/policy/policy";
import { policyComponents } from "#areas/activities/policy/policyComponents";
import { fileRows } from "#areas/activities/policy/policyViews";
import { listPlannedSponsorships, plannedTotals } from "#areas/activities/sponsorship/sponsorship";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { Downloads } from "#phone/download";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { period } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { knownFacts, listRow, type Part, rows, section } from "#screen/views";

/**
 * How many files of each group the policy page shows itself. A group of 6 shows 4 and then a row
 * that says 6 and opens them all.
 */
const PREVIEWED_FILES = 4;
const SPONSORSHIP = "pages/mkma/activitySponsorshipDetail";

/**
 * The hub draws the page and runs its flow; this class describes a policy to it and adds the
 * sponsorship totals and the file previews.
 */
export default class ActivityPolicyDetailPage extends Page<{
  /** The policy's id. */
  applyId?: string;
}> {
  static override pageName = "ActivityPolicyDetail";

  private readonly downloads = new Downloads(this, { onDone: () => toast("下载成功") });

  /** The policy doesn't hold its sponsorship totals. They are shown after the user has opened the sponsored products. */
  private showsTotals = false;
  /**
   * The loader reads the hub, which is initialised further down. That works because it is first
   * called on the way back from the sponsorship page; a load during construction would find no
   * hub.
   */
  private readonly totals = loadedRecord(this, {
    load: async () => plannedTotals(await listPlannedSponsorships(this.hub.record?.id ?? undefined)),
    lines: 1,
  });

  /**
   * The explicit type is needed: callbacks inside the initialiser refer to this.hub, and
   * TypeScript can't infer a type from an expression that refers to itself.
   */
  private readonly hub: ActivityHub<Policy> = new ActivityHub<Policy>(this, {
    title: (policy) => policy?.policyTypeName ?? "活动政策",
    approval: policyApproval,
    ownerId: this.query.applyId,
    load: getPolicy,
    basicInfo: (policy) =>
      section(
        "政策信息",
        knownFacts({
          活动类型: policy.applyTypeName,
          有效期: period(policy.beginDate, policy.endDate),
          销量跟踪: period(policy.trackBeginDate, policy.trackEndDate),
          活动目标: policy.merTarget,
          主办客户: policy.masterCustomerName,
          备注: policy.remark,
        }),
      ),
    components: {
      ...policyComponents,
      // This replaces the "more" entry spread in from policyComponents, so it has to call that one
      // itself, or its parts would disappear from the page. The totals stand before them.
      more: (policy) => [
        this.showsTotals ? section("产品赞助", this.totals.view(knownFacts)) : nothing,
        policyComponents.more?.(policy),
      ],
    },
    fees: {
      // The fees arrive with the policy, so the hub gets them from the record without another
      // request.
      load: (policy) => rowsOf(policy.policyFees),
      amount: "estimateFee",
      isUngrouped: (policy) => Boolean(layoutOf(policy).hasUngroupedFees),
    },
    attachments: {
      ...applicationPictures,
      // The groups too are taken from the loaded policy. A group without rows ends up with an
      // undefined id.
      load: async (policy) =>
        groupsOf(policy.attachments).map((group) => ({
          // The reply gives only the groups' names; their ids are in the rows.
          id: group.list[0]?.policyAttachGroupId,
          name: group.name,
          // Deferred, so a group's rows are built when the hub asks for them.
          files: () => this.files(group),
        })),
      hasTab: (policy) => Boolean(layoutOf(policy).hasAttachmentTab),
    },
    // The policy's own id and type travel under the names the application pages use, and the page
    // type is fixed to "apply".
    actions: ({ id: applyId, applyTypeId: activityTypeId }) => {
      const sponsorship = { pageType: "apply", applyId, activityTypeId } as const;
      return {
        销量跟踪: () => openPage(SPONSORSHIP, sponsorship),
        查看安排: () => openPage("pages/mkma/activityApplyArrange", { applyId }),
      };
    },
    delete: { send: deleteApplication, back: "previous" },
    // The record is read when the user goes back, not when the hub is built, as it isn't loaded by
    // then.
    ownerBack: () => backToApplications(this.hub.record),
    approverBack: "inbox",
  });

  /**
   * Only a return from the sponsorship page matters here. The flag is set first so that the
   * section is part of the view while the totals load, and each such return loads them again,
   * which picks up changes made there.
   */
  override afterFromPageBack(): void {
    if (!samePage(this.page.fromPage?.url, SPONSORSHIP)) return;
    this.showsTotals = true;
    void this.totals.load();
  }

  view(): TemplateResult {
    return this.hub.view();
  }

  /**
   * The last row appears for any group that has files, even one short enough to be previewed in
   * full. It hands over the whole group, not just the previewed slice.
   */
  private files(group: PolicyGroup): Part {
    const { list } = group;
    const all = { detailsType: "allDocuments", detailsParams: group, detailstitls: "附件" } as const;
    const openAll = () => openPage("pages/mkma/activityPolicyChildDetails", all);
    return rows([
      fileRows(list.slice(0, PREVIEWED_FILES), this.downloads),
      list.length ? listRow({ title: "全部文件", after: `${list.length} 个`, onClick: openAll }) : nothing,
    ]);
  }
}
