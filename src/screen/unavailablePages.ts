/**
 * Pages that others link to but that the app does not have. Like any unknown address, opening one shows the toast
 * "敬请期待" and stays.
 */
export type UnavailablePage =
  "pages/chooseClient" | "pages/contactsNew" | "pages/noticeDetail" | "pages/orderStatus-pay";
