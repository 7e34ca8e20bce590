/**
 * In a browser, Back does what the phone's back key does. The app keeps some entries of its own in the browser's history
 * and numbers them in their `state`: each Back uses one up, and the next tap adds what is missing.
 */
import { shell } from "#phone/shell";
import { mainView } from "#screen/stack";
import { hasHeldPages } from "#session/tabs";

/** So many times the user can go back without a tap in between. */
const ENTRIES = 5;

/** The number of the current entry; 0 is the one that opened the app. */
export const historyEntry = (): number => Number(history.state ?? 0);
let current = 0;

const isInBrowser = (): boolean => shell()?.key.isBrowsersBack ?? !shell();

export function answerBrowserBack(): void {
  current = historyEntry();
  // Browsers skip entries that were added without a tap.
  const addEntries = () => {
    while (isInBrowser() && current < ENTRIES) history.pushState(++current, "");
  };
  window.addEventListener("click", addEntries, true);
  window.addEventListener("popstate", () => {
    const isBack = historyEntry() < current;
    current = historyEntry();
    if (isBack) document.dispatchEvent(new Event("backEvent"));
  });
}

/** Makes the browser ask before a reload, a closed tab or another address loses what was typed. */
export function askBeforeUnload(): void {
  window.addEventListener("beforeunload", (event) => {
    // Older browsers go by this, not by `preventDefault`.
    if (isInBrowser() && (mainView()?.isInUse || hasHeldPages())) event.returnValue = true;
  });
}

/**
 * Returns to the first entry: from there the next Back leaves the app, unless the user taps something before. In the chat
 * app's browser it closes the window, which the app can't do itself.
 */
export function letBackLeave(): void {
  if (current > 0) history.go(-current);
  current = 0;
}
