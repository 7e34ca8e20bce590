/**
 * The shared view functions that screens are built from, so that all look alike. Each maps data to markup; strings are
 * always escaped.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import type { Maybe } from "#core/nullable";
import { DASH, isMissing } from "#core/texts";
import { figure } from "#screen/helpers/amounts";
import { type EmptyTip, emptytip as plainTip } from "#screen/helpers/empty";
import { icon } from "#screen/icons";
import { leavePage } from "#screen/leave";

export type Part = TemplateResult | string | number | typeof nothing | null | undefined | Part[];
type Tap = (event: Event) => void;

export interface BarButton {
  text?: Part;
  icon?: string;
  /** The accessible name of an icon-only button. */
  label?: string;
  onClick: Tap;
  id?: string;
  className?: string;
  hidden?: boolean;
}

/** "取消" is grey wherever it stands. */
const cancelClass = (text: unknown): string => (text === "取消" ? "is-cancel" : "");

const barButton = ({ text, icon: glyph, label, onClick, id, className = "", hidden }: BarButton) =>
  hidden
    ? nothing
    : html`<button type="button" class="topbar-button ${className} ${cancelClass(text)}" id=${id || nothing} aria-label=${label ?? nothing} @click=${onClick}>
        ${glyph ? icon(glyph) : nothing}${text}
      </button>`;

export interface NavbarOptions {
  title: Part;
  /** False hides the arrow, as on tab roots. What it does is the page's `backRule`. */
  back?: boolean;
  /** Only for a bar inside a layer, which has no `backRule`: what its arrow does. */
  onLayerBack?: () => void;
  /** In place of the arrow, such as "取消". */
  left?: BarButton;
  right?: BarButton[];
  /** In place of the title, such as a search field or a switch. */
  center?: Part;
}

/** The bar at the top: back, title, up to two buttons. */
export const navbar = ({ title, back = true, onLayerBack, left, right = [], center }: NavbarOptions) => html`
  <header class="topbar">
    <div class="topbar-left">
      ${
        left
          ? barButton(left)
          : back
            ? html`<button type="button" class="topbar-button back" aria-label="返回" @click=${onLayerBack ?? (() => leavePage("button"))}>
                ${icon("back")}
              </button>`
            : nothing
      }
    </div>
    ${center ?? html`<h1 class="topbar-title">${title}</h1>`}
    <div class="topbar-right">${right.map(barButton)}</div>
  </header>`;

/** The scrolling middle of a page. */
export const content = (inner: Part, className = "", id = "") =>
  html`<main class="page-content ${className}" tabindex="0" id=${id || nothing}>${inner}</main>`;

export interface RowOptions {
  title: Part;
  /** Smaller lines below the title; empty ones are left out. */
  lines?: Part[];
  /** At the right end of the title's line, such as a tag or an amount. */
  after?: Part;
  media?: Part;
  onClick?: Tap;
  /** The chevron; shown by default if there is an `onClick`. */
  arrow?: boolean;
  /** Tags below the lines. No buttons: the row itself is one. */
  footer?: Part;
  /** A second action, at the right end of the row in place of the arrow. */
  button?: { text: Part; label?: string; onClick: Tap };
  id?: Maybe<string>;
  className?: string;
  /** In front of the row: a check box of a selection. */
  select?: Part;
  /** Outside the tappable part: buttons below the row, or what swiping it to the left reveals. */
  aside?: Part;
}

/** One record of a list. */
export const listRow = (row: RowOptions) => {
  const inner = html`
    ${row.select}
    ${row.media ? html`<span class="row-media">${row.media}</span>` : nothing}
    <span class="row-body">
      <span class="row-head"><span class="row-title">${titleOf(row.title)}</span>${row.after ? html`<span class="row-after">${row.after}</span>` : nothing}</span>
      ${row.lines?.filter(isShown).map((line) => html`<span class="row-line">${line}</span>`)}
      ${row.footer ? html`<span class="row-footer">${row.footer}</span>` : nothing}
    </span>
    ${!row.button && (row.arrow ?? row.onClick) ? html`<span class="row-arrow">${icon("forward")}</span>` : nothing}`;
  const className = `row ${row.button ? "row-with-button" : ""} ${row.className ?? ""}`;
  const aside = row.button
    ? html`<button type="button" class="row-button" aria-label=${row.button.label ?? nothing} @click=${row.button.onClick}>${row.button.text}</button>${row.aside}`
    : row.aside;
  return row.onClick
    ? html`<li class=${className} id=${row.id || nothing}><div class="row-tap" role="button" tabindex="0" @click=${row.onClick} @keydown=${onEnter}>${inner}</div>${aside}</li>`
    : html`<li class=${className} id=${row.id || nothing}><div class="row-tap">${inner}</div>${aside}</li>`;
};

