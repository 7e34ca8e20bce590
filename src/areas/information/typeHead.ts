/** The header of a list with types: the title menu and the tab strip select the same type. */

import { html, nothing, type TemplateResult } from "lit-html";
import { guard } from "lit-html/directives/guard.js";
import { ref } from "lit-html/directives/ref.js";
import type { Maybe } from "#core/nullable";
import { titleMenu } from "#screen/menus";
import { type BarButton, navbar, tabStrip } from "#screen/views";

/** The "all types" entry. */
export const ALL = "-1";

export interface TypeHeadOptions {
  title: string;
  /** Id and name of each. */
  types: readonly (readonly [id: Maybe<string>, name: Maybe<string>])[];
  chosen: string;
  choose: (id: string) => void;
  right?: BarButton[];
}

export function typeHead({ title, types, chosen, choose, right }: TypeHeadOptions): TemplateResult {
  const entries = [
    [ALL, "全部"] as const,
    ...types.flatMap(([id, name]) => (id ? [[id, name ?? ""] as const] : [])),
  ];
  const strip = () => html`
    <div ${ref(showChosen())}>${tabStrip(
      entries.map(([key, text]) => ({ key, text })),
      chosen,
      choose,
    )}</div>`;
  return html`
    ${navbar({ title, center: titleMenu({ title, entries, chosen, choose }), right })}
    ${types.length ? guard([types, chosen], strip) : nothing}`;
}

/** The type chosen in the menu may be scrolled out of view in the strip. */
const showChosen = () => (strip?: Element) =>
  queueMicrotask(() =>
    strip?.querySelector('[aria-selected="true"]')?.scrollIntoView({ inline: "center", block: "nearest" }),
  );
