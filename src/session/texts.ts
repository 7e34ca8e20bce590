/**
 * Translations. They are fetched as one package, cached in memory and applied to elements by attribute: `i18n` is the
 * resource id, `i18n-set` the target, `i18n-default` the fallback text.
 */

import { outlivePage } from "#core/owner";
import { get } from "#core/service";
import { CookieParser, parseJSON } from "#core/storage";
import { setLocalTexts } from "#session/localText";

/** Language code → resource id → text. */
type Resources = Record<string, Record<string, string>>;
interface Override {
  langCode: string;
  resourceId: string;
  message: string;
}

let download: Promise<void> | undefined;

/** Fetches the package once a run; after a failure the next caller tries again. */
export function getAllLocaleResource(): Promise<void> {
  if (sessionStorage.getItem("AllLocaleResource")) return Promise.resolve();
  download ??= outlivePage(() =>
    get<{ data?: Resources }>("HTTP_COMMON_GETRESOURCES", {
      packageName: "mobilejs",
      async: false,
    }),
  )
    .then((reply) => {
      if (reply?.data) sessionStorage.setItem("AllLocaleResource", JSON.stringify(reply.data));
    })
    .catch((failure) => console.info("texts not fetched", failure))
    .finally(() => {
      download = undefined;
    });
  return download;
}

/** The texts of the current language, as far as they are here. */
export function getLocaleResource(): Record<string, string> | undefined {
  return (stored<Resources>("PreLocaleResource") ?? merged())[getLangCode()];
}

/** The package with the company's own wordings laid over it. */
function merged(): Resources {
  const texts = stored<Resources>("AllLocaleResource") ?? {};
  for (const { langCode, resourceId, message } of stored<Override[]>("CorpLocaleResource") ?? [])
    texts[langCode] = { ...texts[langCode], [resourceId]: message };
  if (Object.keys(texts).length) sessionStorage.setItem("PreLocaleResource", JSON.stringify(texts));
  else void getAllLocaleResource();
  return texts;
}

const stored = <T>(key: string): T | undefined => parseJSON<T>(sessionStorage.getItem(key));

export function getLangCode(): string {
  const chosen = CookieParser.getCookie("langCode");
  if (chosen) return chosen;
  if (!navigator.language) return "zh-cn";
  CookieParser.setCookie("langCode", navigator.language);
  return navigator.language;
}

/** The text of a resource with {0}, {1} … filled in; falls back to the resource id. */
export function getLocaleMessage(key: string, ...params: unknown[]): string {
  const texts = key ? getLocaleResource() : undefined;
  if (!texts) return key;
  return (texts[key] ?? key)
    .replace(/\{(\d+)\}/g, (place, index) => (Number(index) < params.length ? String(params[index]) : place))
    .replace(/\{\{:[A-Za-z]+\}\}/g, "No Value");
}

/** Fetches the texts at the start and puts the buttons of the dialogs into the user's language. */
export async function startMultilingual(captions: { ok: string; cancel: string }): Promise<void> {
  await getAllLocaleResource();
  if (sessionStorage.getItem("AllLocaleResource")) setLocalTexts(getLocaleResource());
  const ids = { ok: "MC_Brisca_Bulletin_bulletinList_000040", cancel: "MC_Brisca_Orders_neworder_000150" };
  for (const button of ["ok", "cancel"] as const) {
    const text = getLocaleMessage(ids[button]);
    if (text !== ids[button]) captions[button] = text || captions[button];
  }
}

/** Puts the texts into the marked elements of the page, or of the given markup, which comes back changed. */
export async function runMessage(markup?: string): Promise<string | undefined> {
  await getAllLocaleResource();
  const holder = document.createElement("template");
  holder.innerHTML = markup ?? "";
  const root = markup === undefined ? document : holder.content;
  for (const element of root.querySelectorAll("[i18n]")) place(element);
  return markup === undefined ? undefined : holder.innerHTML;
}

function place(element: Element): void {
  const id = element.getAttribute("i18n") ?? "";
  const usual = element.getAttribute("i18n-default") ?? "";
  const text = getLocaleMessage(id);
  // A resource's id says nothing to the user.
  const shown = text === "" || (text === id && usual) ? usual : text;
  const target = element.getAttribute("i18n-set") || "html";
  if (target === "html") element.textContent = shown;
  else if (target === "append") element.append(shown);
  else if (target === "value") (element as HTMLInputElement).value = shown;
  else element.setAttribute(target, shown);
}
