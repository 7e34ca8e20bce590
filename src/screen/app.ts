/**
 * The widget kit, made once at start. `myApp` is for the modules of this folder; pages use what they offer:
 * `toast`, `confirm`, `openLayer`, `pickDate` and so on.
 */
import Dialog from "framework7/components/dialog";
import Popup from "framework7/components/popup";
import Preloader from "framework7/components/preloader";
import Framework7 from "framework7/lite";
import type { Framework7Plugin } from "framework7/types";

Framework7.use([Dialog, Popup, Preloader]);

export const calm = (): boolean => matchMedia("(prefers-reduced-motion: reduce)").matches;

export let myApp: Framework7;

/** The kit would compute palettes for a dozen colours; this app's one palette is in its styles. */
class Kit extends Framework7 {
  setColors(): void {}
}

/** Creates the kit over the start page. */
export function createApp(): void {
  myApp = new Kit({
    el: "#app",
    name: "",
    theme: "ios",
    iosTranslucentBars: false,
    iosTranslucentModals: false,
    darkMode: false,
    dialog: { title: "", buttonOk: "确定", buttonCancel: "取消" },
  });
  // The kit lets a finger slide from one dialog button to another. If the phone cancels such a touch, for an incoming call
  // perhaps, the next tap anywhere clicks the last of these buttons. So the kit never gets to see the moves.
  const hideFromKit = (move: TouchEvent) =>
    (move.target as Element).closest(".dialog-button") && move.stopPropagation();
  document.addEventListener("touchmove", hideFromKit, true);
}

/** Adds a widget of the kit that the start doesn't need. */
export function addWidget(widget: Framework7Plugin): void {
  const kit = Framework7 as unknown as { loadModule(widget: Framework7Plugin): void };
  kit.loadModule(widget);
}
