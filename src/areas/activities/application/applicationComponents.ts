/** The components of an application, by their codes. */
import { isFreeBill } from "#areas/activities/activity";
import { type Application, hasSummary } from "#areas/activities/application/application";
import { countAttendance } from "#areas/activities/application/attendance";
import { expectedCost } from "#areas/activities/fee";
import type { ComponentTable } from "#areas/activities/hub/componentCards";
import { teamFigures } from "#areas/activities/hub/views";
import { getGoodsStatistics } from "#areas/activities/promotionGoods/promotionGoods";
import { listPlannedSponsorships, plannedTotals } from "#areas/activities/sponsorship/sponsorship";
import { requireSummary } from "#areas/activities/summary/summary";
import { listApplicationTeam } from "#areas/activities/team/teamMember";
import { constant } from "#core/constant";
import { grouped, yuan } from "#screen/helpers/amounts";
import { openPage } from "#screen/stack";

const { APPLYCOMPONENT, APPROVESTATUS } = constant;

export function applicationComponents(application: Application): ComponentTable {
  const applyId = application.id ?? undefined;
  const { applyTypeId: activityTypeId, approveStatus, merPolicyId: policyBaseId } = application;
  const base = { pageType: "apply", applyId, activityTypeId, approveStatus } as const;
  // These pages take the application's own id in place of a summary's.
  const ids = { ...base, sumApplyId: applyId, policyBaseId };
  const team = { ...ids, forNum: "tab2" };
  const participants = { ...ids, junpType: "detail", approveStatus: APPROVESTATUS.FREE };
  const isFree = isFreeBill(application);

  /** Participants stay editable until there is a summary; from then on its status decides. */
  async function openParticipants(): Promise<void> {
    const summary = hasSummary(application) && (await requireSummary(applyId));
    await openPage("pages/mkma/activityParticipant", {
      ...participants,
      ...(summary && { approveStatus: summary.approveStatus }),
    });
  }

  return {
    [APPLYCOMPONENT.PARTICIPANT]: {
      title: "参会人员",
      figures: () =>
        countAttendance(applyId).then(({ invited, signed }) => ({ 人数: invited, 已签到: signed })),
      open: openParticipants,
      add: !hasSummary(application) && (() => openPage("pages/mkma/analysisMtsumclient", participants)),
    },
    [APPLYCOMPONENT.PROMOTETEAM]: {
      title: "推广团队",
      figures: () => listApplicationTeam(applyId).then(teamFigures),
      open: () => openPage("pages/mkma/activityPromoteTeamList", team),
      add: isFree && (() => openPage("pages/mkma/activityPromoteTeamEdit", team)),
    },
    [APPLYCOMPONENT.PRODUCT_SPONSORSHIP]: {
      title: "产品赞助",
      figures: async () => {
        const products = await listPlannedSponsorships(applyId);
        return { 产品数: products.length, ...plannedTotals(products) };
      },
      feeFigures: (fees) => ({ 公司承担: yuan(expectedCost(fees)) }),
      open: () => openPage("pages/mkma/activitySponsorshipDetail", base),
    },
    [APPLYCOMPONENT.PROM_PRODUCT]: {
      title: "助促销品",
      figures: async () => {
        const { amount, quantity, kinds } = await getGoodsStatistics(applyId);
        return { "数量(种类)": `${grouped(quantity)} (${kinds})`, 金额: yuan(amount) };
      },
      open: () => openPage("pages/mkma/activityApplyGenreList", base),
    },
    [APPLYCOMPONENT.VISIT_ARRANGEMENT]: {
      title: "活动安排",
      figures: () => ({
        餐饮: demand(application.cateringDemand),
        住宿: demand(application.accommodationDemand),
        会议: demand(application.conferenceDemand),
      }),
      open: () => openPage("pages/mkma/activityApplyArrange", { applyId }),
    },
  };
}

const demand = (text: unknown) => (text ? "有需求" : "未填写");
