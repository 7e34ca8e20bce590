/** Handles the document events through which pages trigger app-wide actions. */
import { outlivePage } from "#core/owner";
import { getValueFromLocalStorage } from "#core/storage";
import { pressBack } from "#session/backKey";
import { answerBrowserBack, askBeforeUnload } from "#session/browserBack";

export function answerDocumentEvents(): void {
  /** A press of the back key, or the browser's Back. */
  listen("backEvent", pressBack);
  answerBrowserBack();
  askBeforeUnload();
  /** The unread announcements may have changed: "messageCount" follows with their number. */
  listen("messageChange", async () => (await import("#session/messageCount")).countMessages());
  /** Another theme was chosen. */
  listen("themeChange", applyTheme);
}

/** The answer isn't cut off when the page that raised the event is left. */
const listen = (type: string, answer: () => unknown): void =>
  document.addEventListener(type, () => void outlivePage(answer));

/** Only a stylesheet of the app's own origin: another's could read what is typed. */
function applyTheme(): void {
  const stored = getValueFromLocalStorage("currentThemeUrl");
  if (!stored) return;
  const { href, origin } = new URL(stored, document.baseURI);
  if (origin !== location.origin) return;
  const link = Object.assign(document.createElement("link"), {
    id: "dynamic-style",
    rel: "stylesheet",
    href,
  });
  document.head.append(link);
}
