/** The stock and credit checks before an order is sent. Each answers whether to go on, and tells the user why not. */
import { html } from "lit-html";
import { creditVerdict } from "#areas/ordering/order/figures";
import type { LoadedOrder, NewOrder } from "#areas/ordering/order/order";
import { type Action, getStock, isUnderCreditControl } from "#areas/ordering/order/orderCalls";
import { rowsOf } from "#blocks/list/source";
import { isOn } from "#core/nullable";
import { ServiceError } from "#core/service";
import { alert, ask, toast } from "#screen/dialogs";

const LONGEST_MESSAGE = 80;

export async function passesStock(order: NewOrder, action: Action): Promise<boolean> {
  const { isControl, isExceed, message, data } = (await getStock(order, action)) ?? {};
  const control = String(isControl);
  if (!["true", "false", "none"].includes(control)) throw new ServiceError("server");
  if (control === "none" || !isOn(isExceed)) return true;
  if (control === "true") {
    const text = message || "库存不足";
    void toast(text.length > LONGEST_MESSAGE ? `${text.slice(0, LONGEST_MESSAGE)}...` : text);
    return false;
  }
  const short = rowsOf(data).map(
    ({ productCode, productName, cSpecDescription: specs }) =>
      html`<li>【${productCode}】${productName}${specs ? `（${specs}）` : ""}</li>`,
  );
  return ask(html`<ul class="shop-notes">${short}</ul>`, "以下商品库存不足，是否允许订单保存？");
}

export async function passesCredit({ order, cloneOrder }: LoadedOrder): Promise<boolean> {
  const verdict = (await isUnderCreditControl(order)) ? creditVerdict(cloneOrder) : "pass";
  const line = order.oAgent?.iCusCreLine ?? 0;
  const balance = order.oAgent?.iCreditValue ?? 0;
  if (verdict === "pass") return true;
  if (verdict === "warn")
    return ask(
      `您的信用额度为：${line}，当前余额是：${balance}，该订单提交会超出信用余额，是否确认提交该订单？`,
      "提示信息",
    );
  if (verdict === "refuse")
    alert(
      `您的信用额度是:${line},当前余额是:${balance},该订单提交会超出信用余额，不能提交该订单!`,
      "提示信息",
    );
  else await ask("获取业务选项失败", "提示信息");
  return false;
}
