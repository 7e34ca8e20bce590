/** Renders a form: tabs, blocks and table rows. A record is re-rendered only when it has changed. */
import { html, nothing, type TemplateResult } from "lit-html";
import { guard } from "lit-html/directives/guard.js";
import { ref } from "lit-html/directives/ref.js";
import { repeat } from "lit-html/directives/repeat.js";
import { caretToEnd } from "#blocks/caret";
import { displayText, readFields } from "#blocks/form/detailView";
import { editFields } from "#blocks/form/editView";
import type { FormBlock, FormPart } from "#blocks/form/model";
import type { FormRecord } from "#blocks/form/record";
import { isGoods, isReference, itemsOf, nameKey } from "#blocks/form/schema";
import type { TemplateForm } from "#blocks/form/templateForm";
import { appUser } from "#core/user";
import { icon } from "#screen/icons";
import { emptytip, type Part, skeletonRows, titleOf } from "#screen/views";

export function formView(form: TemplateForm): TemplateResult {
  const { state, model, readOnly } = form;
  if (state === "waiting") return skeletonRows(8);
  if (state === "failed") return form.retry.block();
  if (state === "missing" || !model || !form.hasFields) return emptytip({ text: "模板加载失败" });
  const isTabbed = model.parts.length > 2;
  if (readOnly && !isTabbed && model.fields.length === 0) return emptytip();
  const parts = model.parts.map((part, index) => partView(form, part, index, isTabbed));
  return html`<form class="ui-template-form ${readOnly ? "" : "form-edit"}" novalidate autocomplete="off"
    @submit=${preventSubmit} @click=${caretToEnd}>
    ${isTabbed ? tabBar(form, model.parts) : nothing}
    ${isTabbed ? html`<div class="tabs">${parts}</div>` : parts}
  </form>`;
}

const preventSubmit = (event: Event) => event.preventDefault();

const paneId = ({ blocks }: FormPart): string => `${blocks.at(-1)?.comp.objectKey ?? ""}_tab`;

/** A refused save may open a tab that is beyond the edge of the strip. */
const scrollToTab = (tab?: Element) => tab?.scrollIntoView({ block: "nearest", inline: "center" });

const tabBar = (form: TemplateForm, parts: FormPart[]) => html`
  <div class="tab-strip ui-tabbar form-tabs" role="tablist">
    ${parts.map((part, index) => {
      const isActive = index === form.tab;
      return html`<button type="button" role="tab" class="ui-tab-link tab-link button ${index ? "tab3-btn" : ""} ${isActive ? "active" : ""}"
        ${ref(isActive ? scrollToTab : undefined)}
        aria-selected=${isActive} aria-controls=${paneId(part)} @click=${(event: Event) => {
          form.showTab(index);
          // Start the new tab at its top, wherever the previous one was scrolled to.
          (event.currentTarget as HTMLElement).closest("form")?.scrollIntoView();
        }}>${index ? titleOf(part.title) : "基本信息"}</button>`;
    })}
  </div>`;

function partView(form: TemplateForm, part: FormPart, index: number, isTabbed: boolean): Part {
  const isRendered = !part.hidden && (!isTabbed || form.seenTabs.has(index));
  const blocks = isRendered ? part.blocks.map((block) => blockView(form, block, isTabbed)) : [];
  if (!isTabbed) return blocks;
  return html`<div id=${paneId(part)} role="tabpanel" class="tab ${index === form.tab ? "active" : ""}">${blocks}</div>`;
}

function blockView(form: TemplateForm, block: FormBlock, isTabbed: boolean): Part {
  const { comp, records } = block;
  // Typing renders nothing, but another tab may show the same field.
  const fields = (record: FormRecord) =>
    guard([record, record.version, form.tab], () =>
      form.readOnly ? readFields(block, record) : editFields(form, block, record),
    );
  if (comp.type === "form") return html`<section class="block form-block">${fields(records[0]!)}</section>`;
  const isEmpty = records.length === 0;
  if (isEmpty && (form.readOnly || comp.type === "list")) return isTabbed ? emptytip() : nothing;
  if (comp.type === "list") return records.map(listEntry);
  if (form.readOnly)
    return records.map((record) => html`<section class="block form-block">${fields(record)}</section>`);

  return html`
    ${comp.objectKey === "applyTerminalSignPerson" ? signer() : nothing}
    <div id="${comp.objectKey}_mutiBody" class="muti-body">
      ${repeat(
        records,
        (record) => record,
        (record, index) =>
          record.removed
            ? nothing
            : html`<section class="block form-block subTempleTabBlocks">
                <header class="form-rowhead">
                  <span class="form-rowname">${rowName(record) || `第${index + 1}行`}</span>
                  <button type="button" class="form-remove" aria-label="删除第${index + 1}行" @click=${() => form.removeRow(block, record)}>
                    ${icon("icon-customer_deletex1")}
                  </button>
                </header>
                <div class="bill-body">${fields(record)}</div>
              </section>`,
      )}
    </div>
    <button type="button" class="block form-add addSubTempleButton" data-table=${comp.objectKey} @click=${() => form.addRow(block)}>
      ${icon("plus")}添加
    </button>`;
}

/** The row's product or, in a table without products, whatever its first reference names. */
function rowName({ comp, values }: FormRecord): string | undefined {
  const item = itemsOf(comp).find(isGoods) ?? itemsOf(comp).find(isReference);
  return item && values[nameKey(item)];
}

/** The user who signs up is always a participant. */
const signer = () => html`<section class="block form-block">
  <div class="form-row form-row-off">
    <span class="form-label item-title">默认执行人</span>
    <input class="form-field" name="name" disabled placeholder=${appUser().name ?? ""} />
  </div>
</section>`;

/** Two values a line, without labels. */
function listEntry(record: FormRecord) {
  const items = itemsOf(record.comp);
  const lines = items
    .filter((_, index) => index % 2 === 0)
    .map((item, index) => [item, items[index * 2 + 1]] as const);
  return html`<div class="block know-list" data-id=${record.id}>
    ${lines.map(
      ([first, second]) => html`<div class="row-tap">
        <span class="row-title">${displayText(record, first)}</span><span class="row-after">${second && displayText(record, second)}</span>
      </div>`,
    )}
  </div>`;
}
