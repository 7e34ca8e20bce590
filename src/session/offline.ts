/** Shows that the phone is offline, with troubleshooting tips on request. */
import { html, nothing, render } from "lit-html";
import { icon, picture } from "#screen/icons";
import { openLayer } from "#screen/layer";
import { navbar } from "#screen/views";

let place: HTMLElement | undefined;

export function showOffline(isOffline: boolean): void {
  if (!place) {
    place = document.createElement("div");
    document.body.prepend(place);
  }
  const notice = html`<button type="button" class="new-popup-network" @click=${showTips}>
    ${icon("wifi_slash")}<span>当前网络不可用，请检查网络设置</span>${icon("forward")}
  </button>`;
  render(isOffline ? notice : nothing, place);
  document.body.classList.toggle("is-offline", isOffline);
}

const showTips = (): void =>
  void openLayer({
    outlivesPage: true,
    className: "popup-innernet",
    view: (layer) => html`
      ${navbar({ title: "网络连接提示", onLayerBack: () => layer.close() })}
      <main class="page-content">
        <img src=${picture("no-network")} alt="" />
        <h2>没有连接到网络</h2>
        <ol>
          <li>打开手机的“设置”，确认已连接 WLAN 或打开移动数据。</li>
          <li>关闭飞行模式后再试一次。</li>
          <li>如果在室内或地下，请移到信号较好的地方。</li>
          <li>已连接但仍无法使用时，请联系公司的系统管理员。</li>
        </ol>
        <button type="button" class="action action-main close-popup-innernet" @click=${() => layer.close()}>我知道了</button>
      </main>`,
  });
