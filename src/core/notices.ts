/**
 * Lets code without a UI notify the user: `src/screen` plugs in its toasts, alerts and waiting indicator, and unit
 * tests a recorder. Pages import `toast` from `#screen/dialogs`.
 */
export type ToastKind = "success" | "tips" | "error";

export interface Notices {
  toast(text: string, kind?: ToastKind): void;
  alert(text: string): void;
  /** Pages use `whileWaiting` of `#core/service` or a call's `showPreloader`, which end when the page is left. */
  showPreloader(): void;
  hidePreloader(): void;
}

export const notices: Notices = {
  toast() {},
  alert() {},
  showPreloader() {},
  hidePreloader() {},
};
