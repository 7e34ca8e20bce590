/**
 * How code without a screen talks to the user: `src/screen` plugs its toasts, alerts and waiting indicator in here,
 * and a unit test its recorder. Pages import `toast` from `#screen/dialogs`.
 */
export type ToastKind = "success" | "tips" | "error";

export interface Notices {
  toast(text: string, kind?: ToastKind): void;
  alert(text: string): void;
  showPreloader(): void;
  hidePreloader(): void;
}

export const notices: Notices = {
  toast() {},
  alert() {},
  showPreloader() {},
  hidePreloader() {},
};
