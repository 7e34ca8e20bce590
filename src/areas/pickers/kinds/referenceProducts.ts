/** What the commodity form chooses from. */
import type { ReferenceKind, ReferenceTable } from "#areas/pickers/kinds/reference";
import { rowsOf } from "#blocks/list/source";
import type { Row } from "#blocks/optionPicker/kind";
import { type Endpoint, get } from "#core/service";
import { served } from "#core/shop";

const kind = (title: string, endpoint: Endpoint, ext?: (row: Row) => object): ReferenceKind => ({
  title,
  endpoint,
  text: "cName",
  keyword: "search_LIKE_cName",
  isWhole: true,
  also: ["ext"],
  ask: async (params) =>
    rowsOf(served<Row[]>(await get(endpoint, params)).data).map((row) =>
      ext ? { ...row, ext: JSON.stringify(ext(row)) } : row,
    ),
});

export const referenceProducts = {
  productTemplate: kind("参数模板", "HTTP_PRODUCT_GETTEMPLATES"),
  productUnit: kind("主计量单位", "HTTP_PRODUCT_GETUNITS", ({ unitPrecision, unitRoundType }) => ({
    unitPrecision,
    unitRoundType,
  })),
  productAuxUnit: kind("辅计量单位", "HTTP_PRODUCT_GETUNITS"),
} satisfies ReferenceTable;
