/**
 * Toasts, alerts and questions. Their texts may come from servers and pushes, so they are always shown as
 * text, never as markup.
 */
import { notices, type ToastKind } from "#core/notices";
import { calm, myApp } from "#screen/app";

const ESCAPES: Record<string, string> = {
  "&": "&amp;",
  "<": "&lt;",
  ">": "&gt;",
  '"': "&quot;",
  "'": "&#39;",
};
const escaped = (text: unknown): string => String(text ?? "").replace(/[&<>"']/g, (sign) => ESCAPES[sign]!);

const TOAST_ICONS: Record<ToastKind, string> = {
  success: "checkmark_circle_fill",
  tips: "info_circle_fill",
  error: "exclamationmark_triangle_fill",
};

/** A short notice that goes by itself after 2200 ms; then `done` runs. */
export function toast(text: string, kind: ToastKind = "tips", done?: () => void): void {
  if (text)
    myApp.toast
      .create({
        text: escaped(text),
        icon: `<i class="f7-icons">${TOAST_ICONS[kind]}</i>`,
        position: "center",
        cssClass: `toast-${kind}`,
        closeTimeout: 2200,
        destroyOnClose: true,
      })
      .open(!calm());
  if (done) setTimeout(done, text ? 2200 : 0);
}

export interface DialogButton {
  text: string;
  strong?: boolean;
  danger?: boolean;
  onClick?: () => void;
}
export interface DialogOptions {
  title?: string;
  text?: string;
  button: DialogButton[];
  /** Buttons below each other, for long texts. */
  vertical?: boolean;
  /** Runs however the dialog went, after the tapped button's own step. */
  onClose?: () => void;
}

interface OpenDialog {
  close(animate?: boolean): void;
}
const open: OpenDialog[] = [];

/** Closes the open dialog without an answer; false when there is none. */
export function closeDialog(): boolean {
  const dialog = open.at(-1);
  dialog?.close(!calm());
  return dialog !== undefined;
}

export function saveConfirm({ title, text, button, vertical, onClose }: DialogOptions): void {
  const dialog: OpenDialog & { open(animate?: boolean): void } = myApp.dialog.create({
    title: escaped(title),
    text: escaped(text),
    buttons: button.map(({ text, strong, danger, onClick }) => ({
      text: escaped(text),
      strong,
      cssClass: danger ? "dialog-button-danger" : "",
      onClick: () => onClick?.(),
    })),
    verticalButtons: vertical,
    destroyOnClose: true,
    on: {
      open: () => open.push(dialog),
      close: () => {
        open.splice(open.indexOf(dialog), 1);
        onClose?.();
      },
    },
  });
  dialog.open(!calm());
}

/** What the buttons say unless the caller knows better. */
export const captions = { ok: "确定", cancel: "取消" };

export const alert = (text: string, title = "", ok?: () => void): void =>
  saveConfirm({ title, text, button: [{ text: captions.ok, strong: true, onClick: ok }] });

export const confirm = (
  message: string,
  title = "",
  ok?: () => void,
  cancel?: () => void,
  okText = captions.ok,
  cancelText = captions.cancel,
): void =>
  saveConfirm({
    title,
    text: message,
    button: [
      { text: cancelText, onClick: cancel },
      { text: okText, strong: true, onClick: ok },
    ],
  });

/** The question as a promise: true for "yes", false for "no" and for a dialog closed by the back key. */
export const ask = (
  message: string,
  title = "",
  okText = captions.ok,
  cancelText = captions.cancel,
): Promise<boolean> =>
  new Promise((resolve) =>
    saveConfirm({
      title,
      text: message,
      button: [{ text: cancelText }, { text: okText, strong: true, onClick: () => resolve(true) }],
      onClose: () => resolve(false),
    }),
  );

/** Lets the core speak through these. */
export function installNotices(): void {
  notices.toast = toast;
  notices.alert = (text) => alert(text);
  notices.showPreloader = () => myApp.preloader.show();
  notices.hidePreloader = () => myApp.preloader.hide();
}
