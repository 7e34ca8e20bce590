/** What the app runs in: the phone shell's web view, the chat app's browser, or a plain one. */

const userAgent = typeof navigator === "undefined" ? "" : (navigator.userAgent ?? "");

// A tablet asks for desktop pages and then calls itself a Macintosh; only its touch screen tells.
const isTablet = /Macintosh/.test(userAgent) && navigator.maxTouchPoints > 1;

export const isAndroid = /Android/i.test(userAgent);
export const isIOS = /iPhone|iPad|iPod/i.test(userAgent) || isTablet;

/** True inside the phone shell, which puts its bridge on the window before the page loads. */
export function isApp(): boolean {
  return Boolean((globalThis as { phoneShell?: unknown }).phoneShell);
}

/** True in the chat app's browser. */
export function isWeiXin(): boolean {
  return /MicroMessenger/i.test(userAgent);
}
