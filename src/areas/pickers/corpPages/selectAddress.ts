/** Picks a county by province and city; tapping the county answers. */
import { html, nothing, type TemplateResult } from "lit-html";
import { COLUMNS, type Division, keepDivisions, listDivisions } from "#areas/pickers/divisions";
import { Retry } from "#blocks/list/retry";
import { PickerPage } from "#blocks/optionPicker/pick";
import { reportFailure } from "#core/service";
import { content, loader, navbar } from "#screen/views";

interface AddressQuery {
  /** Echoed in the answer. */
  container?: unknown;
}

export interface AddressAnswer {
  container?: unknown;
  /** Ids from the province down. */
  value: string[];
  /** Their names, each followed by a space. */
  fullName: string;
}

interface Column {
  /** Undefined while loading. */
  rows?: Division[];
  active?: Division;
}

export default class SelectAddressController extends PickerPage<AddressQuery, AddressAnswer> {
  protected readonly levels: readonly object[] = COLUMNS;
  /** The parent of the first column. */
  protected readonly top: string = "";
  private columns: Column[] = [{}];
  private readonly retry = new Retry(this, () => void this.fill(0, this.top));

  override pageInit(): void {
    void this.fill(0, this.top);
  }

  view(): TemplateResult {
    const columns = this.levels.map((_, level) => {
      const { rows, active } = this.columns[level] ?? { rows: [] };
      if (!rows) return html`<div class="address-column" aria-busy="true">${loader("")}</div>`;
      return html`<div class="address-column" role="listbox" aria-label="第${level + 1}级地区">
        ${rows.map(
          (division) => html`<button type="button" role="option" class=${division === active ? "active" : ""}
            aria-selected=${division === active} @click=${() => this.tap(level, division)}>${division.name}</button>`,
        )}
        ${level > 0 && this.columns[level]?.rows?.length === 0 ? this.endHere() : nothing}
      </div>`;
    });
    return html`
      ${navbar({ title: "选择地址" })}
      ${content(this.columns.length ? columns : this.retry.block(), "address-columns")}`;
  }

  /** Some cities have no counties, and some counties no towns. */
  private endHere(): TemplateResult {
    return html`<button type="button" role="option" @click=${() => this.answer()}>无下级地区，选到这里</button>`;
  }

  /** Loads a column and clears those to its right; after a failure the same tap retries. */
  private async fill(level: number, parentId: string): Promise<void> {
    const column: Column = {};
    this.columns = [...this.columns.slice(0, level), column];
    this.render();
    const query = this.levels[level]!;
    try {
      const rows = await listDivisions(parentId, query);
      if (!this.columns.includes(column)) return;
      // There are always provinces, so an empty first column is a failure to retry.
      if (level === 0 && rows.length === 0) this.columns = [];
      column.rows = rows;
      void this.keep(parentId, query, rows);
    } catch (failure) {
      if (!this.columns.includes(column)) return;
      this.columns.pop();
      reportFailure(failure);
    }
    this.render();
  }

  protected keep(parentId: string, query: object, rows: Division[]): Promise<void> {
    return keepDivisions(parentId, query, rows);
  }

  private tap(level: number, division: Division): void {
    this.columns[level]!.active = division;
    if (level + 1 < this.levels.length) void this.fill(level + 1, division.id);
    else this.answer();
  }

  private answer(): void {
    const chosen = this.columns.flatMap(({ active }) => active ?? []);
    this.handBack({
      container: this.query.container,
      value: chosen.map(({ id }) => id),
      fullName: chosen.map(({ name }) => `${name} `).join(""),
    });
  }
}
