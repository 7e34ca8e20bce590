/**
 * Names and codes that screens share: storage and cache keys, customer kinds and templates, the states and
 * types of bills. Stored data and the services know these values: several keys differ in case or wording from
 * their names, and codes keep their leading zeros.
 */
export const constant = {
  // Local-storage keys of search histories, each a list of {text}
  KEY_STORE_CLIENTSEARCH_HISTORY_JSON: "key_store_clientSearch_History_json",
  KEY_STORE_RETAIL_CLIENTSEARCH_HISTORY_JSON: "key_store_retail_clientsearch_history_json",
  KEY_STORE_CLIENTSEARCH_QIANZAI_HISTORY_JSON: "key_store_clientsearch_qianzai_history_json",
  KEY_STORE_CLIENTSEARCH_APPLY_HISTORY_JSON: "key_store_clientsearch_apply_history_json",
  KEY_STORE_CLIENTSEARCH_TRANFER_HISTORY_JSON: "key_store_clientsearch_tranfer_history_json",
  KEY_STORE_POS_SEARCH_HISTORY_JSON: "key_store_pos_search_history_json",
  KEY_STORE_PLANSEARCH_HISTORY_JSON: "key_store_planSearch_History_json",
  KEY_STORE_PLANSMESSAGEEARCH_HISTORY_JSON: "key_store_planMessageSearch_History_json",
  KEY_STORE_PRICEAPPLYTARK_HISTORY_JSON: "key_store_planSearchtark_History_json",
  KEY_STORE_INDENT_HISTORY_JSON: "key_store_indentsearch_history_json",
  KEY_STORE_PRICEAPPLY_HISTORY_JSON: "key_store_priceapply_History_json",
  KEY_STORE_PROMOTIONAPPLY_APPLY_HISTORY_JSON: "key_store_promotionapply_History_json",
  KEY_STORE_CREDITAPPLY_HISTORY_JSON: "key_store_creditapply_History_json",

  // Local-storage keys of looked-up tables and of what was downloaded
  KEY_STORE_CLIENT_TEMPLATE_JSON: "key_store_client_template_json",
  KEY_STORE_CLIENT_BRAND_JSON: "key_store_client_brand_json",
  KEY_STORE_CLIENT_LINE_JSON: "key_store_client_line_json",
  KEY_STORE_DOC_FILE_JSON: "key_store_doc_file_json",
  KEY_STORE_KNOWLEGEDOC_NAME_JSON: "key_store_knowlegedoc_name_json",

  // Keys of the in-memory cache: what the customer analysis last showed
  KEY_CACHE_ANALYSIS_DATETYPE_CUSTOMER: "key_cache_analysis_datetype_customer",
  KEY_CACHE_ANALYSIS_MARKETID_CUSTOMER: "key_cache_analysis_marketid_customer",

  // Local-storage keys of the district lists, the only ones that hold plain JSON text without Base64
  KEY_CACHE_POS_DISTRICT: "key_cache_pos_district",
  KEY_CACHE_SECOND_CITY_DISTRICT: "key_cache_second_city_district",
  KEY_CACHE_THIRD_DISTRICT: "key_cache_third_district",
  KEY_CACHE_THIRD_OTHER_DISTRICT: "key_cache_third_other_district",

  // Channel template codes: they choose a customer's form
  KEY_TEMPLATE_GENERALAGENT_ID: "01",
  /** Retailer */
  KEY_TEMPLATE_SECONDCUTOMER_ID: "02",
  KEY_TEMPLATE_DIRECTSELLING_ID: "03",
  /** Large farming household */
  KEY_TEMPLATE_RICHFARM_ID: "04",
  /** E-commerce */
  KEY_TEMPLATE_DIANSHANG_ID: "05",
  /** Small buyer */
  KEY_TEMPLATE_SANHU: "06",
  /** Distribution station */
  KEY_TEMPLATE_DELIVERY_ID: "07",
  /** Outside processing plant */
  KEY_TEMPLATE_WAI_ID: "08",
  /** In-house processing plant */
  KEY_TEMPLATE_NEI_ID: "09",
  /** Special channel */
  KEY_TEMPLATE_TESHU_ID: "10",
  KEY_TEMPLATE_POTENTIAL_GENERALAGENT_ID_: "98",
  /** Prospective retailer */
  KEY_TEMPLATE_POTENTIAL_SECONDCUTOMER_ID_: "99",
  KEY_TEMPLATE_DEFAULTCUTOMER_ID_: "9985",

  // Customer kinds: they decide where a customer screen leads and which search history it uses
  KEY_CUSTOMER_COMMONTYPE_STRING: "commonClientType",
  KEY_CUSTOMER_APPLYTYPE_STRING: "applyClientType",
  KEY_CUSTOMER_POTENTIALTYPE_STRING: "potentialClientType",

  CUSTOMERTYPE: { DEALER: "01", RETAILER: "02" },

  /** Approval state of a bill. Bills carry numbers, a page query text: compare by value. */
  APPROVESTATUS: { FREE: 0, APPROVING: 1, PASS: 2, NOPASS: 3, ALL: "00" },

  // Marketing activities
  /** `applyTypeCode` of a new activity summary */
  KEY_APPLY_MENU_LEVEL_TWO_MEETING: "00002",
  ACTIVITYSTATUS: { ALL: "00", UNFINISH: "01", FINISH: "02", SUMMARY: "03" },
  /** Group purchase, terminal activity, special activity, factory visit */
  ACTIVITYTYPE: {
    FIRST_CONFERENCE: "10",
    SECOND_CONFERENCE: "20",
    THIRD_CONFERENCE: "30",
    VISIT_FACTORY: "40",
  },
  /** The same for activity summaries */
  ACTIVIDTYTYPE: {
    FIRST_CONFERENCE: "10",
    SECOND_CONFERENCE: "20",
    THIRD_CONFERENCE: "30",
    VISIT_FACTORY: "40",
  },
  /** The client firm's flows swap the first two: terminal activity, group purchase, special, factory visit */
  VHACTIVIDTYTYPE: {
    FIRST_CONFERENCE: "01",
    SECOND_CONFERENCE: "02",
    THIRD_CONFERENCE: "03",
    VISIT_FACTORY: "04",
  },
  /** Sections of an activity application */
  APPLYCOMPONENT: {
    PROMOTETEAM: "apply01",
    PERSON_SPONSORSHIP: "apply02",
    PRODUCT_SPONSORSHIP: "apply03",
    FEE: "apply04",
    ATTACH: "apply05",
    PROM_PRODUCT: "apply06",
    VISIT_ARRANGEMENT: "apply07",
    PARTICIPANT: "apply08",
  },
  /** Sections of an activity summary */
  SUMMARYCOMPONENT: {
    PROMOTETEAM: "sum01",
    PERSON_SPONSORSHIP: "sum02",
    PRODUCT_SPONSORSHIP: "sum03",
    FEE: "sum04",
    ATTACH: "sum05",
    ORDER_PRODUCTS: "sum06",
    CATERINGS: "sum07",
    ACCOMMODATIONS: "sum08",
    CONFERENCES: "sum09",
    PARTICIPANT: "sum10",
  },

  // Fees of an activity
  /** Who bears a fee */
  ENUM_FEEUNDERTAKE: { COMPANY: "01", CUSTOMER: "02" },
  /** Whom a fee is paid to: supplier, customer, employee */
  PAYOBJTYPE: { SUPPER: "01", CUSTOM: "02", PERSON: "03" },
  /** State of a customer fee reimbursement bill */
  ACTFEESTATUS: { FREE: "01", APPROVING: "02", PASS: "03", NOPASS: "04" },

  /** Cards of the older visit pages */
  VISITCARD: {
    SUMMARY: "SUMMARY",
    PUBLICITY_MATERIALS: "PUBLICITY_MATERIALS",
    DISTRIBUTION: "DISTRIBUTION",
    SALES_REPORT: "SALES_REPORT",
  },

  ROLECODE: {
    SALESMAN: "0001",
    BRANCH_MANAGER: "0002",
    REGION_MANAGER: "0003",
    SALES_MANAGER: "0005",
  },

  /** Organisation codes of the business units */
  ORGANIZATION_CODE: {
    ORG_CODE_MORAVIN: "0212",
    ORG_CODE_KESTRIN: "0216",
    ORG_CODE_SUNDREL: "0215",
  },
} as const;
