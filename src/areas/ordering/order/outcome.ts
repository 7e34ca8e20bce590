/** What follows a save or a submit: the success and failure screens, and the clean-up. */
import { html, type TemplateResult } from "lit-html";
import type { NewOrder } from "#areas/ordering/order/order";
import type { Action, PlacedOrder } from "#areas/ordering/order/orderCalls";
import { mayPay } from "#areas/ordering/order/storedOrders";
import { orderAmount } from "#areas/ordering/prices";
import { rowsOf } from "#blocks/list/source";
import { cache } from "#core/cache";
import { appContext } from "#core/config";
import { may, shop } from "#core/shop";
import { parseJSON } from "#core/storage";
import { shell } from "#phone/shell";
import { icon } from "#screen/icons";
import { openLayer } from "#screen/layer";
import { currentPage, goBack, openPage, reloadPage, removePage } from "#screen/stack";
import { type ActionButton, button, type Part } from "#screen/views";
import { reloadShoppingCartCount } from "#session/shop";
import { showTabAt } from "#session/tabs";

const OPENERS: Partial<Record<string, string>> = { order: "闪订", scanCodeList: "扫码订", scart: "购物车" };

const screen = (
  sign: Part,
  title: string,
  text: Part,
  close: () => void,
  buttons: ActionButton[],
): TemplateResult => html`
  <div class="order-outcome" role="alertdialog" aria-label=${title}>
    <button type="button" class="topbar-button" aria-label="关闭" @click=${close}>${icon("close")}</button>
    ${sign}<h2>${title}</h2>${text}<small>您还可以</small>
    <div>${buttons.map(button)}</div>
  </div>`;

/** Opens the payment at once where the company wants that, else the success screen. */
export async function showSuccess(action: Action, order: NewOrder, placed: PlacedOrder): Promise<void> {
  const offersPayment = action === "SUBMIT" && mayPay() && !shop.FunctionOptions.ORDERPAYFORCONFIRM;
  const payment = { orderNo: placed.cOrderNo, agent: order.oAgent };
  const orderPage = currentPage();
  if (orderPage && offersPayment && shop.FunctionOptions.ENTERPAYMENT && order.cOrderPayType === "FIRSTPAY") {
    // Not `reloadPage`: if the payment page can't be loaded, that closes the order page all the same.
    await openPage("pages/newpaybill", payment);
    if (currentPage() !== orderPage) return removePage(orderPage.url);
  }
  const pay = () => reloadPage("pages/newpaybill", payment);
  openSuccess(action, placed, offersPayment ? pay : undefined);
}

/** The order is placed, so every way out of this screen leaves the order page too. */
function openSuccess(action: Action, { cOrderNo, fPayMoney }: PlacedOrder, pay?: () => unknown): void {
  openLayer({
    kind: "box",
    closeByBackdrop: false,
    onBackKey: showOrders,
    view: () =>
      screen(
        icon("checkmark_circle_fill", "color-text-green"),
        `${action === "SAVE" ? "保存" : "提交"}成功！`,
        html`<p class="num">订单号：${cOrderNo}</p><p>金额：<b class="shop-price">${orderAmount(fPayMoney, "元")}</b></p>`,
        showOrders,
        [
          { text: "去付款", kind: "plain", hidden: !pay, onClick: () => pay?.() },
          { text: "查看订单", kind: "plain", onClick: () => showOrder(cOrderNo) },
          { text: "继续订货", onClick: () => reloadPage("pages/products", { dataType: "newProduct" }) },
        ],
      ),
  });
}

function showOrder(oid: string): void {
  cache.del("orderListSearchParams");
  void reloadPage("pages/orderInfo", { oid });
}

function showOrders(): void {
  cache.del("orderListSearchParams");
  if (!may("agentOrderShow")) return void showTabAt(0);
  // A saved order was opened from the list.
  removePage("pages/ordersList");
  void reloadPage("pages/ordersList");
}

export function showRefusal(message: string, opener = ""): void {
  openLayer({
    kind: "box",
    view: (layer) =>
      screen(
        icon("xmark_circle_fill", "color-text-red"),
        "提交失败～",
        html`<p>${message}</p>`,
        () => layer.close(),
        [
          { text: `返回${OPENERS[opener] ?? ""}`, kind: "plain", onClick: () => goBack() },
          { text: "我再改改", onClick: () => layer.close() },
        ],
      ),
  });
}

/** Drops what the order was made from. */
export function cleanUpAfter(opener?: string): void {
  if (opener === "scanCodeList") claerBarCode();
  if (opener === "order") cache.del("sanOrderProcuts");
  void reloadShoppingCartCount();
}

type ScannedCodes = { userName?: string }[];

/** Keeps only the codes that other users of this phone have scanned. */
function claerBarCode(): void {
  const { cUserName } = appContext;
  if (!cUserName) return;
  const others = (codes?: ScannedCodes) =>
    rowsOf(codes).filter(({ userName }) => userName && userName !== cUserName);
  const storage = shell()?.storage;
  if (storage)
    storage.setItem("codeList", JSON.stringify(others(parseJSON(storage.getItem("codeList")) ?? [])));
  else cache.set("codeList", { list: others(cache.get<{ list?: ScannedCodes }>("codeList")?.list) });
}
