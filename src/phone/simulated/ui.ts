/** The simulated phone's own dialogs: they look unlike the app's, as a phone's do. */
const STYLE = `
.phone-toast { position: fixed; z-index: 30000; left: 50%; bottom: 12%; transform: translateX(-50%);
  max-width: 80%; padding: 10px 18px; border-radius: 22px; background: #2b2f36; color: #fff; font-size: 15px; }
.phone-dialog { width: min(300px, 80%); padding: 20px; border: 0; border-radius: 4px; font: inherit; }
.phone-scanner { width: 100%; height: 100%; color: #fff; }
.phone-dialog::backdrop { background: #0006; }
.phone-dialog menu { display: flex; flex-wrap: wrap; justify-content: flex-end; gap: 0 24px; margin: 20px 0 0; padding: 0; }
.phone-dialog button { min-height: 40px; color: #00796b; }`;

const sheet = new CSSStyleSheet();
sheet.replaceSync(STYLE);
document.adoptedStyleSheets = [...document.adoptedStyleSheets, sheet];

const element = (tag: string, className: string, text = ""): HTMLElement =>
  Object.assign(document.createElement(tag), { className, textContent: text });

export function showToast(text: string): void {
  const toast = element("div", "phone-toast", text);
  document.body.append(toast);
  setTimeout(() => toast.remove(), 2000);
}

export function showScanner(area: HTMLElement, onTap: () => void): { close(): void } {
  const picture = element("button", "phone-scanner", "（点击模拟扫码）");
  picture.addEventListener("click", onTap);
  area.append(picture);
  return { close: () => picture.remove() };
}

let waiting: HTMLElement | undefined;
export function showWaiting(text: string): void {
  waiting?.remove();
  waiting = text ? element("div", "phone-toast", text) : undefined;
  if (waiting) document.body.append(waiting);
}

/** Resolves with the tapped button's index, or -1 if dismissed. */
export function askNatively(text: string, title: string, buttons: string[]): Promise<number> {
  const dialog = element("dialog", "phone-dialog") as HTMLDialogElement;
  const choices = element("menu", "");
  dialog.append(element("b", "", title), element("p", "", text), choices);
  document.body.append(dialog);
  dialog.showModal();
  return new Promise((resolve) => {
    buttons.forEach((caption, index) => {
      const button = element("button", "", caption);
      button.addEventListener("click", () => dialog.close(String(index)));
      choices.append(button);
    });
    dialog.addEventListener("close", () => {
      dialog.remove();
      resolve(dialog.returnValue === "" ? -1 : Number(dialog.returnValue));
    });
  });
}
