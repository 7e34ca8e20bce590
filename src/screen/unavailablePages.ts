/**
 * Pages that others link to but that the app does not have. Like any unknown address, opening one shows the toast
 * "敬请期待" and stays.
 */
export type UnavailablePage =
  | "corpPages/productManage"
  | "pages/addr-new"
  | "pages/addrList"
  | "pages/chooseClient"
  | "pages/clienteleAddMessage"
  | "pages/combinePromotion"
  | "pages/contactsNew"
  | "pages/enclosureListModify"
  | "pages/noticeDetail"
  | "pages/orderBaseInfo"
  | "pages/orderInvoice"
  | "pages/orderPayment"
  | "pages/orderStatus-pay"
  | "pages/scheduleClienteleVisitMessageDetail"
  | "pages/scheduleCustomerSaleList"
  | "pages/scheduleCustomerVisitAddSale";
