/** The texts of the login screen and the tab bar in the chosen language. Chinese is built in. */

let texts: Record<string, string> = {};

export function setLocalTexts(chosen: Record<string, string> = {}): void {
  texts = chosen;
}

/** `id` is the resource id without its common prefix. */
export const localText = (id: string, fallback: string): string => texts[`MC_Brisca_${id}`] || fallback;
