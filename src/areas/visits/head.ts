/** The head of a visit: to whom, where, of what kind, and how far it has come. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  hostName,
  kindOf,
  stateOf,
  VISIT_STATES,
  type VisitRecord,
  type VisitState,
} from "#areas/visits/visit";
import { icon } from "#screen/icons";
import { type Part, type Tone, tag } from "#screen/views";

const TONES: Record<VisitState, Tone> = { "0": "grey", "1": "blue", "2": "red", "3": "green" };

/** "临时" or "路线", each in its colour. */
export const kindTag = (visit: VisitRecord): Part => {
  const kind = kindOf(visit);
  return kind ? html`<span class="visit-kind" data-kind=${visit.type ?? ""}>${kind}</span>` : nothing;
};

export interface HeadOptions {
  record: VisitRecord;
  /** Opens the outlet's own page. */
  openCustomer?: () => void;
  navigate?: () => void;
  /** Further lines of the block. */
  rows?: Part;
}

export function visitHead({ record, openCustomer, navigate, rows }: HeadOptions): TemplateResult {
  const name = hostName(record);
  const state = stateOf(record);
  return html`
    <section class="block visit-head">
      <div class="visit-name">
        ${
          openCustomer
            ? html`<button type="button" @click=${openCustomer}><h2>${name}</h2>${icon("forward")}</button>`
            : html`<h2>${name}</h2>`
        }
        <p>${state && VISIT_STATES[state] ? tag(VISIT_STATES[state], TONES[state]) : nothing}${kindTag(record)}<span>${record.terminalGradeName}</span></p>
      </div>
      ${
        navigate
          ? html`<button type="button" class="visit-way" @click=${navigate}>
              <span>${record.terminalAddress || "暂无地址"}</span>${icon("navigate")}<small>导航</small>
            </button>`
          : nothing
      }
      ${rows}
    </section>`;
}
