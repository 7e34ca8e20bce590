/** The filter of the customer map, and the radius and zoom that follow from it. */
import { chips, fixedChips, formatChecklist } from "#blocks/filter/chips";
import { text } from "#blocks/filter/entries";
import type { FilterData } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { getRows } from "#blocks/list/source";
import { WHOLE_LIST } from "#core/service";

const types = async () => formatChecklist(await getRows("HTTP_POS_TYPE", { idepth: 1, ...WHOLE_LIST }));

export const customerFilter: FilterDefinition = {
  items: [
    chips({
      key: "distancesType",
      label: "距离范围",
      choose: "always one",
      chips: ["0.5", "1", "4", "10", "50"].map((value) => ({ name: `${value}km`, value })),
      // A distance typed before would still replace the tapped one.
      onChoose: (_tapped, panel) => panel.empty("custdistance"),
    }),
    text({ key: "custdistance", label: "自定义距离（千米）", placeholder: "填写后代替上面的距离" }),
    chips({ key: "agentType", label: "客户类型", chips: types }),
    chips({
      key: "othersType",
      label: "负责人",
      lines: true,
      chips: fixedChips({ 我负责的: "0", 其他人负责的: "1" }),
    }),
  ],
};

export interface Reach {
  /** Kilometres. */
  radius: string;
  zoom: number;
}

export const USUAL_REACH: Reach = { radius: "1", zoom: 16 };

const FARTHEST = 200;
const ZOOMS: Record<number, number> = { 0.5: 16, 1: 15, 4: 14, 8: 13, 10: 11 };

/** The reach that the filter asks for, or why it can't be had. */
export function reachOf({ distancesType, custdistance }: Partial<FilterData>): Reach | string {
  const wanted = String(custdistance ?? "").trim() || distancesType;
  if (!wanted) return USUAL_REACH;
  const radius = Number(wanted);
  if (!(radius > 0)) return "请输入正确的距离！";
  if (radius > FARTHEST) return "自定义范围不能超过200千米！";
  const zoom = ZOOMS[radius] ?? (radius < 0.5 ? 18 : radius > 10 ? 10 : 16);
  return { radius: String(radius), zoom };
}
