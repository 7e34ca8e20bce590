/** The scopes below a management range, a card each, level by level. */
import { DrillPath } from "#areas/analysis/drillPath";
import { isLeaf, type ManageRange, myManageRange } from "#areas/analysis/manageRange";
import type { Indicator } from "#areas/analysis/replies";
import { card, cardLink, figures, orEmpty } from "#areas/analysis/views";
import { rowsOf } from "#blocks/list/source";
import type { Nullable, Received } from "#core/nullable";
import { manageRangeName } from "#screen/helpers";
import type { Page } from "#screen/page";
import type { Part } from "#screen/views";

export type ChildSummary = Nullable<{ manageRange: ManageRange; analysisIndexs: Indicator[] }>;

interface RangeCardSettings {
  load: (manageRange: ManageRange) => Promise<Received<ChildSummary[]>>;
  /** The range to start at; the user's own by default. */
  top?: ManageRange;
  openDetail?: (manageRange: ManageRange) => void;
  isOneWay?: boolean;
}

export function rangeCards(
  page: Page<object>,
  settings: RangeCardSettings,
): { reload(): void; view(): Part } {
  const { load, openDetail, isOneWay } = settings;
  let { top } = settings;
  const drill = new DrillPath<ManageRange, ChildSummary[]>(page, {
    load: async (range) => {
      top ??= await myManageRange();
      return rowsOf(await load(range ?? top));
    },
    nameOf: manageRangeName,
    topName: () => top && manageRangeName(top),
    isOneWay,
  });
  const links = (range: ManageRange): Part => [
    openDetail && cardLink("详情", () => openDetail(range), false),
    isLeaf(range) ? undefined : cardLink("下级", () => drill.enter(range)),
  ];
  const rangeCard = ({ manageRange, analysisIndexs }: ChildSummary) =>
    card(manageRangeName(manageRange ?? {}), figures(analysisIndexs), manageRange && links(manageRange));
  return { reload: () => drill.reload(), view: () => drill.view((children) => orEmpty(children, rangeCard)) };
}
