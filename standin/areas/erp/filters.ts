/** The choices of the older bill filter and of the payment filter. */
import { list, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { envelopes } from "#standin/reply";

provide({
  services: [
    list("HTTP_INDENT_REFER_CUSTOMER", "customers"),
    service("HTTP_PAYMENT_GETPAYTYPES", () =>
      envelopes.code(
        ["在线支付", "线下汇款", "余额支付"].map((cName, index) => ({ value: index + 1, cName })),
      ),
    ),
    service("HTTP_AGENT_GETAGENTLIST", ({ query, tables }) => {
      const found = tables.customers.filter(({ name }) => name?.includes(query["value"] ?? ""));
      const { content } = paged(found, { page: query["pageIndex"] - 1, size: query["pageSize"] });
      const agents = content.map((customer) => ({
        id: customer["id"],
        cName: customer["name"],
        oAgentCategory: { cName: customer["channelTypeName"] },
        oAddress: {
          cCity: customer["cityName"],
          cArea: customer["countyName"],
          cAddress: customer["detailAddr"],
        },
      }));
      return envelopes.code({ agents, count: found.length });
    }),
  ],
});
