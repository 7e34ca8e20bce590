/**
 * The panel with which another page filters the plan list or the accuracy page below it:
 *
 *     private readonly filter = planFilter(this, "PlanClientType");
 *
 * Its items have the keys of the target's own filter, which a confirm sets. Without the target nothing happens.
 * The modes for goods lists are in `#areas/goods/goodsFilter`.
 */
import { allOf, listBrands, listProductLines } from "#areas/goods/goods";
import { baseChips, weekChips } from "#areas/plans/filters";
import { currentPeriod, recentPeriods, weekChoices } from "#areas/plans/period";
import { chips, fixedChips, formatChecklist, unmarked } from "#blocks/filter/chips";
import { choice } from "#blocks/filter/choice";
import { type Choices, type FilterOption, joined } from "#blocks/filter/field";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { getRows } from "#blocks/list/source";
import { namedRows } from "#core/nullable";
import { type Endpoint, WHOLE_LIST } from "#core/service";
import { currentOrganization } from "#core/user";
import type { Host } from "#screen/page";
import { refreshPage } from "#screen/stack";

interface Node {
  id: string;
  code?: string;
  name: string;
  lsChildClass?: Node[];
}

const nodes = (endpoint: Endpoint, params?: object) => async () =>
  namedRows(await getRows<Node>(endpoint, { ...WHOLE_LIST, ...params })) as Node[];
const below = (node: Node) => node.lsChildClass;

const several = (key: string, label: string, source: Choices | (() => Promise<Choices>)) =>
  chips({ key, label, chips: source, order: "tapped", starts: unmarked });

/** Every opening starts from the user's organisation as the base, even if no chip stands for it. */
function baseAndWeek(by: "id" | "monthweekCode"): FilterOption[] {
  let base = "";
  const current = () => async () => weekChoices(await currentPeriod(base), by);
  return [
    baseChips({
      choose: "one",
      keepsUnknown: true,
      starts() {
        base = currentOrganization().organizationId ?? "";
        return [{ name: "", value: base }];
      },
      onChoose({ value }, panel) {
        if (joined(panel.chips("baseCode").chosen) !== value) return;
        base = value;
        panel.chips("week").replace(current());
      },
    }),
    weekChips({
      chips: current(),
      more: async () => weekChoices(await recentPeriods(base, 3), by),
      starts: unmarked,
    }),
  ];
}

const MODES = {
  PlanClientType: { target: "pages/deliveryplan", items: () => baseAndWeek("id") },
  PlancommonClientType: {
    target: "pages/deliveryplantrack",
    items: () => [
      several(
        "applyStatus",
        "单据状态",
        fixedChips({ 自由: "0", 审批中: "1", 审批通过: "2", 审批不通过: "3", 关闭: "4" }),
      ),
      several("brandId", "品牌", async () => formatChecklist(await allOf(listBrands()))),
      several("prodlineId", "产品线", async () => formatChecklist(await allOf(listProductLines()))),
      ...baseAndWeek("monthweekCode"),
      choice({
        key: "cmaterialCode",
        label: "商品",
        title: "选择商品",
        load: nodes("HTTP_CUSTOMERS_GOODS"),
        value: ({ id, code }) => code ?? id,
        below,
        once: true,
      }),
      choice({
        key: "categoryId",
        label: "商品分类",
        title: "选择商品分类",
        load: nodes("HTTP_CUSTOMERS_GOODS_CATEGORYS", { idepth: 1 }),
        below,
      }),
    ],
  },
} as const;

export type PlanType = keyof typeof MODES;

export function planFilter(host: Host, mode: PlanType): Filter {
  const { target, items } = MODES[mode];
  const filter: Filter = listFilter(host, { items: items(), leavesOnFailure: true }, () =>
    refreshPage(target, filter.values),
  );
  return filter;
}
