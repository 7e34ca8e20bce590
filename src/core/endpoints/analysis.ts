/** Decision analysis: sales, payback, credit, customers, terminals, activities, behaviour. */
export const analysis = {
  // Sales reports and rankings
  HTTP_SALESTARGETS_SALEFINISHRATE: "reze-sales-target/app/rpt-sale-analy/index-page-analy",
  HTTP_SALESTARGETS_SALEFINISHRATE_MANAGER: "reze-sales-target/app/rpt-sale-analy/sale-analy-for-prod",
  HTTP_SALESTARGETS_MYSELFSALEFINISHRATE: "reze-sales-target/app/rpt-sale-analy/index-page-analy",
  HTTP_SALESTARGETS_STAFFCUSTOMER: "reze-sales-target/app/rpt-sale-analy/staff-customer-analy",
  HTTP_SALESTARGETS_AGORACUSTOMERANALY: "reze-sales-target/app/rpt-sale-analy/agora-customer-analy",
  HTTP_SALESTARGETS_OFFICEAGORA: "reze-sales-target/app/rpt-sale-analy/office-agora-analy",
  HTTP_SALESTARGETS_OFFICESTAFF: "reze-sales-target/app/rpt-sale-analy/office-staff-analy",
  HTTP_SALESTARGETS_MARKETOFFICE: "reze-sales-target/app/rpt-sale-analy/market-office-analy",
  HTTP_SALESTARGETS_STAFFRANGINGS: "reze-sales-target/app/rpt-sale-analy/staff-rangings",
  HTTP_SALESTARGETS_MARKETRANGINGS: "reze-sales-target/app/rpt-sale-analy/market-rangings",
  HTTP_SALESTARGETS_EXTSLPRODUCT: "reze-zeb-base-ext/api/base/prod-group/get-parent",

  // Payback
  HTTP_SALESTARGETS_PAYBACKINDEX: "reze-sales-target/payback-query/app/paybackDetail",
  HTTP_SALESTARGETS_PAYBACKCROSS: "reze-sales-target/payback-query/app/payBackQueryCross",
  HTTP_SALESTARGETS_PAYBACKCROSSSTAFF: "reze-sales-target/payback-query/app/payBackQueryCrossStaff",

  // Credit and customers
  HTTP_BASE_ANALYCREDITCUST: "zeb-base/base/customer-credit/app/creditQueryCrossCust",
  HTTP_BASE_ANALYCREDITCROSS: "zeb-base/base/customer-credit/app/creditQueryCross",
  HTTP_BASE_ANALYCREDITQUERY: "zeb-base/base/customer-credit/app/creditQuery",
  HTTP_CUSTOMER_ANALYSTAT_DETAIL: "zeb-base/base/customer-data/app/customerDatasDetail",
  HTTP_CUSTOMER_CUSTOMERDATASDETAILJUMP: "zeb-base/base/customer-data/app/customerDatasDetailJump",
  HTTP_CUSTOMER_CUSTDATASDETAILNUMJUMP: "zeb-base/base/customer-data/app/custDatasDetailNumJump",

  // Management range and warning board
  HTTP_ANALYSIS_MYMANAGERANGE: "reze-analysis/app/manage-ranges/get-mine", // ours
  HTTP_ANALYSIS_MARKETAREAGROUP: "reze-analysis/app/market-areas/get-group", // ours
  HTTP_WORK_REDYELLOWLIGHT: "reze-analysis/app/warnings/red-yellow-light", // ours

  // Terminals: expansion, activity, bottle caps, purchase and sale
  HTTP_ANALYSIS_TERMINALEXPAND_SUMMARY: "reze-analysis/app/terminal-expand/summary", // ours
  HTTP_ANALYSIS_TERMINALEXPAND_DAYTREND: "reze-analysis/app/terminal-expand/day-trend", // ours
  HTTP_ANALYSIS_TERMINALEXPAND_SUBSUMMARY: "reze-analysis/app/terminal-expand/sub-summary", // ours
  HTTP_ANALYSIS_TERMINALEXPAND_DETAIL: "reze-analysis/app/terminal-expand/detail", // ours
  HTTP_ANALYSIS_TERMINALACTIVE_SUBSUMMARY: "reze-analysis/app/terminal-active/sub-summary", // ours
  HTTP_ANALYSIS_TERMINALACTIVE_DETAIL: "reze-analysis/app/terminal-active/detail", // ours
  HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETTOTALNUM: "reze-analysis/app/terminal-active/bottle-total-num", // ours
  HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETONELEVELNUM: "reze-analysis/app/terminal-active/bottle-one-level-num", // ours
  HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETCHILDLEVELNUM:
    "reze-analysis/app/terminal-active/bottle-child-level-num", // ours
  HTTP_ANALYSIS_TERMINALSALE_DETAIL: "reze-analysis/app/terminal-sale/detail", // ours
  HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPNUM: "reze-analysis/app/terminal-sale/bottle-cap-num", // ours
  HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPLEVEL: "reze-analysis/app/terminal-sale/bottle-cap-sub-summary", // ours
  HTTP_ANALYSIS_TERMINALSALE_BOTTLECAPDETAIL: "reze-analysis/app/terminal-sale/bottle-cap-detail", // ours
  HTTP_ANALYSIS_TERMINALSALE_ACTIVITYINSPECT: "reze-analysis/app/terminal-sale/activity-inspect", // ours
  HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE: "reze-analysis/app/purchase-sale/total-num", // ours
  HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETONELEVELNUM: "reze-analysis/app/purchase-sale/one-level-num", // ours
  HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE_GETCHILDLEVELNUM: "reze-analysis/app/purchase-sale/child-level-num", // ours

  // Trends of the compact analysis tab
  HTTP_ANALYSIS_RETAILER_TREND: "reze-analysis/app/trends/new-retailers", // ours
  HTTP_ANALYSIS_VISIT_TREND: "reze-analysis/app/trends/visits", // ours

  // Activities
  HTTP_ACT_INDEXSTAT: "reze-act/mer/apply-bases/app/index-statistics", // ours
  HTTP_ACT_CHILDSTAT: "reze-act/mer/apply-bases/app/child-statistics", // ours
  HTTP_ANALYSIS_TERMINALACT_SUBSUMMARY: "reze-analysis/app/terminal-act/sub-summary", // ours
  HTTP_ANALYSIS_TERMINALACT_DETAIL: "reze-analysis/app/terminal-act/detail", // ours
  HTTP_ANALYSIS_TERMINALACT_ACTGETTOTALNUM: "reze-analysis/app/terminal-act/total-num", // ours
  HTTP_ANALYSIS_TERMINALACT_ACTGETONELEVELNUM: "reze-analysis/app/terminal-act/one-level-num", // ours
  HTTP_ANALYSIS_TERMINALACT_ACTGETCHILDLEVELNUM: "reze-analysis/app/terminal-act/child-level-num", // ours
  HTTP_ANALYSIS_MARKETACT_SUBSUMMARY: "reze-analysis/app/market-act/sub-summary", // ours
  HTTP_ANALYSIS_MARKETACT_DETAIL: "reze-analysis/app/market-act/detail", // ours

  // Behaviour of the field force
  HTTP_ANALYSIS_VISITBEHAVIOR_SUBSUMMARY: "reze-analysis/app/visit-behavior/sub-summary", // ours
  HTTP_ANALYSIS_VISITBEHAVIOR_DETAIL: "reze-analysis/app/visit-behavior/detail", // ours
  HTTP_ANALYSIS_INSPECTBEHAVIOR_SUBSUMMARY: "reze-analysis/app/inspect-behavior/sub-summary", // ours
  HTTP_ANALYSIS_INSPECTBEHAVIOR_DETAIL: "reze-analysis/app/inspect-behavior/detail", // ours
  HTTP_ANALYSIS_AVERAGEVISIT_SUBSUMMARY: "reze-analysis/app/average-visit/sub-summary", // ours
} as const;
