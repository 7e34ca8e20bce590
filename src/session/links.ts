/** Opens external links, and delivers scanned codes. */

import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";
import { unchecked } from "#screen/links";
import { hasPage } from "#screen/loader";
import { mainView, openPage } from "#screen/stack";

/** Validates a URL before it is opened: menus, messages and announcements carry untrusted input. */
export function webAddress(text: string): URL | undefined {
  try {
    const address = new URL(text);
    return /^https?:$/.test(address.protocol) ? address : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Opens one of the app's pages or an outside address. On the phone an outside page is shown inside the app,
 * from where the back key returns; a browser goes there with its whole window.
 */
export async function clicked(url: string, isOuter = false, activeType = ""): Promise<void> {
  if (!isOuter && hasPage(url)) return openPage(unchecked(url));
  const address = webAddress(url);
  if (!address) return void toast("链接地址无效");
  if (!shell()) return location.assign(address);
  const query = `outsideurl=${encodeURIComponent(url)}&activeType=${encodeURIComponent(activeType)}`;
  await openPage(`pages/externalPage?${query}`);
}

/** Hands a scanned code to the page that asked for it; the scanner has been left by then. */
export function scaned(_type: unknown, result: string, _file?: unknown): void {
  shell()?.nativeUI.toast("扫码成功!", { duration: "short" });
  const asker = mainView()?.currentPage as { pageGetScanData?(result: string): void } | undefined;
  asker?.pageGetScanData?.(result);
}
