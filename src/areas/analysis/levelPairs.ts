/** The analyses that are read organisation by organisation, each on two pages that take turns. */
import type { Figure } from "#areas/analysis/replies";
import type { Maybe, Nullable } from "#core/nullable";
import type { Endpoint } from "#core/service";
import type { PageUrl } from "#screen/links";

/** What is analysed, as it stands in a page's query. */
export interface LevelSubject {
  actTypeId?: Maybe<string>;
  actTypeName?: Maybe<string>;
  name?: Maybe<string>;
}

type BusiProperty = Nullable<{ applyType: string; id: string; name: string }>;
export type LevelRow = Nullable<{
  id: string;
  organizationType: number | string;
  name: string;
  value: Figure;
  unit: string;
  itemName: string;
}>;
export type LevelReply = Nullable<{
  manageRange: { busiProperty: BusiProperty };
  analysisIndexs: LevelRow[];
}>;

/** Organisations of this type have none below them. */
export const isLastLevel = (organizationType: unknown): boolean => String(organizationType) === "5";

export interface LevelPair {
  title: string;
  oneLevelPage: PageUrl;
  childLevelPage: PageUrl;
  oneLevelKey: Endpoint;
  childLevelKey: Endpoint;
  busiProperty(subject: LevelSubject): BusiProperty;
  /** The subject that a reply names, for the next level. */
  subjectOf(property: BusiProperty): LevelSubject;
  nameOf(property: BusiProperty, rows: LevelRow[]): Maybe<string>;
}

export const inspectAnalysis: LevelPair = {
  title: "活动执行分析",
  oneLevelPage: "pages/analysis/inspectAnalysis",
  childLevelPage: "pages/analysis/inspectAnalysisNext",
  oneLevelKey: "HTTP_ANALYSIS_TERMINALACT_ACTGETONELEVELNUM",
  childLevelKey: "HTTP_ANALYSIS_TERMINALACT_ACTGETCHILDLEVELNUM",
  busiProperty: ({ actTypeId, actTypeName }) => ({ applyType: actTypeId, id: actTypeId, name: actTypeName }),
  subjectOf: ({ applyType, name }) => ({ actTypeId: applyType, actTypeName: name }),
  nameOf: ({ name }) => name,
};

export const bottleCapNum: LevelPair = {
  title: "瓶盖回收分析",
  oneLevelPage: "pages/analysis/bottleCapNum",
  childLevelPage: "pages/analysis/bottleCapNumNext",
  oneLevelKey: "HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETONELEVELNUM",
  childLevelKey: "HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETCHILDLEVELNUM",
  busiProperty: ({ name }) => ({ applyType: name }),
  subjectOf: ({ applyType }) => ({ name: applyType }),
  nameOf: ({ applyType }) => applyType,
};

export const purcharSaleAnalysis: LevelPair = {
  title: "终端进销存分析",
  oneLevelPage: "pages/analysis/purcharSaleAnalysis",
  childLevelPage: "pages/analysis/purcharSaleAnalysisNext",
  oneLevelKey: "HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETONELEVELNUM",
  childLevelKey: "HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETCHILDLEVELNUM",
  busiProperty: ({ actTypeId }) => ({ id: actTypeId }),
  subjectOf: ({ id }) => ({ actTypeId: id }),
  nameOf: (_property, rows) => rows[0]?.itemName,
};
