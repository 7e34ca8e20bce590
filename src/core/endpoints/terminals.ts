/** Points of sale, their agreements and the routes that join them. */
export const terminals = {
  // Terminals
  HTTP_POS_GETLIST: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-all",
  HTTP_POS_GETLIST_FINDALLFORDATE: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-all-for-date",
  HTTP_POS_AROUND: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-around",
  HTTP_POS_AROUND_ALL: "reze-zeb-base-ext/app/base/ext/terminal-stores/find-around-all",
  HTTP_POS_GETDETAIL: "reze-zeb-base-ext/app/base/ext/terminal-stores/get-detail",
  HTTP_POS_SAVE: "reze-zeb-base-ext/app/base/ext/terminal-stores/create",
  HTTP_POS_EDIT: "reze-zeb-base-ext/app/base/ext/terminal-stores/update",
  HTTP_POS_DELETE: "reze-zeb-base-ext/app/base/ext/terminal-stores/delete",
  HTTP_POS_ENABLE: "reze-zeb-base-ext/app/base/ext/terminal-stores/enable",
  HTTP_POS_ADD_DUPLICATE_CHECKING: "reze-zeb-base-ext/app/base/ext/terminal-stores/check-duplicate",
  HTTP_POS_ADD_TRUST_DUPLICATE_CHECKING: "reze-zeb-base-ext/app/base/ext/terminal-stores/check-credit-code",
  HTTP_POS_GET_POSNAME: "reze-zeb-base-ext/app/base/ext/terminal-stores/get-name-by-address",
  HTTP_POS_ATTACH_GROUP: "reze-zeb-base-ext/base/terminal-attach-groups",
  HTTP_POS_GET_HISTORY_HAVETODO: "reze-bpm/bpm/cloud/history/have-todo",

  // Suppliers of a terminal
  HTTP_POS_SUPPLY_DEALER: "zeb-base/app/base/ext/terminal-suppliers/find-dealers",
  HTTP_POS_SECOND_DEALER: "zeb-base/app/base/ext/terminal-suppliers/find-second-dealers",
  HTTP_REF_POS_CUSTOMER: "zeb-base/app/base/ext/terminal-suppliers/gain-customer-list-by-terminal-org",
  HTTP_POS_DELETE_BY_CUSTOMERANDTERMINAL:
    "zeb-base/app/base/ext/terminal-suppliers/delete-by-customer-and-terminal",

  // Choices of the terminal forms
  HTTP_POS_CHANNEL_TYPE: "reze-zeb-base-ext/base/canal-types",
  HTTP_POS_TYPE: "reze-zeb-base-ext/base/terminal-types",
  HTTP_POS_SECOND_TYPE: "reze-zeb-base-ext/base/secondary-terminal-types",
  HTTP_POS_GRADE: "reze-zeb-base-ext/base/terminal-grades",
  HTTP_POS_CITY_UNIT: "reze-zeb-base-ext/base/city-markets",
  HTTP_POS_CHAIN_ORG: "reze-zeb-base-ext/base/terminal-parents/tree",
  HTTP_POS_CHAIN_ORG_PC: "reze-zeb-base-ext/base/terminal-parents",
  HTTP_POS_CONDITION: "reze-zeb-base-ext/base/product-categorys",

  // Grade-adjustment agreements and their early end
  HTTP_POS_GET_TERMINALSCALEAPPLYSAPPFINDALL: "zeb-base/base/terminal-scaleapplys/app/find-all",
  HTTP_POS_GET_TERMINALSCALEAPPLYSDETAIL: "zeb-base/base/terminal-scaleapplys/app/get-detail",
  HTTP_POS_GET_TERMINALSCALEAPPLYSADD: "zeb-base/base/terminal-scaleapplys",
  HTTP_POS_GET_TERMINALSCALEAPPLYS_CLEAR_PROCESSINSTANCE:
    "zeb-base/base/terminal-scaleapplys/clear-process-instance",
  HTTP_POS_STOPAPPLYS_SAVE: "reze-zeb-base-ext/base/terminal-stopapplys",

  // Display agreements
  HTTP_POS_STORE_AGREE: "reze-zeb-base-ext/base/store-agrees",
  HTTP_POS_STORE_AGREE_DETAIL: "reze-zeb-base-ext/base/store-agrees/get-detail",

  // Routes and route cycles
  HTTP_ROUTES_ROUTES: "reze-visit/app/routes/find-all",
  HTTP_ROUTES_ROUTESGETDETAIL: "reze-visit/app/routes/get-detail",
  HTTP_ROUTES_GETONEBYID: "reze-visit/app/routes/create",
  HTTP_ROUTES_GETONEBYIDUPD: "reze-visit/app/routes/update",
  HTTP_ROUTES_ROUTESAPPDELETE: "reze-visit/app/routes/delete",
  HTTP_ROUTES_PERIODSGETROUTEPERIODS: "reze-visit/app/route-periods/find-all",
  HTTP_ROUTES_PERIODSGETDETAIL: "reze-visit/app/route-periods/get-detail",
  HTTP_ROUTES_PERIODSCREATE: "reze-visit/app/route-periods/create",
  HTTP_ROUTES_PERIODSUPDATE: "reze-visit/app/route-periods/update",
  HTTP_ROUTES_PERIODSDELBYID: "reze-visit/app/route-periods/delete",
  HTTP_ROUTES_SUBJECTSGETBYOFFICE: "reze-visit/app/subjects/get-by-office",
} as const;
