/** Marketing activities: application, participants, execution, summary, reimbursement. */
export const activities = {
  // Activity applications
  HTTP_ACT_ACTTYPE: "reze-act/mer/apply-types/app/list", // ours
  HTTP_ACT_GETAPPLYCOMPONENT: "reze-act/mer/apply-types/get-components", // ours
  HTTP_ACT_GETAPPLY: "reze-act/mer/apply-bases/app/list", // ours
  HTTP_ACT_GETAPPLYDETAIL: "reze-act/mer/apply-bases/get-detail", // ours
  HTTP_ACT_APPLY: "reze-act/mer/apply-bases",
  HTTP_ACT_DELETEAPPLY: "reze-act/mer/apply-bases/delete", // ours
  HTTP_ACT_COMMITTED: "reze-act/mer/apply-bases/close", // ours
  HTTP_ACT_CUSTOMER_FINDAREAID: "zeb-base/base/customers/app/get-brands-and-lines", // ours
  HTTP_ACT_GETAPPLYATTACH: "reze-act/mer/apply-attachs/find-by-apply", // ours
  HTTP_ACT_ADDAPPLYATTACH: "reze-act/mer/apply-attachs/batch-save", // ours
  HTTP_ACT_DELETEAPPLYATTACH: "reze-act/mer/apply-attachs/delete", // ours
  HTTP_ACT_FEE: "reze-act/mer/apply-fees/find-by-apply", // ours
  HTTP_ACT_FEESAVE: "reze-act/mer/apply-fees/batch-save", // ours
  HTTP_ACT_PROM_INIT: "reze-act/mer/apply-prom-items/find-and-init", // ours

  // Activity policies
  HTTP_ACT_GETPOLICYBASE: "reze-act/mer/policy-bases", // ours
  HTTP_ACT_POLICYDETAIL: "reze-act/mer/policy-bases/get-detail", // ours
  HTTP_ACT_GETPOLICY: "reze-act/mer/policy-bases/get-by-date", // ours
  HTTP_ACT_GETFRRPERPERSON: "reze-act/mer/policy-bases/get-fee-per-person", // ours
  HTTP_ACT_TEAMS: "reze-act/mer/policy-teams", // ours

  // Participants
  HTTP_ACT_GETPARTICIPANT: "reze-act/mer/apply-participants", // ours
  HTTP_ACT_ADDPARTICIPANT: "reze-act/mer/apply-participants/batch-save", // ours
  HTTP_ACT_DELETEPARTICIPANT: "reze-act/mer/apply-participants/delete", // ours
  HTTP_ACT_GETAPPLYBATCHSIGN: "reze-act/mer/apply-participants/batch-sign", // ours
  HTTP_ACT_FINDPERSON: "reze-act/mer/apply-participants/find-person", // ours
  HTTP_ACT_UPDATECUSTOMERDETAIL: "reze-act/mer/sum-order-products/update-customer-order-details", // ours
  HTTP_ACT_SUM_PRODUCTDETAIL: "reze-act/mer/sum-order-products/get-order-details", // ours
  HTTP_ACT_SUM_PRODUCTEDIT: "reze-act/mer/sum-order-products/update", // ours

  // Promotion teams: of an application, then of a summary
  HTTP_ACT_TEAMFINDBYAPPLY: "reze-act/mer/apply-teams/find-by-apply", // ours
  HTTP_ACT_TEAMEDIT: "reze-act/mer/apply-teams", // ours
  HTTP_ACT_TEAMEDITDELETE: "reze-act/mer/apply-teams/delete", // ours
  HTTP_ACT_SUMTEAMLIST: "reze-act/mer/sum-teams/find-by-sum-apply", // ours
  HTTP_ACT_GETAPPDETAIL: "reze-act/mer/sum-teams/get-detail", // ours
  HTTP_ACT_SUMTEAMADD: "reze-act/mer/sum-teams", // ours
  HTTP_ACT_SUMTEAMLISTDELETE: "reze-act/mer/sum-teams/delete", // ours

  // Sponsored products
  HTTP_ACT_PRODUCTSPONSORSHIP: "reze-act/mer/apply-sponsorships/find-by-apply", // ours
  HTTP_ACT_SAVESPONSORSHIP: "reze-act/mer/apply-sponsorships/batch-save", // ours
  HTTP_ACT_INVESTPRODUCT: "reze-act/mer/sum-sponsorships/find-by-sum-apply", // ours
  HTTP_ACT_TRACKFROMKQ: "reze-act/mer/sum-sponsorships/track-sales", // ours

  // Activity summaries
  HTTP_ACT_GETSUMAPPLYID: "reze-act/mer/sum-applys/get-id-by-apply", // ours
  HTTP_ACT_GETRELEVANTINFO: "reze-act/mer/sum-applys/get-relevant-info", // ours
  HTTP_ACT_SUMDEIETE: "reze-act/mer/sum-applys/delete", // ours
  HTTP_ACT_SUMMARY_GETATTACH: "reze-act/mer/sum-attachs/find-by-sum-apply", // ours
  HTTP_ACT_SUMMARY_ADDATTACH: "reze-act/mer/sum-attachs/batch-save", // ours
  HTTP_ACT_SUMMARY_DELATTACH: "reze-act/mer/sum-attachs/delete", // ours
  HTTP_ACT_SUMFEELIST: "reze-act/mer/sum-fees/find-by-sum-apply", // ours
  HTTP_ACT_SUMFEEUPDATE: "reze-act/mer/sum-fees/batch-save", // ours
  HTTP_ACT_SUM_PHOTO: "reze-act/mer/sum-photos/find-by-apply", // ours
  HTTP_ACT_SUM_PHOTOSAVE: "reze-act/mer/sum-photos/batch-save", // ours
  HTTP_ACT_SUM_CONFERENCES: "reze-act/mer/sum-conferences/find-by-apply", // ours
  HTTP_ACT_CONFERENCESAVE: "reze-act/mer/sum-conferences/batch-save", // ours
  HTTP_ACT_SUM_ACCOMMODATIONS: "reze-act/mer/sum-accommodations/find-by-apply", // ours
  HTTP_ACT_ACCOMMODATIONSAVE: "reze-act/mer/sum-accommodations/batch-save", // ours
  HTTP_ACT_SUM_CATERINGS: "reze-act/mer/sum-caterings/find-by-apply", // ours
  HTTP_ACT_CATERINGSAVE: "reze-act/mer/sum-caterings/batch-save", // ours

  // Customer fee reimbursements
  HTTP_ACT_CUSTMERREFEELIST: "reze-act/mer/customer-reims/prepare", // ours
  HTTP_ACT_CUSTMERREIMS: "reze-act/mer/customer-reims", // ours
  HTTP_ACT_CUSTMERREIMSLIST: "reze-act/mer/customer-reims/find-all", // ours
  HTTP_ACT_CUSTMERREIMSDETAIL: "reze-act/mer/customer-reims/get-detail", // ours
  HTTP_ACT_CUSTMERREIMSSUBMIT: "reze-act/mer/customer-reims/submit", // ours
} as const;
