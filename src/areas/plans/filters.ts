/** The filter panels of the plan pages. What they show counts for the next request, confirmed or not. */
import { allOf, type ChosenGoods, listProductLines, type Named } from "#areas/goods/goods";
import { goodsCategories } from "#areas/goods/goodsFilter";
import type { AccuracyParams } from "#areas/plans/accuracy";
import { ProductionBaseList } from "#areas/plans/level";
import { recentPeriods, weekChoices } from "#areas/plans/period";
import { type ChipsSettings, chips, formatChecklist } from "#blocks/filter/chips";
import { type Choices, type FilterOption, joined } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { picked } from "#blocks/filter/picked";
import { rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { get, reportFailure } from "#core/service";
import { currentOrganization } from "#core/user";

export const baseChips = (settings?: Partial<ChipsSettings>): FilterOption =>
  chips({ key: "baseCode", label: "生产基地", chips: formatChecklist(ProductionBaseList), ...settings });

export const weekChips = (settings: Omit<ChipsSettings, "key" | "label">): FilterOption =>
  chips({
    key: "week",
    label: "计划期间",
    choose: "one",
    lines: true,
    emptyText: "没有更多数据!",
    ...settings,
  });

const productLines = async () => formatChecklist(await allOf(listProductLines()));
const brands = async () => formatChecklist(rowsOf(await get<Named[]>("HTTP_SALESTARGETS_BRANDS")));
const categories = goodsCategories("categoryId", "商品分类");

/** Narrows the lines of a plan or of a template. */
export const lineFilter: FilterDefinition = {
  items: [
    chips({ key: "productLineId", label: "产品线", chips: productLines }),
    chips({ key: "brandId", label: "品牌", chips: brands }),
    categories,
  ],
  reopens: "as left",
  empty: "send",
};

/** The weeks on offer are those of the chosen base, else of the user's own organisation. */
export function planListFilter(): FilterDefinition {
  let base: string | undefined;
  const weeks = (count: number) => async () => weekChoices(await recentPeriods(base, count), "id");
  return {
    items: [
      baseChips({
        choose: "one",
        onChoose({ value }, panel) {
          if (joined(panel.chips("baseCode").chosen) !== value) return;
          base = value;
          panel.chips("week").replace(weeks(1));
        },
      }),
      // A week from `planFilter` counts though no chips are loaded.
      weekChips({ chips: [], more: weeks(3), keepsUnknown: true }),
    ],
    reopens: "as left",
    leavesOnFailure: true,
    onOpen(panel) {
      base = joined(panel.chips("baseCode").chosen) || currentOrganization().organizationCode;
      panel.chips("baseCode").mark(base ?? "");
      panel.chips("week").replace(weeks(1));
    },
  };
}

/** Only a failed load of the weeks leaves the page; other items stay empty. */
const orEmpty = (load: () => Promise<Choices>) => () =>
  load().catch((failure): Choices => {
    reportFailure(failure);
    return [];
  });

const goods = picked<ChosenGoods>({
  key: "cmaterialCode",
  label: "商品",
  async pick(earlier) {
    const query = { type: "DeliveryPlanController", selectMultip: "true", isCamterial: "true" };
    const added = (await pick("pages/plangoodsinquiry", query))?.chosen;
    return added && [...earlier, ...added.filter(({ id }) => !earlier.some((one) => one.id === id))];
  },
  choice: ({ id, fullname }) => ({ value: id, name: fullname }),
});

/** The picker's "全部" has no id. */
const oneOption = (type: "deptId" | "personId", label: string): FilterOption =>
  picked<{ id?: string; text?: string }>({
    key: type,
    label,
    choice: ({ id, text }) => ({ value: id, name: text }),
    async pick() {
      const option = await pick("corpPages/newAgentGoodOptions", { type });
      return option && (option.id ? [option] : []);
    },
  });

export const accuracyFilter = (mayNarrow: boolean, params: () => AccuracyParams): FilterDefinition => ({
  items: [
    baseChips(),
    weekChips({
      chips: async () =>
        weekChoices(await recentPeriods(currentOrganization().organizationId, 1), "monthweekCode"),
    }),
    chips({ key: "prodlineId", label: "产品线", chips: orEmpty(productLines) }),
    chips({ key: "brandId", label: "品牌", chips: orEmpty(brands) }),
    categories,
    goods,
    ...(mayNarrow ? [oneOption("deptId", "部门"), oneOption("personId", "业务员")] : []),
  ],
  reopens: "as left",
  leavesOnFailure: true,
  // Shows the base and the week of the rows, unless others were chosen.
  onOpen(panel) {
    const { baseCode, planPeriodId, planWeekCode } = params();
    const values = panel.values();
    const chosenOr = (key: string, value: unknown) =>
      values[key]?.length || !value ? values[key] : [{ name: "", value: String(value) }];
    const week = chosenOr("week", planPeriodId && `${planPeriodId},${planWeekCode ?? ""}`);
    panel.init({ ...values, baseCode: chosenOr("baseCode", baseCode), week }, true);
  },
});
