/** How sales and payback adjustment bills differ. */
import type { AdjustmentKind } from "#areas/targets/adjustment/bill";
import { paybackTargetApproval, salesTargetApproval } from "#areas/targets/approval";
import { PAYBACK_UNIT, SALES_UNIT } from "#areas/targets/figures";

export const saleApply: AdjustmentKind = {
  name: "销量目标",
  unit: SALES_UNIT,
  prefix: "sale",
  oldTotal: "saleYearRangeValue",
  newTotal: "updateYearRangeValue",
  needsBothValues: true,
  approval: salesTargetApproval,
  services: {
    list: "HTTP_SALESTARGETS_SALEAPPLYLIST",
    search: "HTTP_SALESTARGETS_STAFFAPPLYSEARCH",
    detail: "HTTP_SALESTARGETS_SALEAPPLYDETAIL",
    create: "HTTP_SALESTARGETS_SALEAPPLYSUBMIT",
    update: "HTTP_SALESTARGETS_SALEAPPLYUPDATE",
    delete: "HTTP_SALESTARGETS_SALEAPPLYDELETE",
    targets: "HTTP_SALESTARGETS_TARGETREFER",
  },
  deleteKey: "id",
  pages: ["pages/targadjustment", "pages/targadjustmentdetail"],
};

export const returnmoyApply: AdjustmentKind = {
  name: "回款目标",
  unit: PAYBACK_UNIT,
  prefix: "returnmoy",
  // These two have a small "r" in "range".
  oldTotal: "returnmoyYearrangeValue",
  newTotal: "updateYearrangeValue",
  needsBothValues: false,
  approval: paybackTargetApproval,
  services: {
    list: "reze-sales-target/app/returnmoy-apply/staff-apply-content",
    search: "reze-sales-target/app/returnmoy-apply/staff-apply-search",
    detail: "reze-sales-target/app/returnmoy-apply/get-detail",
    create: "reze-sales-target/app/returnmoy-apply/submit",
    update: "reze-sales-target/app/returnmoy-apply/app-update",
    delete: "reze-sales-target/app/returnmoy-apply/delete",
    targets: "reze-sales-target/app/returnmoy-man-apply/staff-apply-sale-content",
  },
  deleteKey: "Id",
  pages: ["pages/returnTargetAdjustment", "pages/ReturnTargadjustmentdetail"],
};
