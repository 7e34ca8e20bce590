/** One chip, in a filter panel or wherever else chips are offered. */
import { html, type TemplateResult } from "lit-html";
import { type Part, titleOf } from "#screen/views";

export const chipButton = (text: Part, isChosen: boolean, onClick: () => unknown): TemplateResult =>
  html`<button type="button" class="ui-checklist-item ${isChosen ? "active" : ""}" aria-pressed=${isChosen}
    @click=${onClick}><span>${titleOf(text)}</span></button>`;
