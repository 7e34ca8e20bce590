/**
 * The cards that a visit is noted on: one row for each step and side. Visit pages find the card's pages here, and the
 * one editor and the one read view all that tells their ten cards apart.
 */

import type { VisitCardRecord } from "#areas/visits/cardRecord";
import type { Side, VisitDetail } from "#areas/visits/visit";
import {
  zeroCapTemplateId,
  zeroMaterialTemplateId,
  zeroPurchaseTemplateId,
} from "#blocks/form/relaxedChecks";
import type { FormSettings } from "#blocks/form/templateForm";
import type { EndpointKey } from "#core/router";
import type { PagePath } from "#screen/links";

export type CardCode = "DISPLAY_CHECK" | "MATERIALS_CHECK" | "MONTHLY_CHECK" | "PURCHASE_REPORT" | "SUMMARY";

/** For steps that come without a title. */
export const CARD_TITLES: Record<CardCode, string> = {
  DISPLAY_CHECK: "陈列检查",
  MATERIALS_CHECK: "物料与氛围",
  MONTHLY_CHECK: "月度盘点",
  PURCHASE_REPORT: "进货上报",
  SUMMARY: "拜访总结",
};

/** Where the detail of a visit holds the record of a card. */
export const CARD_RECORDS: Record<CardCode, Exclude<keyof VisitDetail, "record" | "cards">> = {
  DISPLAY_CHECK: "display",
  MATERIALS_CHECK: "materialCheck",
  MONTHLY_CHECK: "monthlyCheck",
  PURCHASE_REPORT: "purchaseReport",
  SUMMARY: "summary",
};

export interface CardSettings {
  editor: PagePath;
  reader: PagePath;
  busiObject: string;
  tables: NonNullable<FormSettings["tables"]>;
  read: EndpointKey;
  create: EndpointKey;
  update: EndpointKey;
  /** Answers the record to edit, prepared for this host where there is none yet; `read` does for the other cards. */
  prepare?: readonly [service: EndpointKey, host: "terminalId" | "distributorId"];
  /** Tells a stored record from a new one; by its id unless given. `ids` is what the visit's list of cards says. */
  isStored?: (card: VisitCardRecord, ids: string) => boolean;
  /** The fields of the day noted and of the one before; the second may not be the later one. */
  days?: readonly [noted: string, earlier: string];
  /** What the read view says when it can't be loaded; the service's own words unless given. */
  readFailure?: string;
  /** Tells how to save when there is nothing to note, for the template with this id. */
  hint?: { templateId: string; text: string };
}

const MONTHLY_DAYS = ["checktDate", "lastCheckDate"] as const;
const PURCHASE_DAYS = ["reportDate", "lastReportDate"] as const;

const terminal: Record<CardCode, CardSettings> = {
  DISPLAY_CHECK: {
    editor: "pages/scheduleVisitAddItemsDisplay",
    reader: "pages/varnholt/scheduleVisitItemsDisplayDetail",
    busiObject: "visitDisplayCheck",
    tables: {
      visitPayDisplay: { list: "payDisplays", keys: "itemId" },
      visitItemDisplay: { list: "displays", keys: "categoryId" },
    },
    read: "HTTP_VISIT_DISPLAYCHECKSDETAIL",
    readFailure: "加载失败，请返回上一个页面重试",
    create: "HTTP_VISIT_DISPLAYCHECKSADD",
    update: "HTTP_VISIT_DISPLAYCHECKSUPD",
    hint: { templateId: zeroCapTemplateId, text: "若是没有瓶盖数，请将每项瓶盖数量填 0 保存！" },
  },
  MATERIALS_CHECK: {
    editor: "pages/scheduleVisitAddMaterialAtmosphere",
    reader: "pages/varnholt/scheduleVisitMaterialAtmosphereDetail",
    busiObject: "visitMaterial",
    tables: { visitMaterialDetail: { list: "details", keys: "goodsId" } },
    read: "HTTP_VISIT_MATERIALSCHECKDETAIL",
    create: "HTTP_VISIT_MATERIALSCHECKADD",
    update: "HTTP_VISIT_MATERIALSCHECKUPD",
    hint: { templateId: zeroMaterialTemplateId, text: "若是没有物料，请将“物料数量”填 0 保存！" },
  },
  MONTHLY_CHECK: {
    editor: "pages/scheduleVisitAddMonthlyInventory",
    reader: "pages/varnholt/scheduleVisitAddMonthlyDetail",
    busiObject: "visitMonthlyCheck",
    tables: { visitCheckDetail: { list: "details", keys: "goodsId" } },
    read: "HTTP_VISIT_MONTHLYCHECKSDETAIL",
    prepare: ["HTTP_VISIT_MONTHLYCHECKSFINDANDINIT", "terminalId"],
    create: "HTTP_VISIT_MONTHLYCHECKSADD",
    update: "HTTP_VISIT_MONTHLYCHECKSUPD",
    days: MONTHLY_DAYS,
  },
  PURCHASE_REPORT: {
    editor: "pages/scheduleVisitAddStockReport",
    reader: "pages/varnholt/scheduleVisitStockReportDetail",
    busiObject: "visitPurchaseReport",
    tables: { visitReportDetail: { list: "details", keys: "goodsId" } },
    read: "HTTP_VISIT_PURCHASEREPORTSDETAIL",
    prepare: ["HTTP_VISIT_PURCHASEREPORTSFINDANDINIT", "terminalId"],
    create: "HTTP_VISIT_PURCHASEREPORTSADD",
    update: "HTTP_VISIT_PURCHASEREPORTSUPD",
    days: PURCHASE_DAYS,
    hint: { templateId: zeroPurchaseTemplateId, text: "若是没有进货上报，请将进货瓶数量填 0 保存！" },
  },
  SUMMARY: {
    editor: "pages/scheduleVisitAddSummary",
    reader: "pages/varnholt/scheduleVisitSummaryDetail",
    busiObject: "visitSummary",
    tables: {},
    read: "HTTP_VISIT_SUMMARYGETBYRECORD",
    create: "HTTP_VISIT_GETBYRECORD",
    update: "HTTP_VISIT_GETBYRECORDUPD",
    isStored: (_card, ids) => Boolean(ids),
  },
};