const hasNoValue = (value: Part): boolean => value === nothing || isMissing(value);

/** What can be tapped needs a text, even if its record has no name. */
export const titleOf = (name: Part): Part => (hasNoValue(name) ? DASH : name);

const isShown = (part: Part): boolean =>
  part !== "" && part !== null && part !== undefined && part !== nothing;
const onEnter = (event: KeyboardEvent) => {
  if (event.key === "Enter" && event.target === event.currentTarget)
    (event.currentTarget as HTMLElement).click();
};

export const rows = (items: Part, className = "", id = "") =>
  html`<ul class="rows ${className}" id=${id || nothing}>${items}</ul>`;

/** A white block of its own, with or without a heading. */
export const section = (title: Part, inner: Part, after?: Part, className = "") => html`
  <section class="block ${className}">
    ${isShown(title) || isShown(after) ? html`<header class="block-head"><h2>${title}</h2>${after ? html`<span class="block-after">${after}</span>` : nothing}</header>` : nothing}
    ${inner}
  </section>`;

/** A section that a tap on its heading opens and closes. */
export const foldingSection = (title: Part, inner: Part, startsOpen = true) => html`
  <details class="block block-folding" ?open=${startsOpen}>
    <summary class="block-head"><h2>${title}</h2>${icon("icon-dropdown")}</summary>
    ${inner}
  </details>`;

/** Where only figures stand: numbers are grouped and a missing one is a dash. Markup passes as it is. */
export const asFigure = (value: Part): Part =>
  value === nothing || (value && typeof value === "object") ? value : figure(value);

/** A few figures side by side, each above its label. */
export const figureStrip = (figures: Record<string, Part>, className = "") => html`
  <span class="figure-strip ${className}">${Object.entries(figures).map(
    ([label, value]) => html`<span><b class="num">${asFigure(value)}</b><small>${label}</small></span>`,
  )}</span>`;

/** A read-only label and value, for detail pages. An empty value shows as a dash. */
export const fact = (label: Part, value: Part, className = "") => html`
  <div class="fact ${className}"><span class="fact-label">${label}</span><span class="fact-value">${value}</span></div>`;

/** Values by their labels; a missing one shows as a dash. */
export const facts = (values: Record<string, Part>): Part[] =>
  Object.entries(values).map(([label, value]) => fact(label, hasNoValue(value) ? "" : value));

/** The same, without the missing ones. */
export const knownFacts = (values: Record<string, Part>): Part[] =>
  Object.entries(values).flatMap(([label, value]) => (hasNoValue(value) ? [] : [fact(label, value)]));

export interface FormRowOptions {
  label: Part;
  required?: boolean;
  /** The field itself; or, with `onClick`, the shown choice. */
  field: Part;
  onClick?: Tap;
  placeholder?: string;
  id?: string;
  /** The field below its label, over the whole width. */
  wide?: boolean;
  /** The field holds several controls, so a tap on the label must not go to the first one. */
  group?: boolean;
  hint?: Part;
  /** What is wrong with the value. */
  error?: Maybe<string | false>;
  disabled?: boolean;
}

/** Follows the label of a field that must be filled in. */
export const requiredStar = (isRequired: Maybe<boolean>) =>
  isRequired ? html`<b class="form-star" aria-label="必填">*</b>` : nothing;

