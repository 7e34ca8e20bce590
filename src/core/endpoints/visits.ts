/** Schedules, visits with their cards, daily sign-in and work reports. */
export const visits = {
  // Schedules and visit records
  HTTP_SCHEDULE_GETSUBJECT: "reze-visit/visit/records/app/getSubject",
  HTTP_SCHEDULE_RECORDS: "reze-visit/visit/records",
  HTTP_VISIT_MYSCHEDULELIST: "reze-visit/visit/records/app/scheduleList",
  HTTP_VISIT_DEPTSCHEDULELIST: "reze-visit/visit/records/app/deptScheduleList",
  HTTP_VISIT_DETAIL: "reze-visit/visit/records/app/visitcardList",
  HTTP_VISIT_RECORDSDETAIL: "reze-visit/visit/records/detail",
  HTTP_VISIT_DELETESCHEDULE: "reze-visit/visit/records/delete",
  HTTP_VISIT_SUMMARY: "reze-visit/visit/records/app/summary",
  HTTP_VISIT_PUBLICITYMATERIAL: "reze-visit/visit/publicity-materials",
  HTTP_VISIT_DISTRIBUTION: "reze-visit/visit/distributions",
  HTTP_VISIT_SEARCHEQCUSTDOC: "zeb-base/base/cust-doc-defs?search_EQ_custDoc.code=qvl110",
  HTTP_VISIT_ADDSALEREPORT: "reze-visit/visit/sales-reports/saveReport",
  HTTP_VISIT_UPDSALEREPORT: "reze-visit/visit/sales-reports/updateReport",
  HTTP_VISIT_DELETESALEREPORT: "reze-visit/visit/sales-reports/delete",
  HTTP_VISIT_SALEREPORTLIST: "reze-visit/visit/sales-reports/record-sales-reports",
  HTTP_VISIT_GETSUBJECT: "reze-visit/visit/records/app/getSubject",
  HTTP_VISIT_GETNEARCUST: "reze-visit/visit/records/app/getNearCust",
  HTTP_VISIT_RECORDS: "reze-visit/visit/records",
  HTTP_VISIT_GETDEPTUSERS: "reze-visit/visit/records/app/getDeptUsers",
  HTTP_VISIT_CHANNELTYPESTAT: "reze-visit/visit/records/app/channeltype-statistics",
  HTTP_VISIT_CHANNELTYPESTAT_MARKETAREA: "reze-visit/visit/records/app/marketArea-statistics",
  HTTP_VISIT_FILTERRECORD: "reze-visit/visit/records/app/filter",
  HTTP_VISIT_CUSTOMERREF: "reze-visit/visit/records/app/customerRef",
  HTTP_VISIT_APPRECORDS: "reze-visit/app/records/get-by-persons",
  HTTP_VISIT_MATERIALS: "reze-visit/visit/materials", // ours

  // Terminal visits
  HTTP_VISIT_GETSCHEDULES: "reze-visit/app/records/get-schedules", // ours
  HTTP_VISIT_RECORDSGETROCORDS: "reze-visit/app/records/get-records", // ours
  HTTP_VISIT_GETRECORDDETAIL: "reze-visit/app/records/get-detail", // ours
  HTTP_VISIT_RECORDSUPD: "reze-visit/app/records/update", // ours
  HTTP_VISIT_VISITSUBECTSCHECKUNIQUE: "reze-visit/app/records/check-unique", // ours
  HTTP_VISIT_CANCELRECORD: "reze-visit/app/records/cancel", // ours
  HTTP_VISIT_SIGN: "reze-visit/app/records/signIn",
  HTTP_VISIT_GETTBYTERMINALSTORE: "reze-visit/app/records/get-terminal-context", // ours
  HTTP_VISIT_SUBJECTS: "reze-visit/app/subjects/get-by-terminal", // ours
  HTTP_VISIT_VISITSUBECTSGETCARDS: "reze-visit/app/subjects/get-cards", // ours
  HTTP_VISIT_GETCARDSBYSUBJECTID: "reze-visit/app/subjects/get-cards-by-subject-id", // ours

  // Cards of a terminal visit
  HTTP_VISIT_DISPLAYCHECKSDETAIL: "reze-visit/app/display-checks/get-detail", // ours
  HTTP_VISIT_DISPLAYCHECKSADD: "reze-visit/app/display-checks/create", // ours
  HTTP_VISIT_DISPLAYCHECKSUPD: "reze-visit/app/display-checks/update", // ours
  HTTP_VISIT_MATERIALSCHECKDETAIL: "reze-visit/app/material-checks/get-detail", // ours
  HTTP_VISIT_MATERIALSCHECKADD: "reze-visit/app/material-checks/create", // ours
  HTTP_VISIT_MATERIALSCHECKUPD: "reze-visit/app/material-checks/update", // ours
  HTTP_VISIT_MONTHLYCHECKSDETAIL: "reze-visit/app/monthly-checks/get-detail", // ours
  HTTP_VISIT_MONTHLYCHECKSFINDANDINIT: "reze-visit/app/monthly-checks/find-and-init", // ours
  HTTP_VISIT_MONTHLYCHECKSADD: "reze-visit/app/monthly-checks/create", // ours
  HTTP_VISIT_MONTHLYCHECKSUPD: "reze-visit/app/monthly-checks/update", // ours
  HTTP_VISIT_PURCHASEREPORTSDETAIL: "reze-visit/app/purchase-reports/get-detail", // ours
  HTTP_VISIT_PURCHASEREPORTSFINDANDINIT: "reze-visit/app/purchase-reports/find-and-init", // ours
  HTTP_VISIT_PURCHASEREPORTSADD: "reze-visit/app/purchase-reports/create", // ours
  HTTP_VISIT_PURCHASEREPORTSUPD: "reze-visit/app/purchase-reports/update", // ours
  HTTP_VISIT_SUMMARYGETBYRECORD: "reze-visit/app/visit-summarys/get-by-record", // ours
  HTTP_VISIT_GETBYRECORD: "reze-visit/app/visit-summarys/create", // ours
  HTTP_VISIT_GETBYRECORDUPD: "reze-visit/app/visit-summarys/update", // ours

  // Dealer visits
  HTTP_CUSTOMERVISIT_GETSCHEDULES: "reze-visit/app/distributor-records/get-schedules", // ours
  HTTP_VISIT_CUSTOMERRECORDSGETRECORDS: "/reze-visit/app/distributor-records/get-records",
  HTTP_VISIT_SUB_CUSTOMERRECORDSGETRECORDS: "/reze-visit/app/distributor-records/get-subs-records",
  HTTP_CUSTOMERVISIT_GETRECORDDETAIL: "reze-visit/app/distributor-records/get-detail", // ours
  HTTP_CUSTOMERVISIT_RECORDS: "reze-visit/app/distributor-records/create", // ours
  HTTP_CUSTOMERVISIT_RECORDSUPD: "reze-visit/app/distributor-records/update", // ours
  HTTP_VISIT_CUSTOMERVISITSUBECTSCHECKUNIQUE: "reze-visit/app/distributor-records/check-unique", // ours
  HTTP_CUSTOMERVISIT_CANCELRECORD: "reze-visit/app/distributor-records/cancel", // ours
  HTTP_CUSTOMERVISIT_RECORDSSIGNIN: "reze-visit/app/distributor-records/signIn", // ours
  HTTP_CUSTOMERVISIT_SUBJECTS: "reze-visit/app/distributor-subjects/get-by-distributor", // ours
  HTTP_CUSTOMERVISIT_VISITSUBECTSGETCARDS: "reze-visit/app/distributor-subjects/get-cards", // ours
  HTTP_CUSTOMERVISIT_GETCARDSBYSUBJECTID: "reze-visit/app/distributor-subjects/get-cards-by-subject-id", // ours

  // Cards of a dealer visit
  HTTP_CUSTOMERVISIT_DISPLAYCHECKSDETAIL: "reze-visit/app/distributor-displays/get-detail", // ours
  HTTP_CUSTOMERVISIT_DISPLAYCHECKSADD: "reze-visit/app/distributor-displays/create", // ours
  HTTP_CUSTOMERVISIT_DISPLAYCHECKSUPD: "reze-visit/app/distributor-displays/update", // ours
  HTTP_CUSTOMERVISIT_MATERIALSCHECKDETAIL: "reze-visit/app/distributor-materials/get-detail", // ours
  HTTP_CUSTOMERVISIT_MATERIALSCHECKADD: "reze-visit/app/distributor-materials/create", // ours
  HTTP_CUSTOMERVISIT_MATERIALSCHECKUPD: "reze-visit/app/distributor-materials/update", // ours
  HTTP_CUSTOMERVISIT_MONTHLYCHECKSDETAIL: "reze-visit/app/distributor-stocks/get-detail", // ours
  HTTP_CUSTOMERVISIT_MONTHLYCHECKSFINDANDINIT: "reze-visit/app/distributor-stocks/find-and-init", // ours
  HTTP_CUSTOMERVISIT_MONTHLYCHECKSADD: "reze-visit/app/distributor-stocks/create", // ours
  HTTP_CUSTOMERVISIT_MONTHLYCHECKSUPD: "reze-visit/app/distributor-stocks/update", // ours
  HTTP_CUSTOMERVISIT_PURCHASEREPORTSDETAIL: "reze-visit/app/distributor-purchases/get-detail", // ours
  HTTP_CUSTOMERVISIT_PURCHASEREPORTSFINDANDINIT: "reze-visit/app/distributor-purchases/find-and-init", // ours
  HTTP_CUSTOMERVISIT_PURCHASEREPORTSADD: "reze-visit/app/distributor-purchases/create", // ours
  HTTP_CUSTOMERVISIT_PURCHASEREPORTSUPD: "reze-visit/app/distributor-purchases/update", // ours
  HTTP_CUSTOMERVISIT_SUMMARYGETBYRECORD: "reze-visit/app/distributor-summarys/get-by-record", // ours
  HTTP_CUSTOMERVISIT_GETBYRECORD: "reze-visit/app/distributor-summarys/create", // ours
  HTTP_CUSTOMERVISIT_GETBYRECORDUPD: "reze-visit/app/distributor-summarys/update", // ours

  // Daily sign-in
  HTTP_VISIT_SIGNRECORD: "reze-visit/app/daily-sign-details/get-by-date-str",
  HTTP_VISIT_GETSIGNINLIST: "reze-visit/app/daily-sign-ins/get-signIn-list",
  HTTP_VISIT_MANAGE_PERMISSION: "reze-visit/app/daily-sign-ins/get-button-permission",
  HTTP_VISIT_SAVE_SIGN: "reze-visit/app/daily-sign-details/create",
  HTTP_VISIT_FINDNOAUTH: "reze-act/app/mer/sum-inspect-bases/find-no-auth",

  // Daily work reports
  HTTP_WORK_REPORTLIST: "reze-visit/app/work-dailys/find-all", // ours
  HTTP_WORK_SAVE_DAILYS: "reze-visit/app/work-dailys", // ours
  HTTP_WORK_DELETE_DAILYS: "reze-visit/app/work-dailys/delete", // ours
  HTTP_WORK_ADD_STATISTICS: "reze-visit/app/work-dailys/get-statistics", // ours
  HTTP_WORK_COMMENTS_DETAIL: "reze-visit/app/work-daily-comments/find-by-daily", // ours
  HTTP_WORK_DAILY_COMMENT: "reze-visit/app/work-daily-comments", // ours
  HTTP_WORK_DAILY_DELETE: "reze-visit/app/work-daily-comments/delete", // ours
  HTTP_WORK_SUMDAILY_ROULE: "reze-visit/app/work-daily-sums/get-submit-rule", // ours
  HTTP_WORK_SUMDAILY_AREAUSER: "reze-visit/app/work-daily-sums/get-area-users", // ours
  HTTP_WORK_SUMDAILY_DAILYS: "reze-visit/app/work-daily-sums/get-dailys", // ours
} as const;
