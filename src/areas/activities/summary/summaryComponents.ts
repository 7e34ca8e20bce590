/** The components of a summary, by their codes. Most figures come from one request for the summary's totals. */
import { isFreeBill, isLocked, typeQuery } from "#areas/activities/activity";
import {
  ACCOMMODATION,
  type ArrangementKind,
  CATERING,
  CONFERENCE,
  GROUP_PHOTO,
  listArrangements,
} from "#areas/activities/arrangement";
import { actualTotals } from "#areas/activities/arrangementView";
import type { Component, ComponentTable } from "#areas/activities/hub/componentCards";
import { teamFigures } from "#areas/activities/hub/views";
import { listOrderLines } from "#areas/activities/orders/order";
import { listActualSponsorships } from "#areas/activities/sponsorship/sponsorship";
import {
  getSummaryTotals,
  type Summary,
  type SummaryTotals,
  summaryQuery,
} from "#areas/activities/summary/summary";
import { listSummaryTeam } from "#areas/activities/team/teamMember";
import { constant } from "#core/constant";
import { yuan } from "#screen/helpers/amounts";
import type { QueryOf } from "#screen/links";
import { openPage } from "#screen/stack";

const { APPROVESTATUS, SUMMARYCOMPONENT } = constant;
const PHOTO_CODE = "sum13";

export function summaryComponents(summary: Summary): ComponentTable {
  const ids = summaryQuery(summary);
  const { applyId, sumApplyId } = ids;
  const team = { ...ids, ...typeQuery(summary), forNum: "tab2" };
  const participants = { ...ids, pageType: "summary", forNum: "tab2" } as const;
  const orders = { ...ids, placeTypeId: summary.placeTypeId, forNum: "tab2" };

  const isFree = isFreeBill(summary);

  let request: Promise<SummaryTotals> | undefined;
  const totals = () => (request ??= getSummaryTotals(summary));

  const arrangement = (kind: ArrangementKind, prefix: "catering" | "accom" | "confer"): Component => ({
    title: `${kind.name}安排`,
    figures: async () => {
      const [rows, total] = await Promise.all([listArrangements(kind, applyId), totals()]);
      return {
        项目数: rows.length,
        实际数量: total[`${prefix}ProvisionNum`] ?? 0,
        实际费用: yuan(total[`${prefix}TotalFee`] ?? 0),
      };
    },
    open: () => openPage(kind.detailPage, ids),
  });

  const sponsorship: Component = {
    title: "产品赞助",
    figures: async () => {
      const products = listActualSponsorships(sumApplyId);
      const [{ length }, { actualAmount, actualTotalFee }] = await Promise.all([products, totals()]);
      return { 产品数: length, 实际销量: actualAmount ?? 0, 实际费用: yuan(actualTotalFee ?? 0) };
    },
    open: () => openSalesTracking(ids),
  };

  const promotionGoods: Component = {
    title: "助促销品",
    figures: async () => {
      const { promEstimateAmount, promEstimateTotalFee } = await totals();
      return { 数量: promEstimateAmount ?? 0, 金额: yuan(promEstimateTotalFee ?? 0) };
    },
    // Without a status, the goods can be edited. With that of an approved summary, they could be claimed here.
    open: () =>
      openPage("pages/mkma/activityApplyGenreList", {
        ...{ pageType: "apply", applyId },
        approveStatus: isLocked(summary) ? APPROVESTATUS.APPROVING : undefined,
      }),
  };

  return {
    [SUMMARYCOMPONENT.PARTICIPANT]: {
      title: "参会人员",
      figures: async () => ({ 人数: (await totals()).attendrNumber ?? 0 }),
      open: () => openPage("pages/mkma/activityParticipant", participants),
      add: isFree && (() => openPage("pages/mkma/analysisMtsumclient", participants)),
    },
    [SUMMARYCOMPONENT.PROMOTETEAM]: {
      title: "推广团队",
      figures: async () => {
        const [members, { actualPerson }] = await Promise.all([
          listSummaryTeam(applyId, sumApplyId),
          totals(),
        ]);
        return { ...teamFigures(members), 人数: actualPerson ?? members.length };
      },
      open: () => openPage("pages/mkma/activityPromoteTeamList", team),
      add: isFree && (() => openPage("pages/mkma/activityPromoteTeamEdit", team)),
    },
    // Promotion goods have no code of their own.
    [SUMMARYCOMPONENT.PRODUCT_SPONSORSHIP]: [sponsorship, promotionGoods],
    [SUMMARYCOMPONENT.ORDER_PRODUCTS]: {
      title: "订货情况",
      figures: async () => {
        const lines = listOrderLines(sumApplyId);
        const [{ length }, { orderSum }] = await Promise.all([lines, totals()]);
        return { 产品数: length, 订货量: orderSum ?? 0 };
      },
      open: () => openPage("pages/mkma/activityOrderList", orders),
    },
    [SUMMARYCOMPONENT.CATERINGS]: arrangement(CATERING, "catering"),
    [SUMMARYCOMPONENT.ACCOMMODATIONS]: arrangement(ACCOMMODATION, "accom"),
    [SUMMARYCOMPONENT.CONFERENCES]: arrangement(CONFERENCE, "confer"),
    [PHOTO_CODE]: {
      title: "合影",
      figures: async () => {
        const { actualNum, actualFee } = actualTotals(
          await listArrangements(GROUP_PHOTO, applyId),
          GROUP_PHOTO.figures,
        );
        return { 实际数量: actualNum, 实际费用: yuan(actualFee) };
      },
      open: () => openPage(GROUP_PHOTO.detailPage, ids),
    },
  };
}

export function openSalesTracking(ids: QueryOf<"pages/mkma/activitySponsorshipDetail">): Promise<void> {
  return openPage("pages/mkma/activitySponsorshipDetail", { ...ids, pageType: "summary" });
}
