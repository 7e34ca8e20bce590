/**
 * Rows with collapsible children; a plain list is a tree of one level. Long lists are rendered incrementally on scroll.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { ref } from "lit-html/directives/ref.js";
import { tick } from "#blocks/list/row";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { type Part, rows, titleOf } from "#screen/views";

export interface TreeRow {
  /** The row's key, also matched against the current value. */
  id: string;
  name: string;
  /** Custom content instead of the name. */
  inner?: Part;
  /** Without it a tap does what the row's arrow does. */
  onClick?: () => void;
  /** Makes the row a toggle; the selection is confirmed later. */
  radio?: boolean;
  /** At the row's end, such as a drill-down button. */
  after?: Part;
  className?: string;
}

export interface TreeSettings<R> {
  row: (record: R) => TreeRow;
  /** `lsChildClass` unless given, as most services nest their records. */
  below?: (record: R) => readonly R[] | null | undefined;
  /** Children of a row that can't collapse are always shown. By default, rows with children can. */
  folds?: (record: R, depth: number) => boolean;
  /** Multiple selection instead of single. */
  many?: boolean;
  /** The "no choice" row at the top; highlighted while there is no current value. */
  first?: TreeRow;
}

interface ShownRow {
  row: TreeRow;
  depth: number;
  /** Whether the row is expanded; undefined for a leaf. */
  fold?: boolean;
}

const STEP = 60;

export class TreeList<R extends object> {
  records?: readonly R[];
  private current = "";
  private readonly unfolded = new Set<string>();
  private limit = STEP;
  private observer?: IntersectionObserver;

  constructor(
    private readonly host: Pick<Host, "render">,
    private readonly settings: TreeSettings<R>,
  ) {}

  /** Shows these records; the one with the id `current` is highlighted and revealed. */
  show(records: readonly R[], current = ""): void {
    this.records = records;
    this.current = current;
    this.limit = STEP;
    this.unfolded.clear();
    if (current) this.unfoldTo(current, records);
    this.host.render();
  }

  view(): TemplateResult {
    const { first } = this.settings;
    const shown: ShownRow[] = [];
    let isCut = false;
    for (const row of this.visible(this.records ?? [], 0)) {
      isCut = shown.length === this.limit;
      if (isCut) break;
      shown.push(row);
    }
    return rows(
      html`${first ? this.row(first, 0, first.radio === undefined && !this.current && !shown.some(({ row }) => row.radio)) : nothing}
      ${shown.map(({ row, depth, fold }) => this.row(row, depth, row.id === this.current, fold))}
      ${isCut ? html`<li class="tree-end" ${ref(this.watch)}></li>` : nothing}`,
      "tree-list",
    );
  }

  private below(record: R): readonly R[] {
    const { below = ({ lsChildClass }: { lsChildClass?: readonly R[] | null }) => lsChildClass } =
      this.settings;
    return below(record) ?? [];
  }

  private *visible(records: readonly R[], depth: number): Generator<ShownRow> {
    for (const record of records) {
      const row = this.settings.row(record);
      const below = this.below(record);
      const folds = this.settings.folds?.(record, depth) ?? below.length > 0;
      const isOpen = !folds || this.unfolded.has(row.id);
      yield { row, depth, fold: folds ? isOpen : undefined };
      if (isOpen) yield* this.visible(below, depth + 1);
    }
  }

  private row(row: TreeRow, depth: number, isCurrent: boolean, fold?: boolean): TemplateResult {
    const isRadio = row.radio !== undefined;
    const turn = () => {
      if (fold) this.unfolded.delete(row.id);
      else this.unfolded.add(row.id);
      this.host.render();
    };
    return html`
      <li class="row tree-row tree-depth-${Math.min(depth, 4)} ${row.className ?? ""}" data-value=${row.id} data-name=${row.name}>
        ${
          fold === undefined
            ? nothing
            : html`<button type="button" class="tree-fold" aria-expanded=${fold} aria-label="下级" @click=${turn}>${icon("forward")}</button>`
        }
        <button type="button" class="tree-name" role=${isRadio ? (this.settings.many ? "checkbox" : "radio") : nothing}
          aria-checked=${isRadio ? row.radio : nothing} aria-current=${isCurrent ? "true" : nothing}
          ?disabled=${!row.onClick && fold === undefined} @click=${row.onClick ?? turn}>
          ${isRadio ? tick(row.radio === true) : nothing}
          ${row.inner ?? html`<span>${titleOf(row.name)}</span>`}${isCurrent ? html`<span class="choice-mark">${icon("done")}</span>` : nothing}
        </button>
        ${row.after}
      </li>`;
  }

  private unfoldTo(id: string, records: readonly R[]): boolean {
    return records.some((record) => {
      const row = this.settings.row(record);
      const leads = this.unfoldTo(id, this.below(record));
      if (leads) this.unfolded.add(row.id);
      return leads || row.id === id;
    });
  }

  /** Renders more rows when the last rendered one comes near. */
  private readonly watch = (end?: Element): void => {
    this.observer?.disconnect();
    if (!end) return;
    this.observer = new IntersectionObserver(
      (entries) => {
        if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
        this.limit += STEP;
        this.host.render();
      },
      { root: end.closest(".page-content"), rootMargin: "600px" },
    );
    this.observer.observe(end);
  };
}
