/** The frame of the two entry pages. They are read-only until the release status is known. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { Access, Situation } from "#areas/targets/entry/access";
import type { Holder } from "#areas/targets/entry/holder";
import { isSame, mergeLines } from "#areas/targets/entry/merge";
import { cellText, type Figure } from "#areas/targets/figures";
import type { PeriodQuery } from "#areas/targets/period";
import { getReleaseStatus, type ReleaseServices, type TargetPublishStatus } from "#areas/targets/release";
import { isRegionManager } from "#areas/targets/roles";
import { loadedRecord } from "#blocks/loadedRecord";
import { LostSaves } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";
import { ask, toast } from "#screen/dialogs";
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

type Keyed<Line> = Line & { key: string };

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
  /** The fields of a line that the user enters. */
  protected abstract readonly fields: readonly string[];
  /** For each of those lines, its month and product: what identifies it before it has an id. */
  protected abstract keysOf(targets: Targets): string[];
  /** For each of those lines, what the screen calls its `fields`. */
  protected abstract namesOf(targets: Targets): string[][];
  protected abstract send(holder: Holder, lines: Line[]): Promise<void>;

  protected wantsEdit = false;
  /** The lines as they were loaded. */
  private loaded: Line[] = [];
  private readonly lost = new LostSaves<{ lines: object[] }>();

  protected readonly targets = loadedRecord<Targets>(this, {
    load: async () => this.holder && this.load(this.holder),
    onLoad: () => {
      this.loaded = structuredClone(this.lines);
      void this.status.load();
    },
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
    return this.accessAt(this.status.value);
  }

  private accessAt(status?: TargetPublishStatus): Access {
    const [first] = this.lines;
    return this.accessRule({
      kind: this.holder?.kind ?? "customer",
      lines: first ? (first.id ? "saved" : "unsaved") : "none",
      status,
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
    const unreadable = this.unreadable();
    if (unreadable) return toast(`${unreadable}不是数值`, "tips");
    return this.write(async () => {
      // They may have been submitted since the page was opened.
      const status = await getReleaseStatus(
        this.releaseServices,
        this.holder!.saleTargetRangeId,
        this.holder,
      );
      if (this.accessAt(status).mode !== "edit")
        return void toast("大区已上报，您填写的内容未保存，请至调整单修改", "tips");
      const keyed = await this.linesToSend();
      if (!keyed) return;
      const lines = keyed.map(({ key, ...line }) => line as unknown as Line);
      try {
        await this.lost.send({ lines: keyed }, () => this.send(this.holder!, lines));
      } finally {
        // After a failure too: the targets may be stored by now, and the user may leave the page.
        for (const report of REPORTS) refreshPage(report);
      }
      await goBack();
    });
  }

  /** The first typed value that is no number, by its name on screen. Stored ones may be a placeholder such as "--". */
  private unreadable(): string | undefined {
    const names = this.names();
    for (const [index, line] of this.lines.entries())
      for (const [field, name] of this.fields.entries())
        if (isNoNumber(line[name as keyof Line]) && !isSame(line, this.loaded[index] ?? {}, name))
          return names[index]?.[field];
    return undefined;
  }

  private names(): string[][] {
    return this.targets.value ? this.namesOf(this.targets.value) : [];
  }

  /**
   * Looks the lines up once more, as somebody else may have saved them since. What he has changed stays, unless the user
   * has changed it too and confirms his own value. Nothing if the save must not go on; the user has been told then.
   */
  private async linesToSend(): Promise<Keyed<Line>[] | undefined> {
    const { lost, loaded, fields } = this;
    const typed = this.withKeys(this.targets.value).lines;
    const latest = this.withKeys(await this.load(this.holder!));
    const isOwn = lost.find([latest], { fields: [], lists: { lines: ["key", ...fields] } });
    const rest = [...latest.lines];
    // Lines with the same key each take their own.
    const stored = typed.map(({ key }) => {
      const place = rest.findIndex((one) => one.key === key);
      return place < 0 ? undefined : rest.splice(place, 1)[0];
    });
    // An earlier try has stored them, though its answer was lost.
    if (isOwn) return typed.map((line, index) => ({ ...line, id: stored[index]?.id }));
    if (stored.some((line, index) => line?.id && !loaded[index]?.id))
      return void toast("指标已被制定过了，您填写的内容未保存", "tips");
    const { lines, clashes } = mergeLines(typed, loaded as Keyed<Line>[], stored, fields);
    const names = this.names();
    const changes = clashes.map(({ index, field }) => {
      const value = stored[index]?.[fields[field] as keyof Line];
      return `${names[index]?.[field] ?? ""}：${cellText(value as Figure)}`;
    });
    const question = `${changes.join("\n")}\n仍按您填写的保存？`;
    if (changes.length > 0 && !(await ask(question, "以下目标已被他人修改"))) return undefined;
    this.takeOver(lines, stored);
    return lines;
  }

  /** Takes over what other people have changed, so that a repeated save doesn't undo it. */
  private takeOver(merged: readonly Line[], stored: readonly (Line | undefined)[]): void {
    for (const [index, line] of this.lines.entries())
      for (const field of this.fields) Object.assign(line, { [field]: merged[index]?.[field as keyof Line] });
    this.loaded = this.loaded.map((line, index) => stored[index] ?? line);
    this.render();
  }

  private withKeys(targets?: Targets): { lines: Keyed<Line>[] } {
    const keys = targets ? this.keysOf(targets) : [];
    return {
      lines: targets ? this.linesOf(targets).map((line, index) => ({ ...line, key: keys[index]! })) : [],
    };
  }

  override backRule(): BackRule {
    return { ask: this.access.mode === "edit", button: { caution: true } };
  }
}
