/**
 * Lets code without a UI notify the user: `src/screen` plugs in its toasts, alerts and waiting indicator, and unit
 * tests a recorder. Pages import `toast` from `#screen/dialogs`.
 */
export type ToastKind = "success" | "tips" | "error";

export interface Notices {
  toast(text: string, kind?: ToastKind): void;
  alert(text: string): void;
  /** Asks before a step that may do harm, named by `goOn`; the other button is "取消". True if the user goes on. */
  askCaution(text: string, goOn: string): Promise<boolean>;
  /** Pages use `whileWaiting` of `#core/service` or a call's `showPreloader`, which end when the page is left. */
  showPreloader(): void;
  hidePreloader(): void;
}

export const notices: Notices = {
  toast() {},
  alert() {},
  askCaution: async () => true,
  showPreloader() {},
  hidePreloader() {},
};
