/**
 * What the core may say to the user. The core itself draws nothing: `src/screen` puts its own toasts,
 * alerts and waiting indicator in here when it loads, and a unit test its recorder.
 */
export type ToastKind = "success" | "tips" | "error";

export interface Notices {
  toast(text: string, kind?: ToastKind, done?: () => void): void;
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
