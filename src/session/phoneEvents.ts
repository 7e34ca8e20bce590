/** Ties the running app to the phone: back key, network, keyboard, push messages, position, version. */

import { requestPermission } from "#phone/permission";
import { globalPosition } from "#phone/position";
import { connection, type PhoneShell, shell } from "#phone/shell";
import { parseAddress } from "#screen/address";
import type { PageRecord } from "#screen/page";
import { stackHooks } from "#screen/stack";
import { pressBack } from "#session/backKey";
import { showOffline } from "#session/offline";
import { listenForPushes } from "#session/push";
import { checkVersion } from "#session/versionCheck";

/** The version reported by the development shell, which never checks for updates. */
const DEVELOPMENT = "0.0.1";

/** Once, as soon as the shell is there. */
export function plusReady(): void {
  const phone = shell()!;
  document.addEventListener("netchange", () => showOffline(isOffline(phone)));
  phone.webview.setStyle({ scrollIndicator: "none" });
  phone.key.addEventListener("backbutton", pressBack);
  if (phone.runtime.version !== DEVELOPMENT) void checkVersion(phone);
  listenForPushes(phone);
  if (phone.os.name === "Android") makeRoomForKeyboard();
  stackHooks.beforeInit = refreshPosition;
}

function isOffline({ networkinfo }: PhoneShell): boolean {
  const { CONNECTION_NONE, CONNECTION_UNKNOW } = connection;
  return [CONNECTION_NONE, CONNECTION_UNKNOW].includes(networkinfo.getCurrentType() as never);
}

/** Pickers, which come and go quickly, and pages that take the position themselves. */
const WITHOUT_POSITION = [
  ...["newAgentGoodOptions", "NewActivityOptions", "newAgentOptions", "tree", "selectAddress"],
  ...["referVisitCustomer", "signAdd"],
];

/** While a page starts, its forms and photos get a fresh position to read. */
async function refreshPosition({ url }: PageRecord): Promise<void> {
  const file = parseAddress(url).path.split("/").at(-1)!;
  if (!WITHOUT_POSITION.includes(file) && (await requestPermission("map"))) globalPosition.refresh();
}

const KEYBOARD_SETTLES = 300;

/** The keyboard halves the window, so elements marked `keyboard-hide` are hidden. */
function makeRoomForKeyboard(): void {
  const whole = window.innerHeight;
  window.addEventListener("resize", () => {
    setTimeout(() => {
      const isOpen = document.body.clientHeight <= whole * 0.75;
      document.body.classList.toggle("keyboard-open", isOpen);
    }, KEYBOARD_SETTLES);
  });
}
