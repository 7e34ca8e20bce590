/** The minimal app on this widget kit: the benchmark's baseline. It is built like the start script. */
import Popup from "framework7/components/popup";
import Framework7 from "framework7/lite";

Framework7.use([Popup]);
const kit = new Framework7({ el: "#app", theme: "ios" });
const pages: HTMLElement[] = [];

async function openPage(): Promise<void> {
  const page = document.createElement("div");
  page.className = "page";
  page.innerHTML = `<div class="page-content"><ul class="rows">${"<li>row</li>".repeat(15)}</ul></div>`;
  pages.push(page);
  kit.el.append(page);
}

async function goBack(): Promise<void> {
  pages.pop()?.remove();
}

Object.assign(window, { __app: { openPage, goBack } });
kit.popup.create({ content: '<div class="popup"><input id="login-password" /></div>' }).open(false);
