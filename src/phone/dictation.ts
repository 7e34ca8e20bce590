/** Speech input. `dictate` listens once and resolves with the recognized text, which pages append to the field. */

import { requestPermission } from "#phone/permission";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";

export interface DictationSettings {
  /** Keeps listening through pauses. */
  continuous?: boolean;
  /** Requests the microphone permission first; otherwise the shell does. */
  askPermission?: boolean;
}

/** Effectively no timeout. */
const NO_END = 100_000_000;

/** The recognized text, or "" on failure (after a toast). */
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
 * The engine adds punctuation before or after each segment. Strips one mark per segment, preferring the last. A single
 * string is split into characters, so it loses all its marks.
 */
export const spoken = (heard: string | string[]): string => [...heard].map(withoutMark).join("");

const withoutMark = (piece: string): string =>
  /[。，？！]$/.test(piece) ? piece.slice(0, -1) : piece.replace(/^[。，？！]/, "");
