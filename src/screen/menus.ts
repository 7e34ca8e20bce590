/** Menus: the title menu, which switches what a list shows, and the action sheet. */
import { html, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";
import { askLayer } from "#screen/layer";
import { listRow, type Part, rows } from "#screen/views";

/** The entries: labels by key, or pairs if the keys are numbers, whose order an object doesn't keep. */
export type Entries<K extends string> = Record<K, Part> | readonly (readonly [key: K, text: Part])[];

const pairs = <K extends string>(entries: Entries<K>) =>
  (Array.isArray(entries) ? entries : Object.entries(entries)) as readonly [K, Part][];

export interface TitleMenuOptions<K extends string> {
  /** With a single entry it is a plain title. */
  entries: Entries<K>;
  chosen: K;
  choose: (key: K) => void;
  /** In place of the chosen entry's text. */
  title?: string;
  className?: string;
}

/** "全部客户 ▾", for the middle of the top bar. */
export function titleMenu<K extends string>(options: TitleMenuOptions<K>): TemplateResult {
  const { chosen, className = "" } = options;
  const entries = pairs(options.entries);
  const text = options.title ?? entries.find(([key]) => key === chosen)?.[1];
  const title = html`<h1 class="topbar-title ${className}">${text}</h1>`;
  if (entries.length < 2) return title;
  return html`
    <button type="button" class="title-menu" aria-haspopup="menu" aria-expanded="false"
      @click=${(event: Event) => openTitleMenu(event.currentTarget as Element, options)}>${title}${icon("icon-dropdown")}</button>`;
}

async function openTitleMenu<K extends string>(button: Element, options: TitleMenuOptions<K>): Promise<void> {
  button.setAttribute("aria-expanded", "true");
  const key = await askLayer<K>({
    kind: "cover",
    className: "title-menu-layer",
    view: (answer, layer) => html`
      <div class="title-menu-shade" @click=${() => layer.close()}></div>
      ${menuRows(options.entries, answer, options.chosen)}`,
  });
  button.setAttribute("aria-expanded", "false");
  if (key && key !== options.chosen) options.choose(key);
}

/** Entries that destroy something are red. */
const DESTRUCTIVE = /^(删除|作废|停用|清空)/;

/** Offers the entries in a bottom sheet; resolves with nothing when it is closed without a choice. */
export const askMenu = <K extends string>(
  entries: Entries<K>,
  title = "",
  { isCancelRed = false } = {},
): Promise<K | undefined> =>
  askLayer<K>({
    kind: "sheet",
    className: `menu-sheet ${isCancelRed ? "menu-cancel-red" : ""}`,
    view: (answer, layer) => html`
      ${title ? html`<h2>${title}</h2>` : ""}
      ${menuRows(entries, answer)}
      <button type="button" class="menu-cancel" @click=${() => layer.close()}>取消</button>`,
  });

const menuRows = <K extends string>(entries: Entries<K>, answer: (key: K) => void, chosen?: K) =>
  rows(
    pairs(entries).map(([key, text]) =>
      listRow({
        title: text,
        onClick: () => answer(key),
        arrow: false,
        after: key === chosen ? icon("done") : "",
        className:
          key === chosen ? "active" : typeof text === "string" && DESTRUCTIVE.test(text) ? "menu-danger" : "",
      }),
    ),
    "menu-rows",
  );
