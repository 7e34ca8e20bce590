/** Bills of the ERP system, refunds and what their forms choose from. */
export const trade = {
  // Gateway to the ERP system: the body names the method
  HTTP_INTERFACE_CALLKQ: "reze-cooperation-trade/trade/interfaces/call", // ours

  // Refund applications
  HTTP_INDENT_REFUNDAPPLY: "reze-cooperation-trade/trade/refundapplys",
  HTTP_INDENT_REFUNDDETAIL: "reze-cooperation-trade/trade/refundapplys/get-detail", // ours
  HTTP_INDENT_REFUNDDELETE: "reze-cooperation-trade/trade/refundapplys/delete", // ours
  HTTP_INDENT_REFUNDSEARCH: "reze-cooperation-trade/trade/refundapplys/search", // ours

  // Choices of the bill forms
  HTTP_INDENT_REFER_CUSTOMER: "reze-cooperation-trade/trade/refers/customers", // ours
  HTTP_INDENT_REFER_MATERIAL: "reze-cooperation-trade/trade/refers/materials", // ours
  HTTP_INDENT_REFER_BILL_TYPE_MODES: "reze-cooperation-trade/trade/refers/bill-types", // ours
  HTTP_INDENT_REFER_TRANSPORT_MODES: "reze-cooperation-trade/trade/refers/transport-modes", // ours
  HTTP_INDENT_REFER_TRANSPORT_PLACE_MODES: "reze-cooperation-trade/trade/refers/delivery-places", // ours
  HTTP_INDENT_REFER_PRICES_MODES: "reze-cooperation-trade/trade/refers/price-policies", // ours
  HTTP_INDENT_REFER_CREDIT_MODES: "reze-cooperation-trade/trade/refers/credit-domains", // ours
  HTTP_INDENT_REFER_CREDIT_GRADE_MODES: "reze-cooperation-trade/trade/refers/credit-grades", // ours
  HTTP_INDENT_REFER_NUM_TYPE_MODES: "reze-cooperation-trade/trade/refers/quota-types", // ours
  HTTP_INDENT_REFER_INOUTBUSICLASSS: "reze-cooperation-trade/trade/refers/income-expense-items", // ours
  HTTP_INDENT_SUPPLIESREF: "reze-cooperation-trade/trade/refers/suppliers", // ours
} as const;