/** A line of a form: a field to type in, or a choice that opens a picker. */
export const formRow = ({
  label,
  required,
  field,
  onClick,
  placeholder = "请选择",
  id,
  wide,
  group,
  hint,
  error,
  disabled,
}: FormRowOptions) => {
  const note = hint ? html`<small class="form-hint">${hint}</small>` : nothing;
  // A wide row has room for the hint beside its label.
  const head = html`<span class="form-label">${label}${requiredStar(required)}</span>${wide ? note : nothing}`;
  const fault = error ? html`<small class="form-error" role="alert">${error}</small>` : nothing;
  const foot = html`${wide ? nothing : note}${fault}`;
  const className = `form-row ${wide ? "form-row-wide" : ""} ${disabled ? "form-row-off" : ""}`;
  if (group)
    return html`<div class=${className} id=${id || nothing} role="group">${head}<div class="form-field">${field}</div>${foot}</div>`;
  return onClick && !disabled
    ? html`<div class="${className} form-row-choice" id=${id || nothing} role="button" tabindex="0" @click=${onClick} @keydown=${onEnter}>
        ${head}<span class="form-field ${isShown(field) ? "" : "form-empty"}">${isShown(field) ? field : placeholder}</span>
        <span class="row-arrow">${icon("forward")}</span>${foot}
      </div>`
    : html`<label class=${className} id=${id || nothing}>${head}<span class="form-field">${field}</span>${foot}</label>`;
};

export interface SwitchOptions {
  /** The accessible name; the visible label is the row's. */
  label: Maybe<string>;
  isOn: boolean;
  turn: () => void;
  /** Looks disabled but still takes taps, so that it can explain why. */
  isFixed?: boolean;
}

/** The switch of a `formRow`; a tap anywhere on the row toggles it. */
export const switchField = ({ label, isOn, turn, isFixed = false }: SwitchOptions) =>
  html`<button type="button" class="switch" role="switch" aria-label=${label} aria-checked=${isOn} aria-disabled=${isFixed} @click=${turn}></button>`;

export type Tone = "blue" | "green" | "orange" | "red" | "grey";
/** A status tag. */
export const tag = (text: Part, tone: Tone = "blue") => html`<span class="tag tag-${tone}">${text}</span>`;

export interface ActionButton {
  text: Part;
  onClick: Tap;
  kind?: "main" | "plain" | "danger";
  id?: string;
  className?: string;
  disabled?: boolean;
  /** Shows a spinner and ignores taps. */
  busy?: boolean;
  hidden?: boolean;
}

export const button = ({
  text,
  onClick,
  kind = "main",
  id,
  className = "",
  disabled,
  busy,
  hidden,
}: ActionButton) =>
  hidden
    ? nothing
    : html`<button type="button" class="action action-${kind} ${className} ${cancelClass(text)}" id=${id || nothing} ?disabled=${disabled || busy} @click=${onClick}>
        ${busy ? html`<span class="loader loader-small"></span>` : nothing}${text}
      </button>`;

/** The bottom bar with a page's main actions. */
export const bottomBar = (buttons: ActionButton[], left?: Part, className = "") =>
  buttons.some((one) => !one.hidden) || left
    ? html`<footer class="bottom-bar ${className}">${left}${buttons.map(button)}</footer>`
    : nothing;

export interface TabOption<K = string> {
  key: K;
  text: Part;
  badge?: number;
  /** A tap on the active tab chooses it again. */
  reloads?: boolean;
  id?: string;
}
/** A strip of tabs inside a page. */
export const tabStrip = <K>(
  tabs: TabOption<K>[],
  active: K,
  choose: (key: K) => void,
  className = "",
) => html`
  <div class="tab-strip ui-tabbar ${className}" role="tablist">
    ${tabs.map(
      ({
        key,
        text,
        badge,
        reloads,
        id,
      }) => html`<button type="button" role="tab" class="ui-tab-link ${key === active ? "active" : ""}" id=${id || nothing}
        aria-selected=${key === active} @click=${() => (reloads || key !== active) && choose(key)}>${titleOf(text)}${badge ? html`<span class="badge">${badge > 99 ? "99+" : badge}</span>` : nothing}</button>`,
    )}
  </div>`;

export interface EmptyOptions extends Omit<EmptyTip, "below"> {
  action?: ActionButton;
}
/** The empty state of a list. */
export const emptytip = ({ action, ...tip }: EmptyOptions = {}) =>
  plainTip({ ...tip, below: action && button({ kind: "plain", ...action }) });

/** Skeleton rows, shown while a list's first page loads. */
export const skeletonRows = (count = 6) => html`
  <ul class="rows skeleton" role="status" aria-label="加载中">${Array.from({ length: count }, () => html`<li class="row" aria-hidden="true"><span class="row-tap"><span class="row-body"><i></i><i></i></span></span></li>`)}</ul>`;

export const loader = (text: Part = "加载中") =>
  html`<div class="loader-line" role="status"><span class="loader loader-small"></span>${text}</div>`;
