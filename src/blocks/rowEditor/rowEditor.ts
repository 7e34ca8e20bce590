/**
 * Edits the child rows of a record: on copies, with exact amounts, marked "new", "upd" and "fdel" for the save.
 *
 *     private readonly lines = rowEditor(this, {
 *       rows: this.query.order.lines,
 *       product: { quantity: "num", price: "price", amount: "fee" },
 *       read: () => listLines(this.query.order.id), // needed because rows can be added
 *     });
 *     // … in the view:
 *     this.lines.cards((line) => ({
 *       title: line.goodsName,
 *       body: [this.lines.numberRow(line, "num", "数量"), this.lines.valueRow("金额", line.fee)],
 *       removable: true,
 *     }))
 *     bottomBar([{ text: "保存", onClick: () => this.save() }], totalLine({ 合计: this.lines.total("fee") }))
 *     // … after a picker, and to save:
 *     this.lines.add(...picked);
 *     this.lines.save(async (lines) => { await saveLines(lines); await goBack(); })
 *
 * Settings and the methods that change rows are in `rowSet.ts`; `sumOf` in `amounts.ts` totals a read-only list.
 */
import { html, nothing } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { repeat } from "lit-html/directives/repeat.js";
import { caretToEnd } from "#blocks/caret";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import { type ChildRow, RowSet, type RowSetSettings } from "#blocks/rowEditor/rowSet";
import { isDecimal } from "#core/numbers";
import { Saving } from "#core/saving";
import { ServiceError } from "#core/service";
import { asText, isMissing } from "#core/texts";
import { isNoNumber, numberField } from "#screen/numberField";
import type { Host, Page } from "#screen/page";
import { asFigure, emptytip, formRow, type Part, section } from "#screen/views";

/** A page asks "是否取消？" before changed rows are left. */
type EditorHost = Host & { addBackDefaults?: Page["addBackDefaults"] };

interface RowEditorSettings<R> extends RowSetSettings<R> {
  /** Reads the stored rows again. Needed where a save may add rows: a second save must not add them twice. */
  read?: () => Promise<readonly R[]>;
}

export interface RowCard {
  title: Part;
  body: Part;
  /** Shows a delete button beside the title. */
  removable?: boolean;
}

export interface NumberOptions {
  /** Decimals that are kept; 2 by default. */
  digits?: number;
  /** What an empty field is saved as; null by default. */
  empty?: 0;
  /** May be negative, so the keyboard must have a minus sign, which some number pads lack. */
  hasMinus?: boolean;
}

export class RowEditor<R extends ChildRow> extends RowSet<R> {
  /** By row and field, the typed texts that are no numbers. */
  private readonly unreadable = new Map<R, Map<keyof R, { text: string; label: string }>>();
  private readonly saving?: Saving<{ id: string; rows: R[] }>;

  constructor(
    private readonly host: EditorHost,
    settings: RowEditorSettings<R>,
  ) {
    super(settings, () => host.render());
    host.addBackDefaults?.(() => ({ ask: this.isChanged }));
    const { read, uniqueBy } = settings;
    if (read)
      this.saving = new Saving({
        read: async () => ({ rows: (await read()).filter(this.isStored) }),
        rowKey: (row: R) => uniqueBy && row[uniqueBy],
      });
  }

  /** Sends the rows as the page's one write. A failure is reported, and all input stays. */
  save(send: (rows: R[]) => Promise<unknown>): Promise<void> {
    return this.host.write(async () => {
      const rows = this.toSave();
      // Any id will do: the record that they belong to is stored already.
      if (this.saving) await this.saving.send({ id: "stored", rows }, (body) => send(body.rows));
      else await send(rows);
    });
  }

  /** One card for each row; `empty` is shown when there are none. */
  cards(card: (row: R, index: number) => RowCard, empty: Part = emptytip()): Part {
    if (this.rows.length === 0) return empty;
    const view = (row: R, index: number) => {
      const { title, body, removable } = card(row, index);
      const remove = html`<button type="button" class="edit-card-remove" @click=${() => this.remove(row)}>删除</button>`;
      return section(title, body, removable ? remove : nothing, "edit-card");
    };
    return html`${repeat(this.rows, (row) => row, view)}`;
  }

  numberRow(row: R, field: keyof R, label: string, options: NumberOptions = {}): Part {
    const { digits = 2, empty = null, hasMinus } = options;
    const keyboard = digits ? "decimal" : "numeric";
    const unreadable = this.unreadable.get(row) ?? new Map();
    const onInput = (text: string) => {
      if (isNoNumber(text)) this.unreadable.set(row, unreadable.set(field, { text, label }));
      else unreadable.delete(field);
      const number = isDecimal(text) ? Number(text) : empty;
      this.update(row, { [field]: number } as Partial<R>);
    };
    const typing = numberField({
      value: unreadable.get(field)?.text ?? row[field],
      onInput,
      hidesZero: empty === 0,
      read: (text) => (isDecimal(text) ? String(leadingNumber(text, digits)) : text || asText(empty)),
    });
    const input = html`<input type="text" class="num" inputmode=${hasMinus ? "text" : keyboard} placeholder="请输入" ${typing} />`;
    return formRow({ label, field: input });
  }

  /** Refuses a typed text that is no number. */
  override toSave(): R[] {
    for (const row of this.rows)
      for (const { label } of this.unreadable.get(row)?.values() ?? [])
        throw new ServiceError("business", { message: `${label}不是数值` });
    return super.toSave();
  }

  textRow(row: R, field: keyof R, label: string): Part {
    const onInput = (event: Event) =>
      this.update(row, { [field]: (event.target as HTMLInputElement).value } as Partial<R>);
    const input = html`<input type="text" placeholder="请输入" .value=${live(String(row[field] ?? ""))} @input=${onInput}
      @click=${caretToEnd} />`;
    return formRow({ label, field: input });
  }

  /** A value that can't be edited, aligned with the fields. For a picker, use `formRow` with `update`. */
  valueRow = (label: string, value: Part): Part =>
    formRow({
      label,
      field: isMissing(value) ? "" : html`<span class="num">${value}</span>`,
      disabled: true,
    });
}

export const rowEditor = <R extends ChildRow>(
  host: EditorHost,
  settings: RowEditorSettings<R>,
): RowEditor<R> => new RowEditor(host, settings);

/** Totals by their labels, for the left side of `bottomBar`. */
export const totalLine = (totals: Record<string, Part>): Part => html`
  <dl class="total-line">${Object.entries(totals).map(
    ([label, value]) => html`<div><dt>${label}</dt><dd class="num">${asFigure(value)}</dd></div>`,
  )}</dl>`;
