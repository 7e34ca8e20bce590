/** The three records that the server's templates lay out, with their tables, and the services of the two bills. */
import type { FormTables } from "#blocks/form/merge";
import type { EndpointKey } from "#core/router";

export interface FormKind {
  busiObject: string;
  tables: FormTables;
}

export interface BillKind extends FormKind {
  services: Record<"load" | "create" | "saveTemporarily" | "save" | "cancel", EndpointKey>;
}

export const SIGN_UP: FormKind = {
  busiObject: "applyattendr",
  tables: {
    applyShipment: { list: "applyShipments", keys: "productCategoryId" },
    applyTerminalSignPerson: { list: "applyTerminalSignPersons", keys: "personId" },
  },
};

export const EXECUTION: BillKind = {
  busiObject: "merSumInspect",
  tables: {
    merSumInspectDisplay: { list: "sumInspectDisplays" },
    merSumInspectFee: { list: "sumInspectFees" },
    merSumInspectPrice: { list: "sumInspectPrices", keys: "productCategoryId" },
    merSumInspectSale: { list: "sumInspectSales", keys: "productInfoId" },
    merSumInspectPerson: { list: "sumInspectPersons", keys: "person" },
  },
  services: {
    load: "HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL",
    create: "HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD",
    saveTemporarily: "HTTP_ACTIVITY_INSPECT_STORAGE",
    save: "HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD",
    cancel: "HTTP_ACTIVITY_APPLY_SUMINSPECTBASESCANAL",
  },
};

export const PATROL: BillKind = {
  busiObject: "merSumPotrol",
  tables: {
    merSumPotrolCompGoods: { list: "sumPotrolCompGoods", keys: "productCompGoodsId" },
    merSumPotrolDisplay: { list: "sumPotrolDisplays", keys: "displayTypeId,productCategoryId" },
    merSumPotrolSale: { list: "sumPotrolSales", keys: "productInfoId" },
    merSumPotrolPrice: { list: "sumPotrolPrices", keys: "productInfoId" },
    merSumPotrolGoods: { list: "sumPotrolGoods", keys: "productGoodsId" },
    merSumPotrolFee: { list: "sumPotrolFees", keys: "productInfoId" },
  },
  services: {
    load: "HTTP_ACTIVITY_XUNCHA_GET_DETAIL",
    create: "HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD",
    saveTemporarily: "HTTP_ACTIVITY_POTROL_STORAGE",
    save: "HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_UPDATE",
    cancel: "HTTP_ACTIVITY_POTROL_CANAL",
  },
};

export const DAILY_PATROL = "uk_inspect_type_daily";
