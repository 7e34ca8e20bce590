/** Sales and payback targets: entry, publishing, adjustment bills. */
export const targets = {
  // Sales targets
  HTTP_SALESTARGETS_GETISPUBLISHBYCUSTOMERID:
    "reze-sales-target//app/market-apply/get-ispublish-by-customerId",
  HTTP_SALESTARGETS_GETISPUBLISH: "reze-sales-target/app/market-apply/get-ispublish",
  HTTP_SALESTARGETS_GETISPUBLISHBYMARKETID: "reze-sales-target/app/market-apply/get-ispublish-by-marketId",
  HTTP_SALESTARGETS_REPORTED: "reze-sales-target/app/sale-man-apply/staff-sale-market-target-apply",
  HTTP_SALESTARGETS_DETAILESLISTMARRK:
    "reze-sales-target/app/sale-man-apply/query-customer-sale-target-marrk",
  HTTP_SALESTARGETS_DETAILESLIST: "reze-sales-target/app/sale-man-apply/query-customer-sale-target",
  HTTP_SALESTARGETS_DETAILESSAVE: "reze-sales-target/app/sale-man-apply/sale-market-target-save",
  HTTP_SALESTARGETS_CHARGELIST: "reze-sales-target/app/sale-man-apply/charge-list",
  HTTP_SALESTARGETS_SALETARGETCREATE: "reze-sales-target/app/blank-market-apply/sale-target-create",
  HTTP_SALESTARGETS_SALETARGETUPDATE: "reze-sales-target/app/blank-market-apply/sale-target-update",
  HTTP_SALESTARGETS_CHARGEMARKETAREAQUERY:
    "reze-zeb-base-ext/app/base/ext/person-rel-market-areas/charge-market-area-query",
  HTTP_SALESTARGETS_CHARGEMARKETQUERY: "reze-sales-target/app/blank-market-apply/sale-target-query",
  HTTP_SALESTARGETS_SUMSALETARGETMARKETIDCUSTOMERGROUP:
    "reze-sales-target/app/market-apply/sum-sale-target-marketId-customer-group",
  HTTP_SALESTARGETS_PRODUCTGROUPRELEASED:
    "reze-sales-target/app/market-apply/sum-sale-target-product-group-released",
  HTTP_SALESTARGETS_REGIONALMARKET: "reze-sales-target/app/market-apply/sum-sale-target-salemarket-group",
  HTTP_SALESTARGETS_PRODUCTGROUP: "reze-sales-target/app/market-apply/sum-sale-target-product-group",
  HTTP_SALESTARGETS_MARKETPUBLISH: "reze-sales-target/app/market-area-manage-apply/market-publish",
  HTTP_SALESTARGETS_MARKETWITHDRAW: "reze-sales-target/app/market-area-manage-apply/market-withdraw",
  HTTP_SALESTARGETS_YEAR: "reze-sales-target/sl/sale-target-ranges/list-by-organization",
  HTTP_SALESTARGETS_GETALLMONTHS: "reze-sales-target/sl/sale-target-ranges/get-all-months",
  HTTP_SALESTARGETS_SUMSALETARGETSALESMAN: "reze-sales-target/app/market-apply/get-sum-staff",
  HTTP_SALESTARGETS_SUMSALETARGETSALESMANPRODUCT:
    "reze-sales-target/app/market-apply/get-staffContents-by-personId",
  HTTP_SALESTARGETS_SUMSALETARGETSALESMANCUSTORMER:
    "reze-sales-target/app/sale-man-apply/get-customerContents-by-personId",
  HTTP_SALESTARGETS_GETSUMPRODUCTGROPSTAFF: "reze-sales-target/app/market-apply/get-sum-productGrop-staff",

  // Target adjustment bills
  HTTP_SALESTARGETS_SALEAPPLYLIST: "reze-sales-target/app/sale-apply/staff-apply-content",
  HTTP_SALESTARGETS_STAFFAPPLYSEARCH: "reze-sales-target/app/sale-apply/staff-apply-search",
  HTTP_SALESTARGETS_TARGETREFER: "reze-sales-target/app/sale-man-apply/staff-apply-sale-content",
  HTTP_SALESTARGETS_BRANDS: "reze-sales-target/app/sale-apply/list-brand",
  HTTP_SALESTARGETS_CUSTOMERS: "reze-sales-target/app/sale-man-apply/find-customer-by-staffUser",
  HTTP_SALESTARGETS_SALEAPPLYSUBMIT: "reze-sales-target/app/sale-apply/submit",
  HTTP_SALESTARGETS_SALEAPPLYUPDATE: "reze-sales-target/app/sale-apply/app-update",
  HTTP_SALESTARGETS_SALEAPPLYDETAIL: "reze-sales-target/app/sale-apply/get-detail",
  HTTP_SALESTARGETS_SALEAPPLYDELETE: "reze-sales-target/app/sale-apply/delete",

  // Payback targets
  HTTP_SALESTARGETS_RETURNCHARGELIST: "reze-sales-target/app/returnmoy-man-apply/charge-list",
  HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGET:
    "reze-sales-target/app/returnmoy-man-apply/query-customer-sale-target",
  HTTP_SALESTARGETS_RETURNQUERYCUSTOMERSALETARGETMARK:
    "reze-sales-target/app/returnmoy-man-apply/query-customer-sale-target-marrk",
  HTTP_SALESTARGETS_RETURNSALEMARKETTARGESAVE:
    "reze-sales-target/app/returnmoy-man-apply/sale-market-target-save",
  HTTP_SALESTARGETS_RETURNSALETARGETQUERY: "reze-sales-target/app/rm/blank-market-apply/sale-target-query",
  HTTP_SALESTARGETS_RETURNSALTARGETQUERY: "reze-sales-target/app/rm/blank-market-apply/sale-target-create",
  HTTP_SALESTARGETS_RETURNSALETARGETUPDATE: "reze-sales-target/app/rm/blank-market-apply/sale-target-update",
  HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUP:
    "reze-sales-target/app/rmmarket-apply/sum-sale-target-product-group",
  HTTP_SALESTARGETS_RETURNSUMSALETARGETSALEMARKETGROUP:
    "reze-sales-target/app/rmmarket-apply/sum-sale-target-salemarket-group",
  HTTP_SALESTARGETS_RETURNSUMSALETARGETCUSTOMERGROUP:
    "reze-sales-target/app/rmmarket-apply/sum-sale-target-customer-group",
  HTTP_SALESTARGETS_RETURNGETISPUBLISH: "reze-sales-target/app/rmmarket-apply/get-ispublish",
  HTTP_SALESTARGETS_RETURNGETISPUBLISHBYCUSTOMERID:
    "reze-sales-target//app/rmmarket-apply/get-ispublish-by-customerId",
  HTTP_SALESTARGETS_RETURNGETISPUBLISHBYMARKETID:
    "reze-sales-target/app/rmmarket-apply/get-ispublish-by-marketId",
  HTTP_SALESTARGETS_RETURNMARKETPUBLISH: "reze-sales-target/app/rmmarket-area-manage-apply/market-publish",
  HTTP_SALESTARGETS_RETURNMARKETWITHDRAW: "reze-sales-target/app/rmmarket-area-manage-apply/market-withdraw",
  HTTP_SALESTARGETS_RETURNSUMSALETARGETPRODUCTGROUPRELEASED:
    "reze-sales-target/app/rmmarket-apply/sum-sale-target-product-group-released",
  HTTP_SALESTARGETS_SUMSALETARGETCUSTOMERMARKETIDGROUP:
    "reze-sales-target/app/rmmarket-apply/sum-sale-target-customer-marketId-group",
  HTTP_SALESTARGETS_RETURNGETSUMPRODUCTGROPSTAFF:
    "reze-sales-target/app/rmmarket-apply/get-sum-productGrop-staff",
  HTTP_SALESTARGETS_RETURNGETSUMSTAFF: "reze-sales-target/app/rmmarket-apply/get-sum-staff",
  HTTP_SALESTARGETS_RETURNGETSTAFFCONTENTS:
    "reze-sales-target/app/rmmarket-apply/get-staffContents-by-personId",
  HTTP_SALESTARGETS_RETURNGETCUSTOMERCONTETN:
    "reze-sales-target/app/returnmoy-man-apply/get-customerContents-by-personId",
} as const;
