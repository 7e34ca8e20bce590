/** The waiting indicator inside a page, for steps that leave the rest of the screen usable. */
import { currentPage } from "#screen/stack";

const place = (dom?: Element | null): Element | null | undefined =>
  dom ?? currentPage()?.container.querySelector(".page-content");

/** Shows it at the top of the element, or of the shown page's content, for `timeout` ms at the most. */
export function showNewPreloader(dom?: Element | null, timeout = 15000): void {
  const host = place(dom);
  if (!host) return;
  hideNewPreloader(host);
  const indicator = document.createElement("div");
  indicator.className = "newPreloader";
  indicator.append(Object.assign(document.createElement("div"), { className: "loader" }));
  host.prepend(indicator);
  setTimeout(() => indicator.remove(), timeout);
}

export function hideNewPreloader(dom?: Element | null): void {
  for (const indicator of place(dom)?.querySelectorAll(".newPreloader") ?? []) indicator.remove();
}
