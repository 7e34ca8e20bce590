/** Points of sale, their agreements and the routes that join them. */
export const terminals = {
  // Terminals
  HTTP_POS_GETLIST: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-all",
  HTTP_POS_GETLIST_FINDALLFORDATE: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-all-for-date", // ours
  HTTP_POS_AROUND: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-around", // ours
  HTTP_POS_AROUND_ALL: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-around-all", // ours
  HTTP_POS_GETDETAIL: "reze-zeb-base-ext/app/base/ext/terminal-stores/get-detail", // ours
  HTTP_POS_SAVE: "reze-zeb-base-ext/app/base/ext/terminal-stores/create", // ours
  HTTP_POS_EDIT: "reze-zeb-base-ext/app/base/ext/terminal-stores/update",
  HTTP_POS_DELETE: "reze-zeb-base-ext/app/base/ext/terminal-stores/delete", // ours
  HTTP_POS_ENABLE: "reze-zeb-base-ext/app/base/ext/terminal-stores/enable", // ours
  HTTP_POS_ADD_DUPLICATE_CHECKING: "reze-zeb-base-ext/app/base/ext/terminal-stores/check-duplicate", // ours
  HTTP_POS_ADD_TRUST_DUPLICATE_CHECKING: "reze-zeb-base-ext/app/base/ext/terminal-stores/check-credit-code", // ours
  HTTP_POS_GET_POSNAME: "reze-zeb-base-ext/app/base/ext/terminal-stores/get-name-by-address", // ours
  HTTP_POS_ATTACH_GROUP: "reze-zeb-base-ext/base/terminal-attach-groups", // ours
  HTTP_POS_GET_HISTORY_HAVETODO: "reze-bpm/bpm/cloud/history/have-todo", // ours

  // Suppliers of a terminal
  HTTP_POS_SUPPLY_DEALER: "zeb-base/app/base/ext/terminal-suppliers/find-dealers", // ours
  HTTP_POS_SECOND_DEALER: "zeb-base/app/base/ext/terminal-suppliers/find-second-dealers", // ours
  HTTP_REF_POS_CUSTOMER: "zeb-base/app/base/ext/terminal-suppliers/gain-customer-list-by-terminal-org",
  HTTP_POS_DELETE_BY_CUSTOMERANDTERMINAL:
    "zeb-base/app/base/ext/terminal-suppliers/delete-by-customer-and-terminal", // ours

  // Choices of the terminal forms
  HTTP_POS_CHANNEL_TYPE: "reze-zeb-base-ext/base/canal-types", // ours
  HTTP_POS_TYPE: "reze-zeb-base-ext/base/terminal-types", // ours
  HTTP_POS_SECOND_TYPE: "reze-zeb-base-ext/base/secondary-terminal-types", // ours
  HTTP_POS_GRADE: "reze-zeb-base-ext/base/terminal-grades", // ours
  HTTP_POS_CITY_UNIT: "reze-zeb-base-ext/base/city-markets", // ours
  HTTP_POS_CHAIN_ORG: "reze-zeb-base-ext/base/terminal-parents/tree", // ours
  HTTP_POS_CHAIN_ORG_PC: "reze-zeb-base-ext/base/terminal-parents",
  HTTP_POS_CONDITION: "reze-zeb-base-ext/base/product-categorys", // ours

  // Grade-adjustment agreements and their early end
  HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL: "zeb-base/base/terminal-scaleapplys/app/find-all", // ours
  HTTP_POS_GET_TERMINALSCALEAPPLYSDETAIL: "zeb-base/base/terminal-scaleapplys/app/get-detail", // ours
  HTTP_POS_GET_TERMINALSCALEAPPLYSADD: "zeb-base/base/terminal-scaleapplys",
  HTTP_POS_GET_TERMINALSCALEAPPLYS_CLEAR_PROCESSINSTANCE:
    "zeb-base/base/terminal-scaleapplys/clear-process-instance", // ours
  HTTP_POS_STOPAPPLYS_SAVE: "reze-zeb-base-ext/base/terminal-stopapplys",

  // Display agreements
  HTTP_POS_STORE_AGREE: "reze-zeb-base-ext/base/store-agrees", // ours
  HTTP_POS_STORE_AGREE_DETAIL: "reze-zeb-base-ext/base/store-agrees/get-detail", // ours

  // Routes and route cycles
  HTTP_ROUTES_ROUTES: "reze-visit/app/routes/find-all", // ours
  HTTP_ROUTES_ROUTESGETDETAIL: "reze-visit/app/routes/get-detail", // ours
  HTTP_ROUTES_GETONEBYID: "reze-visit/app/routes/create", // ours
  HTTP_ROUTES_GETONEBYIDUPD: "reze-visit/app/routes/update", // ours
  HTTP_ROUTES_ROUTESAPPDELETE: "reze-visit/app/routes/delete", // ours
  HTTP_ROUTES_PERIODSGETROUTEPERIODS: "reze-visit/app/route-periods/find-all", // ours
  HTTP_ROUTES_PERIODSGETDETAIL: "reze-visit/app/route-periods/get-detail", // ours
  HTTP_ROUTES_PERIODSCREATE: "reze-visit/app/route-periods/create", // ours
  HTTP_ROUTES_PERIODSUPDATE: "reze-visit/app/route-periods/update", // ours
  HTTP_ROUTES_PERIODSDELBYID: "reze-visit/app/route-periods/delete", // ours
  HTTP_ROUTES_SUBJECTSGETBYOFFICE: "reze-visit/app/subjects/get-by-office", // ours
} as const;
