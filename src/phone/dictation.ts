/**
 * Speaking instead of typing. `dictate` listens once and hands the words to whoever asked; pages put them at the
 * end of the text that is there.
 */

import { requestPermission } from "#phone/permission";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";

export interface DictationSettings {
  /** Goes on through pauses, for as long as the user speaks. */
  continuous?: boolean;
  /** Asks for the microphone first; without it the shell sees to that. */
  askPermission?: boolean;
}

/** As long as the shell lets anybody speak. */
const NO_END = 100_000_000;

/** The words that were said, "" when there are none to be had; the user knows why. */
export async function dictate({ continuous, askPermission }: DictationSettings = {}): Promise<string> {
  const phone = shell();
  if (!phone) {
    toast("请在APP中使用该功能!", "error");
    return "";
  }
  if (askPermission && !(await requestPermission("audio"))) return "";
  const options = continuous ? { continuous, timeout: NO_END } : {};
  try {
    return spoken(await phone.speech.startRecognize({ engine: "iFly", ...options }));
  } catch {
    phone.nativeUI.toast("语言识别失败了！", { duration: "long" });
    return "";
  }
}

/**
 * The engine sets a mark before or after each piece of what it heard. One goes, the last before the first. A
 * single text counts as its characters, so all its marks go.
 */
export const spoken = (heard: string | string[]): string => [...heard].map(withoutMark).join("");

const withoutMark = (piece: string): string =>
  /[。，？！]$/.test(piece) ? piece.slice(0, -1) : piece.replace(/^[。，？！]/, "");
