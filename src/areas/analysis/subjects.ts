/** The subjects that have a perspective page and detail pages: a row each. */
import type { Endpoint } from "#core/service";
import type { PageUrl } from "#screen/links";

export interface Subject {
  pageTitle: string;
  perspectiveRequestUrl: Endpoint;
  detailRequestUrl: Endpoint;
  perspectivePageUrl: PageUrl;
  /** The page that a card of the perspective opens. */
  detailPageUrl: PageUrl;
  /** The detail page starts at today, whatever period it is handed. */
  noDateType?: boolean;
  /** Behaviour analyses hand on no period or filter, and work a period's range out when it is chosen. */
  isBehavior?: boolean;
}

const TERMINAL_EXPANSION = {
  perspectiveRequestUrl: "HTTP_ANALYSIS_TERMINALEXPAND_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_TERMINALEXPAND_DETAIL",
} as const;

export const terminalExpand: Subject = {
  pageTitle: "终端分析",
  ...TERMINAL_EXPANSION,
  perspectivePageUrl: "pages/analysis/terminalExpandPerspective",
  detailPageUrl: "pages/analysis/terminalExpandDetail",
};

export const terminalActive: Subject = {
  pageTitle: "终端活跃分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_TERMINALACTIVE_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_TERMINALACTIVE_DETAIL",
  perspectivePageUrl: "pages/analysis/terminalActivePerspective",
  detailPageUrl: "pages/analysis/terminalActiveDetail",
  noDateType: true,
};

export const terminalSale: Subject = {
  pageTitle: "瓶盖回收分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPLEVEL",
  detailRequestUrl: "HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPDETAIL",
  perspectivePageUrl: "pages/analysis/terminalSalePerspective",
  detailPageUrl: "pages/analysis/terminalSaleDetail",
};

/** The entry page of terminal sales; its next level is the bottle-cap perspective. */
export const terminalDistribution: Subject = {
  ...terminalSale,
  pageTitle: "终端分销分析",
  detailRequestUrl: "HTTP_ANALYSIS_TERMINALSALE_DETAIL",
};

export const actTerminal: Subject = {
  pageTitle: "终端活动分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_TERMINALACT_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_TERMINALACT_DETAIL",
  perspectivePageUrl: "pages/analysis/actTerminalPerspective",
  detailPageUrl: "pages/analysis/actTerminalDetail",
  noDateType: true,
};

export const actMarket: Subject = {
  pageTitle: "市场活动分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_MARKETACT_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_MARKETACT_DETAIL",
  perspectivePageUrl: "pages/analysis/actMarketPerspective",
  detailPageUrl: "pages/analysis/actMarketDetail",
};

/** Group-buy and special activities have no services of their own. */
export const actGroup: Subject = {
  pageTitle: "团购活动分析",
  ...TERMINAL_EXPANSION,
  perspectivePageUrl: "pages/analysis/actGroupPerspective",
  detailPageUrl: "pages/analysis/actGroupDetail",
};

export const actSpecial: Subject = {
  pageTitle: "专项活动分析",
  ...TERMINAL_EXPANSION,
  perspectivePageUrl: "pages/analysis/actSpecialPerspective",
  detailPageUrl: "pages/analysis/actSpecialDetail",
};

export const visitBehavior: Subject = {
  pageTitle: "拜访行为分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_VISITBEHAVIOR_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_VISITBEHAVIOR_DETAIL",
  perspectivePageUrl: "pages/analysis/visitBehaviorPerspective",
  detailPageUrl: "pages/analysis/visitBehaviorDetail",
  noDateType: true,
  isBehavior: true,
};

export const inspectBehavior: Subject = {
  pageTitle: "巡查行为分析",
  perspectiveRequestUrl: "HTTP_ANALYSIS_INSPECTBEHAVIOR_SUBSUMMARY",
  detailRequestUrl: "HTTP_ANALYSIS_INSPECTBEHAVIOR_DETAIL",
  perspectivePageUrl: "pages/analysis/inspectBehaviorPerspective",
  detailPageUrl: "pages/analysis/inspectBehaviorDetail",
  noDateType: true,
  isBehavior: true,
};
