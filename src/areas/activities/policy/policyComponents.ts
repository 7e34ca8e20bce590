/** The lists that a policy's second tab offers, by the layout of its kind. */
import type { Component, ComponentSettings } from "#areas/activities/hub/componentCards";
import { groupsOf, layoutOf, type Policy } from "#areas/activities/policy/policy";
import { policyGroups, policyList } from "#areas/activities/policy/policyViews";
import { rowsOf } from "#blocks/list/source";
import type { QueryOf } from "#screen/links";
import { openPage } from "#screen/stack";
import type { Part } from "#screen/views";

const CHILD = "pages/mkma/activityPolicyChildDetails";
type ChildQuery = QueryOf<typeof CHILD>;

const CONFERENCE_LISTS = ["promotionTeam", "policyInvestProducts", "policyInvestments", "policyPromItems"];
const VISIT_LISTS = ["promotionTeam", "policyProductRanges", "policyPromItems"];

function table(policy: Policy): Record<string, Component> {
  const lists = [
    ["promotionTeam", "推广团队", rowsOf(policy.policyPromTeams)],
    ["policyInvestProducts", "按产品赞助", rowsOf(policy.sponsorshipProducts)],
    ["policyInvestments", "按人数赞助", rowsOf(policy.policyInvestments)],
    ["policyPromItems", "助促销品", rowsOf(policy.policyPromItems)],
    ["policyProductRanges", "产品范围", groupsOf(policy.productRanges)],
  ] as const;
  const component = ([detailsType, title, detailsParams]: (typeof lists)[number]): Component => ({
    title,
    figures: () => ({ 项目数: detailsParams.length }),
    open: () => openPage(CHILD, { detailsType, detailstitls: title, detailsParams } as ChildQuery),
  });
  return Object.fromEntries(lists.map((list) => [list[0], component(list)]));
}

const arrangements = (policy: Policy): Part => [
  policyGroups(groupsOf(policy.caterings), "餐饮 · "),
  policyGroups(groupsOf(policy.accommodations), "住宿 · "),
  policyGroups(groupsOf(policy.conferences), "会议 · "),
  policyList("合影", rowsOf(policy.policyPhotos)),
];

export const policyComponents: ComponentSettings<Policy> = {
  codes: async (policy) => (layoutOf(policy).isVisit ? VISIT_LISTS : CONFERENCE_LISTS),
  table,
  more: (policy) => [
    policyList("适用市场", rowsOf(policy.policyApplyMarkets)),
    layoutOf(policy).isVisit && arrangements(policy),
  ],
};
