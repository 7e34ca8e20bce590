/** Toasts: one at a time, dismissed by a timer or a tap. Import `toast` from `#screen/dialogs`. */

import { html, render, type TemplateResult } from "lit-html";
import { rest } from "#core/config";
import { notices, type ToastKind } from "#core/notices";
import { owned } from "#core/owner";
import { calm } from "#screen/app";
import { icon } from "#screen/icons";
import { lines } from "#screen/lines";
import type { Part } from "#screen/views";

const TIME = 2200;
const FADE = 200;

const ICONS: Record<ToastKind, TemplateResult> = {
  success: icon("checkmark_circle_fill", "icon-success"),
  tips: icon("info_circle_fill", "icon-tips"),
  error: icon("exclamationmark_triangle_fill", "icon-error"),
};

let shown: HTMLElement | undefined;

/**
 * Shows a toast; `kind` may be a custom icon. Await it to go on after 2200 ms, even if it was dismissed or replaced
 * earlier. To leave a function without waiting, write `return void toast(…)`.
 */
export function toast(text: Part, kind: ToastKind | TemplateResult = "tips"): Promise<void> {
  // Through `notices`, where `showToast` is plugged in, so that a unit test can record it without a document.
  if (text) (notices.toast as typeof showToast)(text, kind);
  return owned(() => new Promise<void>((resolve) => setTimeout(resolve, text ? TIME : 0)));
}

export function showToast(text: Part, kind: ToastKind | TemplateResult = "tips"): void {
  if (!text) return;
  shown?.remove();
  const el = document.createElement("div");
  el.className = "toast toast-container";
  el.setAttribute("role", "status");
  render(
    html`<div class="toast-icon">${typeof kind === "string" ? ICONS[kind] : kind}</div>
      <div class="toast-text">${typeof text === "string" ? worded(text) : text}</div>`,
    el,
  );
  el.onclick = () => hide(el);
  document.body.append(el);
  shown = el;
  // Force a layout, or it would appear at once instead of fading in.
  void el.offsetWidth;
  el.classList.add("modal-in");
  setTimeout(() => hide(el), TIME);
}

/** For a dialog that the current toast would cover. */
export const hideToast = (): void => {
  if (shown) hide(shown);
};

function hide(el: HTMLElement): void {
  el.classList.remove("modal-in");
  setTimeout(() => el.remove(), calm() ? 0 : FADE);
}

const worded = (text: string): string =>
  // The compact build leaves the words as they are.
  (rest.isMin ? [] : rest.appContextReplaceItems).reduce(
    (changed, { before, after }) => changed.replaceAll(before, after),
    lines(text),
  );
