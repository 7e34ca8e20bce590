/** Customers, from prospect to transfer, and what their forms choose from. */
export const customers = {
  // Customer lists and detail
  HTTP_CUSTOMERS: "zeb-base/base/customers",
  HTTP_CUSTOMERS_GETLIST: "zeb-base/base/customers/app/list",
  HTTP_CUSTOMERS_NOAPPLYLIST: "zeb-base/base/customers/app/noapplycustomer",
  HTTP_CUSTOMERS_GETLIST_FILTER: "zeb-base/base/customers/app/search",
  HTTP_CUSTOMERS_GETSUBMENU: "zeb-base/base/customers/getSubMenu",
  HTTP_CUSTOMERS_GETCHNLTEMP: "zeb-base/base/customers/app/getChnlTemp",
  HTTP_CUSTOMERS_DETAIL_SALES_REPORTS: "reze-visit/visit/sales-reports/get-by-customerId",
  HTTP_CUSTOMERS_DETAIL_ALTERADDR: "reze-zeb-base-ext/app/base/ext/terminal-stores/update-latitude-longitude",
  HTTP_CUSTOMERS_DETAIL_ALTERCUSTOMERADDR:
    "reze-zeb-base-ext/app/base/appcustomers/update-latitude-longitude",
  HTTP_CUTOMER_NEAR_MAP: "zeb-base/base/customers/getNearCust",
  HTTP_BASE_CUSTOMERBRAND: "zeb-base/base/customers/getBrands",

  // Customers of the client firm
  HTTP_CUSTOMER_FIND_All: "reze-zeb-base-ext/app/base/appcustomers/find-all", // ours
  HTTP_CUSTOMERAREA_ALLCUSTOMERAREA: "reze-zeb-base-ext/app/base/customer-areas/find-all", // ours
  HTTP_CUSTOMERAREA_CHANGECUSTOMERAREA: "reze-zeb-base-ext/app/base/customer-areas/find-by-staff", // ours

  // Prospective customers
  HTTP_CUSTOMERS_POTENTIAL_GETLIST: "zeb-base/base/customers/app/potentialList",
  HTTP_CUSTOMERS_POTENTIAL_FILTER: "zeb-base/base/customers/app/search-potential",
  HTTP_CUSTOMERS_POTENTIAL_SAVE: "zeb-base/base/customers/savePotential",
  HTTP_CUSTOMERS_PARENTPOTENTIALCUSTS: "zeb-base/base/customers/app/parentPotentialCusts",
  HTTP_CUSTOMERS_GETTRANSTYPES: "zeb-base/base/customers/getTransTypes",

  // Customer applications
  HTTP_CUSTOMERS_APPLY_GETLIST: "zeb-base/base/customers/app/applyList",
  HTTP_CUSTOMERS_APPLY_SAVE: "zeb-base/base/customers/saveApply",
  HTTP_CUSTOMERS_APPLY_SEARCH: "zeb-base/base/customers/app/search-apply",
  HTTP_CUSTOMERS_SAVE: "zeb-base/base/customers",
  HTTP_CUSTOMERS_CERTIFIEDBYNAME: "zeb-base/base/customers/certifiedByName",
  HTTP_CUSTOMERS_CERTIFIEDBYID: "zeb-base/base/customers/certifiedById",
  HTTP_CUSTOMERS_DELETE: "zeb-base/base/customers/delete",
  HTTP_CUSTOMERS_DETEAIL: "zeb-base/base/customers/detail",
  HTTP_CUSTOMERS_QUERYUP: "zeb-base/base/customers/app/queryup",
  HTTP_CUSTOMERS_GETDYINFOR: "zeb-base/base/customers/getDyInfor",
  HTTP_CUSTOMER_APPALTERS: "zeb-base/base/customers/appotherItemDetail",

  // Customer transfers
  HTTP_CUSTOMER_TRANSFER_LIST: "reze-customer/customer/custtransfer-mgrs",
  HTTP_CUSTOMER_TRANSFER_DETAIL: "reze-customer/customer/custtransfer-mgrs/detail",
  HTTP_CUSTOMER_TRANSFER_FILTER: "reze-customer/customer/custtransfer-mgrs/appSearch",
  HTTP_CUSTOMER_TRANSFER_CUSTTRANSFER: "reze-customer/customer/custtransfer-mgrs/list",
  HTTP_CUSTOMER_TRANSFER_ADD: "reze-customer/customer/custtransfer-mgrs",
  HTTP_CUSTOMER_TRANSFER_MODIFY: "reze-customer/customer/custtransfer-mgrs",
  HTTP_CUSTOMER_TRANSFER_DELETE: "reze-customer/customer/custtransfer-mgrs/delete",

  // Choices of the customer forms
  HTTP_CUSTOMERS_REFER_TOPAGENT: "zeb-base/base/customers/app/parentCusts",
  HTTP_CUSTOMERS_REFER_DISTRICTS: "zeb-base/base/administrative-divisions",
  HTTP_CUSTOMERS_REFER_BASETYPE: "zeb-base/base/channel-types",
  // No service answers this choice: a call that names it sends nothing.
  HTTP_CUSTOMERS_REFER_INFOAUTH: "",
  HTTP_CUSTOMERS_REFER_TOPCLIENT: "zeb-base/base/customers/app/parentCusts",
  HTTP_CUSTOMERS_REFER_SALES: "zeb-base/person",
  HTTP_CUSTOMERS_REFER_BRAND: "zeb-base/base/brands",
  HTTP_CUSTOMERS_REFER_PRODUCTLINE: "zeb-base/product-lines",
  HTTP_CUSTOMERS_REFER_PRODUCTTYPE: "zeb-base/base/product-types", // ours
  HTTP_CUSTOMERS_REFER_DOC_DEFS: "/zeb-base/base/cust-doc-defs",
  HTTP_CUSTOMERS_REFER_ORGANIZATIONS: "zeb-base/organizations",
  HTTP_CUSTOMERS_REFER_MARKETAREAS: "zeb-base/base/customers/app/getmarketorg",
  HTTP_CUSTOMERS_REFER_GETHOSTAPPLY: "reze-act/mer/apply-bases/app/get-host-applys",
  HTTP_CUSTOMERS_REFER_GETPARTAPPPLY: "reze-act/mer/apply-bases/app/get-participate-applys",
} as const;
