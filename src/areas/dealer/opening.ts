/** What the dealer's home does once in a run: it offers a guide, and opens the bill that a link named. */
import { html } from "lit-html";
import { getValueFromLocalStorage, setValueToLocalStorage } from "#core/storage";
import { getUrlParam } from "#core/urlParams";
import { icon } from "#screen/icons";
import { type Layer, openLayer } from "#screen/layer";
import { openPage } from "#screen/stack";

let signState = false;
let zkOrderId = false;

/** Shows new users where to order, until it is dismissed once. */
export function offerGuide(): void {
  if (signState || getValueFromLocalStorage("guideState")) return;
  signState = true;
  const dismiss = (layer: Layer) => {
    setValueToLocalStorage("guideState", 1);
    layer.close();
  };
  openLayer({
    kind: "cover",
    className: "dealer-guide",
    view: (layer) => html`<button type="button" @click=${() => dismiss(layer)}>
      ${icon("cart")}<b>在这里订货</b><span>搜索或扫码找到商品，加入购物车后提交订单</span><small>点击任意处开始</small>
    </button>`,
  });
}

/** A link into the app may name an order or a payment. */
export function openLinkedBill(): void {
  const bill = getUrlParam("voucherno");
  if (zkOrderId || !/^[\w-]+$/.test(bill)) return;
  zkOrderId = true;
  const type = getUrlParam("type");
  if (type === "orderdetail") void openPage("pages/orderInfo", { oid: bill });
  if (type === "paydetail") void openPage("pages/orderStatus-pay", { cPayNo: bill });
}