/** The tables of dealers' cards have no `keys`, so an empty row is sent, too. */
const dealer: Record<CardCode, CardSettings> = {
  DISPLAY_CHECK: {
    editor: "pages/scheduleCustomerVisitAddItemsDisplay",
    reader: "pages/varnholt/scheduleCustomerVisitItemsDisplayDetail",
    busiObject: "DistributorDisplay",
    tables: {
      DistributorPayDisplay: { list: "payDisplays" },
      DistributorItemDisplay: { list: "itemDisplays" },
    },
    read: "HTTP_CUSTOMERVISIT_DISPLAYCHECKSDETAIL",
    create: "HTTP_CUSTOMERVISIT_DISPLAYCHECKSADD",
    update: "HTTP_CUSTOMERVISIT_DISPLAYCHECKSUPD",
  },
  MATERIALS_CHECK: {
    editor: "pages/scheduleCustomerVisitAddMaterialAtmosphere",
    reader: "pages/varnholt/scheduleCustomerVisitMaterialAtmosphereDetail",
    busiObject: "DistributorMaterial",
    tables: { DistributorMaterialDetail: { list: "details" } },
    read: "HTTP_CUSTOMERVISIT_MATERIALSCHECKDETAIL",
    create: "HTTP_CUSTOMERVISIT_MATERIALSCHECKADD",
    update: "HTTP_CUSTOMERVISIT_MATERIALSCHECKUPD",
  },
  MONTHLY_CHECK: {
    editor: "pages/scheduleCustomerVisitAddMonthlyInventory",
    reader: "pages/varnholt/scheduleCustomerVisitAddMonthlyDetail",
    busiObject: "DistributorStock",
    tables: { DistributorStockDetail: { list: "details" } },
    read: "HTTP_CUSTOMERVISIT_MONTHLYCHECKSDETAIL",
    prepare: ["HTTP_CUSTOMERVISIT_MONTHLYCHECKSFINDANDINIT", "distributorId"],
    create: "HTTP_CUSTOMERVISIT_MONTHLYCHECKSADD",
    update: "HTTP_CUSTOMERVISIT_MONTHLYCHECKSUPD",
    days: MONTHLY_DAYS,
  },
  PURCHASE_REPORT: {
    editor: "pages/scheduleCustomerVisitAddStockReport",
    reader: "pages/varnholt/scheduleCustomerVisitStockReportDetail",
    busiObject: "DistributorPurchase",
    tables: { DistributorPurchaseDetail: { list: "details" } },
    read: "HTTP_CUSTOMERVISIT_PURCHASEREPORTSDETAIL",
    prepare: ["HTTP_CUSTOMERVISIT_PURCHASEREPORTSFINDANDINIT", "distributorId"],
    create: "HTTP_CUSTOMERVISIT_PURCHASEREPORTSADD",
    update: "HTTP_CUSTOMERVISIT_PURCHASEREPORTSUPD",
    days: PURCHASE_DAYS,
  },
  SUMMARY: {
    editor: "pages/scheduleCustomerVisitAddSummary",
    reader: "pages/varnholt/scheduleCustomerVisitSummaryDetail",
    busiObject: "DistributorSummary",
    tables: {},
    read: "HTTP_CUSTOMERVISIT_SUMMARYGETBYRECORD",
    create: "HTTP_CUSTOMERVISIT_GETBYRECORD",
    update: "HTTP_CUSTOMERVISIT_GETBYRECORDUPD",
    isStored: ({ id, persistStatus }) => Boolean(id) && persistStatus !== "new",
  },
};

export const visitCards: Record<Side, Record<CardCode, CardSettings>> = { terminal, dealer };
