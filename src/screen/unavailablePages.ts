/** Pages that others link to but that the app does not have. Opening one shows the toast "敬请期待" and stays. */
export const UNAVAILABLE_PAGES = [
  "corpPages/addDescribe",
  "corpPages/productManage",
  "pages/addr-new",
  "pages/clienteleAddMessage",
  "pages/combinePromotion",
  "pages/enclosureListModify",
  "pages/fareGift",
  "pages/newpaybill",
  "pages/orderInfo",
  "pages/ordersList",
  "pages/rebate",
  "pages/scheduleClienteleVisitMessageDetail",
  "pages/scheduleCustomerSaleList",
  "pages/scheduleCustomerVisitAddSale",
] as const;
