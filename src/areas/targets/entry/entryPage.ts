/** The frame of the two entry pages. They are read-only until the release status is known. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Access, Situation } from "#areas/targets/entry/access";
import type { Holder } from "#areas/targets/entry/holder";
import { cellText, type Figure } from "#areas/targets/figures";
import type { PeriodQuery } from "#areas/targets/period";
import { getReleaseStatus, type ReleaseServices } from "#areas/targets/release";
import { isRegionManager } from "#areas/targets/roles";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { mayHaveArrived } from "#core/saveReply";
import { toast } from "#screen/dialogs";
import { numberField } from "#screen/numberField";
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
  /** The records that the inputs write into, in the order in which they are saved. */
  protected abstract linesOf(targets: Targets): Line[];
  /** For each of those lines, its month and product: what identifies it before it has an id. */
  protected abstract keysOf(targets: Targets): string[];
  /** The first value that is no number, by its name on screen. */
  protected abstract unreadable(targets: Targets): string | undefined;
  protected abstract send(holder: Holder, lines: Line[]): Promise<void>;

  protected wantsEdit = false;
  /** A save got no reply, so the service may have created the lines. */
  private isUnsure = false;

  protected readonly targets = loadedRecord<Targets>(this, {
    load: async () => this.holder && this.load(this.holder),
    onLoad: () => void this.status.load(),
  });

  private readonly status = loadedRecord(this, {
    load: () => getReleaseStatus(this.releaseServices, this.holder!.saleTargetRangeId, this.holder),
    onLoad: () => this.showTip(),
  });

  protected holderOf(kind?: string): Holder | undefined {
    const { pid: id, year: saleTargetRangeId } = this.query;
    const isKnown = kind === "customer" || kind === "blankMarket";
    return isKnown && id && saleTargetRangeId ? { kind, id, saleTargetRangeId } : undefined;
  }

  private get lines(): Line[] {
    return this.targets.value ? this.linesOf(this.targets.value) : [];
  }

  protected get access(): Access {
    const [first] = this.lines;
    return this.accessRule({
      kind: this.holder?.kind ?? "customer",
      lines: first ? (first.id ? "saved" : "unsaved") : "none",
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
    const edit = () => {
      this.wantsEdit = true;
      this.render();
    };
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
      ${numberField({ value, onInput })} />`;
  }

  private save(): Promise<void> {
    const unreadable = this.targets.value && this.unreadable(this.targets.value);
    if (unreadable) return toast(`${unreadable}不是数值`, "tips");
    return this.write(async () => {
      const lines = this.isUnsure && !this.lines[0]?.id ? await this.linesWithStoredIds() : this.lines;
      await this.send(this.holder!, lines).catch((failure: unknown) => {
        this.isUnsure ||= mayHaveArrived(failure);
        throw failure;
      });
      for (const report of REPORTS) refreshPage(report);
      await goBack();
    });
  }

  /** With their ids, the lines of a lost first save are updated instead of created again. */
  private async linesWithStoredIds(): Promise<Line[]> {
    const latest = await this.load(this.holder!);
    const [stored, storedKeys] = [this.linesOf(latest), this.keysOf(latest)];
    const keys = this.keysOf(this.targets.value!);
    return this.lines.map((line, index) => {
      const place = storedKeys.indexOf(keys[index]!);
      if (place < 0) return line;
      // Lines with the same key each take their own.
      storedKeys[place] = "";
      return { ...line, id: stored[place]!.id };
    });
  }

  override backRule(): BackRule {
    return { ask: this.access.mode === "edit", button: { caution: true } };
  }
}
