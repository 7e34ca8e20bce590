/**
 * Toasts, alerts and questions. Their texts may come from servers and pushes, so a text is always shown as text;
 * pass a template for anything richer. A question closes with its page, unanswered; a plain notice stays.
 */

import { html, nothing, render } from "lit-html";
import { notices } from "#core/notices";
import { currentOwner, owned, runTask, whenShown } from "#core/owner";
import { calm, myApp } from "#screen/app";
import { withoutDoubleTap } from "#screen/doubleTap";
import { icon } from "#screen/icons";
import { lines } from "#screen/lines";
import { addOverlay, type Overlay, removeOverlay, takeFocus } from "#screen/overlays";
import { showToast } from "#screen/toast";
import type { Part } from "#screen/views";

export { hideToast, toast } from "#screen/toast";

export interface DialogButton {
  text: string;
  strong?: boolean;
  onClick?: () => void;
}
export interface DialogOptions {
  title?: Part;
  text?: Part;
  button: DialogButton[];
  className?: string;
  /** Runs however the dialog went, after the tapped button's callback. */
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

/** A page that is covered asks when it is shown again. */
export const saveConfirm = (options: DialogOptions): void => void whenShown(() => openDialog(options));

function openDialog({ title, text, button, className = "", onClose }: DialogOptions): void {
  const el = document.createElement("div");
  el.className = `dialog ${className}`;
  el.setAttribute("role", "alertdialog");
  el.setAttribute("aria-label", (typeof title === "string" && title) || "提示");
  let tapped: DialogButton | undefined;
  const tap = (chosen: DialogButton) => {
    tapped ??= chosen;
    dialog.close(!calm());
  };
  render(
    html`<div class="dialog-inner">
        ${title ? html`<h2 class="dialog-title">${shown(title)}</h2>` : nothing}
        ${text ? html`<div class="dialog-text">${shown(text)}</div>` : nothing}
      </div>
      <div class="dialog-buttons">
        ${button.map(
          (one) => html`<button type="button" @click=${() => tap(one)}
            class="dialog-button ${one.strong ? "dialog-button-strong" : ""}">${one.text}</button>`,
        )}
      </div>`,
    el,
  );
  const dialog: OpenDialog & { open(animate?: boolean): void } = myApp.dialog.create({
    el,
    destroyOnClose: true,
    on: {
      open: () => {
        open.push(dialog);
        takeFocus(el);
      },
      close: () => {
        open.splice(open.indexOf(dialog), 1);
        finish();
      },
    },
  });
  const owner = currentOwner();
  const finish = () => {
    removeOverlay(overlay);
    runTask({ owner }, () => {
      tapped?.onClick?.();
      onClose?.();
    });
  };
  const overlay: Overlay = {
    el,
    isDialog: true,
    outlivesPage: button.length === 1 && !button[0]?.onClick,
    onEscape: closeDialog,
    close: () => {
      // A dialog that is still queued behind another one fires no close event.
      const isQueued = !open.includes(dialog);
      dialog.close(!calm());
      if (isQueued) finish();
    },
  };
  addOverlay(overlay);
  dialog.open(!calm());
  withoutDoubleTap(el);
}

const shown = (text: Part): Part => (typeof text === "string" ? lines(text) : text);

/** Default button captions. */
export const captions = { ok: "确定", cancel: "取消" };

export const alert = (text: Part, title: Part = "", ok?: () => void): void =>
  saveConfirm({ title, text, button: [{ text: captions.ok, strong: true, onClick: ok }] });

/** An alert as a promise, for when the code must wait until the user has read it. */
export const inform = (text: Part): Promise<void> =>
  owned(
    () =>
      new Promise((resolve) => {
        saveConfirm({ text, button: [{ text: captions.ok, strong: true }], onClose: resolve });
      }),
  );

/** A question behind a warning sign. With only a callback it asks about a deletion. */
export function confirm(ok: () => void): void;
export function confirm(
  message: Part,
  title?: Part,
  ok?: () => void,
  cancel?: () => void,
  okText?: string,
  cancelText?: string,
): void;
export function confirm(
  message: Part | (() => void),
  title: Part = "",
  ok?: () => void,
  cancel?: () => void,
  okText = captions.ok,
  cancelText = captions.cancel,
): void {
  if (typeof message === "function") confirm("确定要删除么？", "", message);
  else question(message, title, { text: okText, onClick: ok }, { text: cancelText, onClick: cancel });
}

/** The question as a promise: true for "yes", false for "no" and for a dialog closed by the back key. */
export const ask = (
  message: Part,
  title: Part = "",
  okText = captions.ok,
  cancelText = captions.cancel,
): Promise<boolean> =>
  owned(
    () =>
      new Promise((resolve) => {
        const yes = { text: okText, onClick: () => resolve(true) };
        question(message, title, yes, { text: cancelText }, () => resolve(false));
      }),
  );

/** Before a step that cannot be taken back: "是否取消？", "确认删除？". */
export const confirmCaution = (question: string, okText?: string): Promise<boolean> =>
  ask("请谨慎操作", question, okText);

/** The safe answer is the strong one, and that of the back key. */
const askCaution = (text: string, goOn: string): Promise<boolean> =>
  owned(
    () =>
      new Promise((resolve) => {
        saveConfirm({
          title: icon("warning", "dialog-sign"),
          text,
          button: [
            { text: goOn, onClick: () => resolve(true) },
            { text: captions.cancel, strong: true },
          ],
          onClose: () => resolve(false),
        });
      }),
  );

const question = (text: Part, title: Part, yes: DialogButton, no: DialogButton, onClose?: () => void): void =>
  saveConfirm({
    title: title ? html`${icon("warning")}${title}` : icon("warning", "dialog-sign"),
    text,
    button: [no, { ...yes, strong: true }],
    onClose,
  });

/** Connects the core's notices to these dialogs. */
export function installNotices(): void {
  notices.toast = showToast;
  notices.alert = (text) => alert(text);
  notices.askCaution = askCaution;
  notices.showPreloader = () => myApp.preloader.show();
  notices.hidePreloader = () => myApp.preloader.hide();
}
