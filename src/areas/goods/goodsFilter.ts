/** The filter panel of a goods list, with this company's extra attributes. */

import { allOf, type ChosenCategory, listBrands, listProductLines, type Named } from "#areas/goods/goods";
import { chips, formatChecklist } from "#blocks/filter/chips";
import { text } from "#blocks/filter/entries";
import type { Choices, FilterData, FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { picked } from "#blocks/filter/picked";
import type { Listing } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";

/** No service lists these options; their labels are sent as the values. */
export const OPTIONS = {
  models: ["38度", "42度", "46度", "52度", "53度", "56度"],
  specifications: ["100ml", "125ml", "250ml", "500ml", "750ml", "1000ml"],
  technology: ["固态法", "固液法", "液态法"],
  component: ["高粱", "多粮"],
};

const words = (options: string[]): Choices => options.map((word) => ({ name: word, value: word }));
const named = (list: () => Listing<Named>) => async () => formatChecklist(await allOf(list()));

/** A specification that is typed counts only where none is chosen. */
function request({ otherModel, ...data }: FilterData): FilterData {
  return otherModel ? { specifications: otherModel, ...data } : data;
}

const filterOf = (...items: FilterOption[]): FilterDefinition => ({
  items,
  empty: "omit",
  request,
  leavesOnFailure: true,
});

export const productFilter = filterOf(
  chips({ key: "brands", label: "品牌", chips: named(listBrands) }),
  chips({ key: "productLine", label: "产品线", chips: named(listProductLines) }),
);

export const goodsFilter = filterOf(
  ...productFilter.items,
  chips({ key: "specifications", label: "规格", chips: words(OPTIONS.specifications), choose: "one" }),
  text({ key: "otherModel", label: "其他规格" }),
  text({ key: "models", label: "型号" }),
  chips({ key: "technology", label: "工艺", chips: words(OPTIONS.technology), choose: "one" }),
);

/** A filter item for any number of categories, picked one at a time. */
export const goodsCategories = (key: string, label: string) =>
  picked({
    key,
    label,
    pick: async (chosen: ChosenCategory[]) => {
      const category = (await pick("pages/plangoodsinquiry", {}))?.category;
      return category && [...chosen.filter(({ id }) => id !== category.id), category];
    },
  });
