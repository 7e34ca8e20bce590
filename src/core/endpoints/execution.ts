/** The client firm's activity flows: sign-up, execution and patrol of an activity in the shops. */
export const execution = {
  // Activities
  HTTP_VH_ACTIVITY_GETLISTTYPE: "reze-act/app/mer/apply-senior-types", // ours
  HTTP_VH_ACTIVITY_GETTYPE: "reze-act/mer/apply-types",
  HTTP_VH_ACTIVITY_GETLIST: "reze-act/app/mer/apply-bases/find-all", // ours
  HTTP_VH_ACTIVITY_GETDETAIL: "reze-act/app/mer/apply-bases/get-detail", // ours
  HTTP_ACTIVITY_VISIT_PROGRAMME: "reze-act/app/mer/apply-bases/find-by-terminal", // ours
  HTTP_ACTIVITY_GET_GOODS_BY_APPLYDR: "reze-act/app/mer/apply-goods/find-by-apply", // ours
  HTTP_ACTIVITY_PRODUCT_INFO_REF: "reze-zeb-base-ext/product-info/find-refer", // ours

  // Sign-ups of terminals and persons
  HTTP_VH_ACTIVITY_APPLY: "reze-act/app/mer/apply-attendrs/batch-save", // ours
  HTTP_ACTIVITY_GETAPPLY_LIST: "reze-act/app/mer/apply-attendrs/find-all", // ours
  HTTP_ACTIVITY_POTROL_ATTENDERFINDALL: "reze-act/app/mer/apply-attendrs/find-all-for-potrol", // ours
  HTTP_ACTIVITY_POTROL_ATTENDRS_GRTONEBYID: "reze-act/app/mer/apply-attendrs/get-one-by-id", // ours
  HTTP_ACTIVITY_CANCEL_SIGN: "reze-act/app/mer/apply-attendrs/cancel", // ours
  HTTP_ACTIVITY_SIGN_PERSONS: "reze-act/app/mer/attendr-persons/find-by-attendr", // ours
  HTTP_ACTIVITY_SPECIAL_GET_PERSON: "reze-act/app/mer/attendr-persons/batch-save", // ours
  HTTP_ACTIVITY_REFER_PERSON: "reze-act/app/mer/attendr-persons/find-person-refer", // ours

  // Execution bills
  HTTP_ACTIVITY_VISIT_GETFORINSPECT: "reze-act/app/mer/sum-inspect-bases/find-by-date", // ours
  HTTP_ACTIVITY_APPLY_SUMINSPECTBASEFINDALL: "reze-act/app/mer/sum-inspect-bases/find-all", // ours
  // Named after patrols, reads an execution bill.
  HTTP_ACTIVITY_VISIT_SUM_POTROL_DETAIL: "reze-act/app/mer/sum-inspect-bases/get-detail", // ours
  HTTP_ACTIVITY_VISIT_SUMINSPECTBASESADD: "reze-act/app/mer/sum-inspect-bases/create", // ours
  HTTP_ACTIVITY_VISIT_SUMINSPECTBASESUPD: "reze-act/app/mer/sum-inspect-bases/update", // ours
  HTTP_ACTIVITY_VISIT_SUMINSPECTBASES: "reze-act/app/mer/sum-inspect-bases",
  HTTP_ACTIVITY_INSPECT_STORAGE: "reze-act/app/mer/sum-inspect-bases/storage", // ours
  HTTP_ACTIVITY_APPLY_SUMINSPECTBASESCANAL: "reze-act/app/mer/sum-inspect-bases/cancel", // ours
  HTTP_ACTIVITY_GETDISPLAYNUM: "reze-act/app/mer/sum-inspect-bases/get-display-num", // ours

  // Patrol bills
  HTTP_ACTIVITY_SUM_POTROL_BASES_FIND_ALL_NEW: "reze-act/app/mer/sum-potrol-bases/find-by-date", // ours
  HTTP_ACTIVITY_VISIT_SUM_POTROL_FIND_ALL: "reze-act/app/mer/sum-potrol-bases/find-all", // ours
  HTTP_ACTIVITY_XUNCHA_GET_DETAIL: "reze-act/app/mer/sum-potrol-bases/get-detail", // ours
  HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_ADD: "reze-act/app/mer/sum-potrol-bases/create", // ours
  HTTP_ACTIVITY_VISIT_SUM_POTROL_BASES_UPDATE: "reze-act/app/mer/sum-potrol-bases/update", // ours
  HTTP_ACTIVITY_POTROL_STORAGE: "reze-act/app/mer/sum-potrol-bases/storage", // ours
  HTTP_ACTIVITY_POTROL_CANAL: "reze-act/app/mer/sum-potrol-bases/cancel", // ours

  // Cost, sales and summary reports
  HTTP_ACTIVITY_GET_INSPECT_FEES: "reze-act/app/mer/sum-inspect-fees/find-by-inspect", // ours
  HTTP_ACTIVITY_GET_INSPECT_SALES: "reze-act/app/mer/sum-inspect-sales/find-by-inspect", // ours
  HTTP_ACTIVITY_GET_SUMMARY: "reze-act/app/mer/sum-applys/get-by-apply", // ours
  HTTP_ACTIVITY_GET_SUMMARY_LIST: "reze-act/app/mer/sum-applys/find-terminal-rows", // ours
} as const;
