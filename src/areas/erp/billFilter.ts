/**
 * The filter panel of the five bill lists:
 *
 *     filter = listFilter(this, billFilter("priceApply"), () => this.list.reloadFromTop());
 *
 * `getFilterData()` has one text for each item of the kind, "" for no choice; `applyDate` and `applytoDate` are days.
 * Every opening unmarks the chips.
 */
import { BillStatusTable, type IndentType } from "#areas/erp/status";
import { archive, CREDIT_LIMIT, RESERVED_QUOTAS } from "#areas/pickers/kinds/shared";
import { type ChipsSettings, chips } from "#blocks/filter/chips";
import { choice, type Listed } from "#blocks/filter/choice";
import { range } from "#blocks/filter/dates";
import { written } from "#blocks/filter/entries";
import type { Choices, FilterOption } from "#blocks/filter/field";
import type { FilterDefinition } from "#blocks/filter/filter";
import { picked } from "#blocks/filter/picked";
import { contentOf, getRows, rowsOf } from "#blocks/list/source";
import { pick } from "#blocks/optionPicker/pick";
import { data } from "#core/data";
import { type Nullable, namedRows } from "#core/nullable";
import { type Endpoint, get, like, type Paged, WHOLE_LIST } from "#core/service";
import { readJSON, writeJSON } from "#core/storage";
import { currentOrganization } from "#core/user";

type Reference = Nullable<{ id: string; name: string; code: string; ext01: string }> & {
  lsChildClass?: Reference[] | null;
};

/** The records of a reference list, with the field that the filter sends as their `id`. */
export async function references(
  endpoint: Endpoint,
  params: object,
  field: "id" | "code" | "ext01" = "id",
): Promise<Listed[]> {
  const listed = (records: Reference["lsChildClass"]): Listed[] =>
    namedRows(
      rowsOf(records).map((one) => ({
        id: one[field],
        name: one.name,
        lsChildClass: listed(one.lsChildClass),
      })),
    );
  return listed(await getRows<Reference>(endpoint, { ...WHOLE_LIST, ...params }));
}

/** The label and the layer title of each choice row. */
const LABELS = {
  indentCutomer: "客户",
  billsType: "单据类型",
  creditType: "额度类型",
  pk_sendtype: "运输方式",
  sendplace: "发货地点",
  pricepolicy: "价格政策",
  material: "物料",
};

export const choiceRow = (
  key: keyof typeof LABELS,
  load: (keyword: string) => Promise<Listed[]>,
  more: { search?: string; once?: boolean } = {},
): FilterOption => choice({ key, label: LABELS[key], title: `选择${LABELS[key]}`, load, ...more });

const chipsOf = (values: Readonly<Record<string, number | boolean>>): Choices =>
  Object.entries(values).map(([name, value]) => ({ name, value: String(value) }));

const unmarkedChips = (settings: ChipsSettings) => chips({ starts: () => [], ...settings });

export const statusChips = (kind: IndentType, order?: ChipsSettings["order"]): FilterOption =>
  unmarkedChips({ key: "applyStatus", label: "单据状态", chips: chipsOf(BillStatusTable[kind]), order });

export const shippedChips = unmarkedChips({
  key: "ntotaloutnum",
  label: "是否发货",
  choose: "one",
  chips: chipsOf({ 是: true, 否: false }),
});

export const billDates = (starts?: [number, number]): FilterOption =>
  range({ startKey: "applyDate", endKey: "applytoDate", label: "单据日期", format: "days", starts });

const customer = choiceRow(
  "indentCutomer",
  (keyword) =>
    references(
      "HTTP_CUSTOMERS_GETLIST",
      {
        idepth: 1,
        size: 9999,
        page: 0,
        search_type: 1,
        search_EQ_isEnable: 1,
        search_EQ_isFrozen: 0,
        "search_IN_channelType.id": data.channelType,
        search_LIKE_name: keyword && like(keyword),
      },
      "code",
    ),
  { search: "客户名称" },
);

export const creditBillType = choiceRow("billsType", () =>
  references("HTTP_INDENT_REFER_BILL_TYPE_MODES", { idepth: 1, ...CREDIT_LIMIT }),
);

const quotaType = choiceRow(
  "creditType",
  () =>
    references("HTTP_INDENT_REFER_NUM_TYPE_MODES", {
      search_EQ_pkOrg: currentOrganization().creditcontrolext01,
      search_NOTIN_id: RESERVED_QUOTAS,
    }),
  { once: true },
);

const transport = choiceRow("pk_sendtype", () =>
  references("HTTP_INDENT_REFER_TRANSPORT_MODES", { idepth: 1 }, "ext01"),
);

const place = choiceRow("sendplace", () =>
  references("HTTP_INDENT_REFER_TRANSPORT_PLACE_MODES", {
    size: 500,
    search_EQ_orgCode: currentOrganization().organizationCode,
  }),
);

const policy = choiceRow("pricepolicy", () =>
  references("HTTP_INDENT_REFER_PRICES_MODES", { idepth: 1, ...archive("pricePolicies") }, "ext01"),
);

const goods = picked<{ id: string; fullname?: string }>({
  key: "material",
  label: "商品",
  pick: async () =>
    (await pick("pages/goodsListquery", { type: "indentFilterOrder", selectMultip: "false" }))?.chosen,
  choice: ({ id, fullname }) => ({ value: id, name: fullname }),
});

const PRODUCT_LINES = "FilterproductLines";

/** Fetched once. A failure only leaves the row empty: the other items still work. */
async function productLines(): Promise<Choices> {
  let lines = rowsOf(readJSON<Reference[]>(PRODUCT_LINES));
  if (lines.length === 0) {
    const reply = await get<Paged<Reference>>("HTTP_CUSTOMERS_REFER_PRODUCTLINE", {
      idepth: 1,
      ...WHOLE_LIST,
    }).catch(() => undefined);
    lines = contentOf(reply);
    if (reply) writeJSON(PRODUCT_LINES, lines);
  }
  return namedRows(lines).map(({ id, name }) => ({ name, value: String(id) }));
}

const OWN_ITEMS: Record<IndentType, FilterOption[]> = {
  creditApply: [creditBillType, quotaType],
  priceApply: [transport, place, policy],
  promotionApply: [],
  RefundList: [],
  indentOrder: [
    transport,
    place,
    shippedChips,
    unmarkedChips({
      key: "identifier",
      label: "是否有余量",
      choose: "one",
      chips: chipsOf({ 是: 0, 否: 1 }),
    }),
    goods,
    unmarkedChips({ key: "prodline", label: "产品线", chips: productLines }),
  ],
};

/** With `firstDay`, the panel opens with the days from then until today. */
export const billFilter = (kind: IndentType, firstDay?: () => string | undefined): FilterDefinition => ({
  items: [billDates(firstDay && [0, 0]), statusChips(kind), customer, ...OWN_ITEMS[kind]],
  empty: "send",
  leavesOnFailure: true,
  onOpen(panel) {
    const day = firstDay?.();
    if (day) panel.init({ ...panel.values(), applyDate: written(day) }, true);
  },
});
