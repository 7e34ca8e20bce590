/**
 * Toasts and dialogs for standalone pages, such as a shared link: styled by `dialogs.css`, without the widget kit.
 * Strings are shown as text; pass elements for anything richer.
 */
import { lines } from "#screen/lines";

export interface JqAlertParam {
  title?: string;
  content?: string | Node;
  /** Asks for a line of text, in place of `content`. */
  prompt?: string;
  yestext?: string;
  /** There is no second button without it. */
  notext?: string;
  /** Called with the typed text. */
  yesfn?: (typed: string) => void;
  nofn?: () => void;
  /** A tap beside the box closes it; on unless it is false. */
  click_bg?: boolean;
}

/** How long a layer stays after it was answered, and how long a toast takes to fade. */
const LINGER = 300;
const TOAST_TIME = 2000;

export function jqalert(param: JqAlertParam): void {
  const { title, content = "", prompt, yestext = "确认", notext, yesfn, nofn, click_bg = true } = param;
  const field = Object.assign(document.createElement("input"), { type: "text", className: "prompt-text" });
  field.setAttribute("aria-label", prompt ?? "");
  const body = prompt ? [lines(prompt), field] : [typeof content === "string" ? lines(content) : content];

  let isAnswered = false;
  const answer = (step?: () => void, wait = LINGER) => {
    if (isAnswered) return;
    isAnswered = true;
    if (wait) setTimeout(() => layer.remove(), wait);
    else layer.remove();
    step?.();
  };
  const button = (text: string, className: string, step: () => void) => {
    const made = make("button", `dialog-button ${className}`, text);
    made.onclick = step;
    return made;
  };
  const box = make(
    "div",
    "alert",
    ...(title ? [make("h2", "dialog-title", title)] : []),
    make("div", "dialog-text", ...body),
    make(
      "div",
      "dialog-buttons",
      ...(notext ? [button(notext, "", () => answer(nofn, 0))] : []),
      button(yestext, "dialog-button-strong", () => answer(() => yesfn?.(field.value))),
    ),
  );
  box.setAttribute("role", "alertdialog");
  box.setAttribute("aria-label", title || "提示");
  const layer = make("div", "", box);
  layer.id = "jq-alert";
  layer.onclick = ({ target }) => {
    if (click_bg && target === layer) answer();
  };
  document.body.append(layer);
}

export function jqtoast(text: string, ms = 0): void {
  if (!text) return void jqalert({ title: "提示", content: "提示文字不能为空", yestext: "确定" });
  const toast = make("div", "toast jq-toast", make("div", "toast-text", lines(text)));
  toast.setAttribute("role", "status");
  document.body.append(toast);
  // Force a layout, or it would appear at once instead of fading in.
  void toast.offsetWidth;
  toast.classList.add("modal-in");
  setTimeout(fadeToasts, ms || TOAST_TIME);
}

/** Later toasts are hidden with the first, or they would overlap. */
function fadeToasts(): void {
  for (const toast of document.querySelectorAll(".jq-toast")) {
    toast.classList.remove("modal-in");
    setTimeout(() => toast.remove(), LINGER);
  }
}

function make(tag: string, className: string, ...inner: (string | Node)[]): HTMLElement {
  const el = document.createElement(tag);
  el.className = className;
  el.append(...inner);
  return el;
}
