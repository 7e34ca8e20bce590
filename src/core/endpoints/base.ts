/** Base data that many screens choose from, form templates and files. */
export const base = {
  // Form templates
  HTTP_BASE_TEMPLE_GAINPOOLS: "reze-dynamic-object/app/dynamic/trantemplate-pools/gain-pools",
  HTTP_BASE_TEMPLE_PROVIDE: "reze-dynamic-object/app/dynamic/trantemplates/provide",
  HTTP_BASE_TEMPLE_GAINBYID: "reze-dynamic-object/app/dynamic/trantemplate-pools/gain-pools-by-template-id",

  // Files
  HTTP_UPLOAD_FILE: "reze-kb/file/upload-upload",
  HTTP_UPLOAD_BASE64_pic: "reze-kb/file/file-upload-base64-pic",
  HTTP_DEL_FILE: "reze-kb/file/del-file",

  // Custom documents, persons, organisations and areas
  HTTP_CUST_DOC: "zeb-base/base/cust-doc-defs",
  HTTP_CUST_DOC_DEFS: "zeb-base/base/cust-doc-defs/price-policies", // ours
  HTTP_REF_DETAIL_BY_ID: "zeb-base/app/dynamic-ref/query-batch-ref-common",
  HTTP_REF_PERSON: "zeb-base/base/person-posts/find-person-refer",
  HTTP_ACT_PERSON: "zeb-base/person/app/list", // ours
  HTTP_ACT_ORGANIZATION: "zeb-base/organizations/app/finance-list", // ours
  HTTP_ACT_DEPARTMENT: "zeb-base/departments", // ours
  HTTP_MARKET_AREAS: "zeb-base/market-areas",
  HTTP_ANALYSIS_GET_PERSON_BY_MARKET: "reze-zeb-base-ext/app/ext/person/get-person-by-market", // ours

  // Goods
  HTTP_CUSTOMERS_GOODS: "zeb-base/base/goods",
  HTTP_CUSTOMERS_GOODS_CATEGORYS: "zeb-base/base/goods-categorys", // ours
  HTTP_BACE_GETGOODSLIST: "reze-zeb-base-ext/product-info/find-by-terminal", // ours
  HTTP_REF_DEAL_GOODS: "reze-zeb-base-ext/app/base/deal-goodss/find-all",
  HTTP_REF_DEAL_GOODS_UNIT: "reze-zeb-base-ext/product-info/get-packnum-by-id",

  // Delivery
  HTTP_TRANSPORT_MODES: "zeb-base/base/transport-modes", // ours
  HTTP_ADDRESS: "zeb-base/base/delivery-places", // ours
} as const;
