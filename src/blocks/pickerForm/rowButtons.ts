/**
 * The buttons of a `PickerForm` that has a section for each row of a list. Most services delete a stored row only if it is
 * sent with the mark "fdel". So compare with the stored rows before saving:
 *
 *     const lines = getPersistStatusDatas(this.query.claim?.lines ?? [], claim.lines ?? []);
 *     await this.saving.submit({ ...claim, lines });
 */
import { html, type TemplateResult } from "lit-html";
import { icon } from "#screen/icons";

/** For `row.custom("", …)`, below the last section. */
export const addRowButton = (text: string, add: () => void): TemplateResult =>
  html`<button type="button" class="form-add" @click=${add}>${icon("plus")}${text}</button>`;

/** For a section's `after`. */
export const removeRowButton = (label: string, remove: () => void): TemplateResult =>
  html`<button type="button" class="picker-form-remove" aria-label=${label} @click=${remove}>删除</button>`;
