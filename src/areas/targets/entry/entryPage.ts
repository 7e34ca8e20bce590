/** The frame of the two entry pages. They are read-only until the release status is known. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Access, Situation } from "#areas/targets/entry/access";
import type { Holder } from "#areas/targets/entry/holder";
import { cellText, type Figure, NO_VALUE } from "#areas/targets/figures";
import type { PeriodQuery } from "#areas/targets/period";
import { getReleaseStatus, type ReleaseServices } from "#areas/targets/release";
import { isRegionManager } from "#areas/targets/roles";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { Saving } from "#core/saving";
import { toast } from "#screen/dialogs";
import { isNoNumber, numberField } from "#screen/numberField";
import { type BackRule, Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, type Part, tag } from "#screen/views";

export interface EntryQuery extends PeriodQuery {
  /** The customer or blank market, and its name. */
  pid?: string;
  title?: string;
}

/** The reports that may lie below an entry page; a save changes the sums of them all. */
const REPORTS = [
  "pages/targreport",
  "pages/saletargreport",
  "pages/saletargreportMarket",
  "pages/returnTarget",
  "pages/returnRargetReport",
  "pages/returnRargetReportMarket",
] as const;

/** A line and its place in the table. */
export interface Cell<Line> {
  line: Line;
  /** Its month and product: what identifies it before it has an id. */
  key: string;
  /** What the screen calls the `fields` of the page in this line. */
  names: string[];
}

/** A cell on its way to the service, marked for `Saving`. */
interface Row<Line> extends Cell<Line> {
  id: Maybe<string>;
  persistStatus: "new" | "upd";
}

export abstract class EntryPage<
  Q extends object,
  Targets extends object,
  Line extends { id?: Maybe<string> },
> extends Page<Q & EntryQuery> {
  /** Undefined for an unknown kind of holder or without a range: nothing is requested then. */
  protected abstract readonly holder?: Holder;
  protected abstract readonly releaseServices: ReleaseServices;
  protected abstract readonly accessRule: (situation: Situation) => Access;
  protected abstract load(holder: Holder): Promise<Targets>;
  /** The lines that the inputs write into, in the order in which they are saved. */
  protected abstract cellsOf(targets: Targets): Cell<Line>[];
  /** The fields of a line that the user enters. */
  protected abstract readonly fields: readonly string[];
  protected abstract send(holder: Holder, lines: Line[]): Promise<void>;

  protected wantsEdit = false;

  protected readonly targets = loadedRecord<Targets>(this, {
    load: async () => this.holder && this.load(this.holder),
    onLoad: () => void this.status.load(),
  });

  private readonly status = loadedRecord(this, {
    load: () => getReleaseStatus(this.releaseServices, this.holder!.saleTargetRangeId, this.holder),
    onLoad: () => this.showTip(),
  });

  /** After a first save without an answer the lines may have ids. Sent without them, they would be added again or refused. */
  private readonly saving = new Saving<{ id: string; rows: Row<Line>[] }>({
    read: async () => ({ rows: this.rowsOf(await this.load(this.holder!)) }),
    rowKey: ({ key }: Row<Line>) => key,
  });

  protected holderOf(kind?: string): Holder | undefined {
    const { pid: id, year: saleTargetRangeId } = this.query;
    const isKnown = kind === "customer" || kind === "blankMarket";
    return isKnown && id && saleTargetRangeId ? { kind, id, saleTargetRangeId } : undefined;
  }

  private get cells(): Cell<Line>[] {
    return this.targets.value ? this.cellsOf(this.targets.value) : [];
  }

  protected get access(): Access {
    const [first] = this.cells;
    return this.accessRule({
      kind: this.holder?.kind ?? "customer",
      lines: first ? (first.line.id ? "saved" : "unsaved") : "none",
      status: this.status.value,
      isRegionManager: isRegionManager(),
      wantsEdit: this.wantsEdit,
    });
  }

  protected showTip(): void {
    void toast(this.access.tip, "tips");
  }

  protected head(): TemplateResult {
    const { title, yearName } = this.query;
    return html`
      <div class="target-head">
        <h2>${title} ${this.holder?.kind === "blankMarket" ? tag("空白市场", "orange") : nothing}</h2>
        <span class="target-year num">${yearName && `${yearName}年`}</span>
      </div>`;
  }

  protected bar(): Part {
    const { mode } = this.access;
    const edit = () =>
      this.targets.withLatest((latest) => {
        this.wantsEdit = true;
        this.targets.set(latest);
      });
    return [
      this.status.failureLine(),
      bottomBar([
        { text: "编辑", kind: "plain", hidden: mode !== "detail", onClick: edit },
        { text: "保存", hidden: mode !== "edit", onClick: () => this.save() },
      ]),
    ];
  }

  /** An input while the page is being edited, else the value. */
  protected valueField(
    isEditable: boolean,
    label: string,
    value: Figure,
    set: (text: string) => void,
  ): TemplateResult {
    if (!isEditable) return html`<span class="target-cell num">${cellText(value)}</span>`;
    const onInput = (text: string) => {
      set(text);
      this.render();
    };
    return html`<input class="target-cell target-input num" type="text" inputmode="decimal" placeholder="请输入" aria-label=${label}
      ${numberField({ value: value === NO_VALUE ? "" : value, onInput })} />`;
  }

  private save(): Promise<void> {
    const unreadable = this.unreadable();
    if (unreadable) return toast(`${unreadable}不是数值`, "tips");
    return this.write(async () => {
      const { holder, targets } = this;
      if (!holder || !targets.value) return;
      await this.saving.send({ id: holder.id, rows: this.rowsOf(targets.value) }, ({ rows }) =>
        this.send(
          holder,
          rows.map(({ id, line }) => ({ ...line, id })),
        ),
      );
      for (const report of REPORTS) refreshPage(report);
      await goBack();
    });
  }

  private rowsOf(targets: Targets): Row<Line>[] {
    return this.cellsOf(targets).map((cell) => {
      const { id } = cell.line;
      return { ...cell, id, persistStatus: id ? "upd" : "new" };
    });
  }

  /** The first typed value that is no number, by its name on screen. */
  private unreadable(): string | undefined {
    for (const { line, names } of this.cells)
      for (const [index, field] of this.fields.entries()) {
        const value = line[field as keyof Line];
        // A service may send the placeholder for a month without a target.
        if (value !== NO_VALUE && isNoNumber(value)) return names[index];
      }
    return undefined;
  }

  override backRule(): BackRule {
    return { ask: this.access.mode === "edit", button: { caution: true } };
  }
}
