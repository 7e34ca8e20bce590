/**
 * A form whose rows the page lays out itself. It edits a deep copy of a record, so cancelling changes nothing.
 *
 *     private readonly form = new PickerForm<Claim>(this, {
 *       record: this.query.claim,                       // none: a new one
 *       defaults: { date: today() },
 *       sections: (row, claim) => [
 *         [
 *           row.picker("dealerId", "经销商", { required: true, name: "dealerName", clears: ["contact.phone"],
 *             pick: () => pick("corpPages/newAgentOptions", { type: "customerId" }) }),
 *           row.text("contact.phone", "电话", { keyboard: "tel" }),
 *           row.switch("isUrgent", "加急"),
 *           claim.isUrgent === 1 && row.date("date", "期限", { required: "请选择期限" }),
 *         ],
 *         { title: "说明", rows: [row.textarea("remark", "备注"), row.photos("photos", "照片")] },
 *       ],
 *     });
 *
 *     view: content(this.form.view())
 *     save: this.form.save(async (claim) => { await saveClaim(claim); await toast("保存成功", "success"); await goBack(); })
 *
 * `sections` runs at every render, so any setting may depend on the record. A row that is left out isn't checked.
 * Back asks "是否取消？" first; the page's `backRule` can name a target, or turn that off with `ask: false`.
 * For a list with a section per row, `rowButtons.ts` has the add and remove buttons.
 * The kinds of row are in `rows.ts`, their common settings in `field.ts`. To send the record, see
 * `#blocks/saveThenSubmit`; a whole page is `#areas/customers/pages/clientTransferAdd`.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { repeat } from "lit-html/directives/repeat.js";
import type { FormState, Problem, Row } from "#blocks/pickerForm/field";
import { Lookups, type OnFailure } from "#blocks/pickerForm/lookups";
import { type Path, setPath } from "#blocks/pickerForm/paths";
import { Rows } from "#blocks/pickerForm/rows";
import type { Maybe } from "#core/nullable";
import { isBlank } from "#core/texts";
import { isUploadingPhoto } from "#phone/photos/uploadImage";
import { toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import type { BackRule, Host } from "#screen/page";
import { type Part, section } from "#screen/views";

export type { Row, Rows };

type Optional<T> = Maybe<T | false | "" | 0>;

export interface Section {
  title?: string;
  /** At the right of the title, such as a total or a button. */
  after?: Part;
  /** For sections that repeat the same rows, one for each child record: keeps their rows apart. */
  keyPrefix?: string;
  rows: Optional<Row>[];
}

export interface PickerFormSettings<R extends object> {
  /** The record to edit. Without one the form is for a new record. */
  record?: Maybe<R>;
  /** Values for the fields that are blank when the form opens, in a new record and in an edited one. */
  defaults?: Partial<R>;
  /** A section without a title is just the list of its rows. */
  sections: (row: Rows<R>, record: R) => Optional<Section | Section["rows"]>[];
  /**
   * The checks in their order, where that isn't the rows' order; the first problem is shown. `rows("a", "b")` checks
   * the rows with these paths (or labels), `rows()` all of them. Rows that aren't named are checked last.
   *
   *     checks: (claim, rows) => [rows("date", "dealerId"), claim.end < claim.start && "结束日期有误!"]
   */
  checks?: (record: R, rows: (...keys: string[]) => Problem) => Problem[];
}

let formCount = 0;

export class PickerForm<R extends object> implements FormState<R> {
  /** What the rows show and `save` hands on. After changing it from outside a row's callback, call `render`. */
  readonly record: R;
  readonly isNew: boolean;
  markedRow?: string;
  private readonly id = `form${++formCount}`;
  private readonly rows = new Rows<R>(this);
  private readonly lookups = new Lookups(this, report);

  constructor(
    private readonly host: Host & { addBackDefaults?(rule: () => BackRule): void },
    private readonly settings: PickerFormSettings<R>,
  ) {
    host.addBackDefaults?.(() => ({ ask: true, caution: true }));
    this.isNew = !settings.record;
    this.record = structuredClone(settings.record ?? ({} as R));
    for (const [key, value] of Object.entries(structuredClone(settings.defaults ?? {}))) {
      if (isBlank(this.record[key as keyof R])) setPath(this.record, key, value);
    }
  }

  render(): void {
    this.host.render();
  }

  /** Sets fields from outside the rows: a scan's result, a record that was loaded later. */
  assign(values: Partial<R>): void {
    Object.assign(this.record, structuredClone(values));
    this.render();
  }

  /**
   * Empties the fields and fills them from a service, except those that the user has filled by hand meanwhile. Only
   * the newest lookup of the same fields counts. A failed one is repeated when the user picks the same value again, and
   * by `save`, which waits for it and stops if it fails again. `onFilled` may start a dependent lookup; `onFailure` tells
   * a failure in the page's own words.
   *
   *     onChange: () => this.form.lookup(["price"], async () => ({ price: await getPrice(claim.goodsId) }))
   */
  lookup<P extends Path<R>>(
    paths: P[],
    load: () => Promise<Maybe<{ [Key in NoInfer<P>]?: unknown }>>,
    onFilled?: () => void,
    onFailure?: OnFailure,
  ): void {
    void this.lookups.start(paths, load, { onFilled, onFailure });
  }

  /** Like `lookup`, for what the record may lack: the save neither waits for it nor repeats it. */
  optionalLookup<P extends Path<R>>(
    paths: P[],
    load: () => Promise<Maybe<{ [Key in NoInfer<P>]?: unknown }>>,
    onFailure?: OnFailure,
  ): void {
    void this.lookups.start(paths, load, { onFailure, isOptional: true });
  }

  /**
   * Fills fields from a record that the user has looked up, such as a company from the registry, as a write of the page.
   * What the record lacks empties only what the one before it had filled in, never what was typed.
   */
  async fill(load: () => Promise<Maybe<Partial<R>>>): Promise<void> {
    await this.host.write(async () => this.lookups.fill((await load()) ?? {}));
  }

  repeatFailedLookups(): void {
    this.lookups.repeatFailed();
  }

  /** Runs the checks and then `send`, as the page's one write. A failure is reported and all input stays. */
  async save(send: (record: R) => Promise<unknown>): Promise<void> {
    await this.host.write(async () => {
      if ((await this.lookups.settle()) && this.check()) await send(this.record);
    });
  }

  /** Shows the first problem, marks its row and scrolls there. True if there is none. */
  check(): boolean {
    if (isUploadingPhoto()) return false;
    const rows = this.sections().flatMap((one) => one.rows);
    const problemOf = (...keys: string[]): Problem => {
      const named = keys.length ? keys.flatMap((key) => rows.filter((row) => row.key === key)) : rows;
      return named.find((row) => row.problem)?.problem;
    };
    const problem = this.settings.checks?.(this.record, problemOf).find(Boolean) || problemOf();
    // One message may name the problems of several rows, or one that no row has.
    const failed =
      problem &&
      (rows.find((row) => row.problem === problem) ??
        rows.find((row) => row.problem && problem.includes(row.problem)));
    this.markedRow = failed ? this.idOf(failed) : undefined;
    this.render();
    if (!problem) return true;
    void toast(problem, "tips");
    if (this.markedRow)
      document.getElementById(this.markedRow)?.scrollIntoView({ block: "center", behavior: "smooth" });
    return false;
  }

  view(): TemplateResult {
    return html`<form class="picker-form" novalidate autocomplete="off" @submit=${(event: Event) => event.preventDefault()}>
      ${repeat(
        this.sections(),
        ({ rows }) => rows[0]?.key,
        ({ title, after, rows }) => section(title, this.rowsView(rows), after, "form-block"),
      )}
    </form>`;
  }

  /** Keyed, so that an input keeps the focus when a row above it appears. */
  private rowsView(rows: Row[]): TemplateResult {
    return html`${repeat(
      rows,
      (row, index) => row.key || index,
      (row) => row.view(this.idOf(row)) ?? nothing,
    )}`;
  }

  private idOf({ key }: Row): string {
    return `${this.id}-${key}`;
  }

  private sections(): (Omit<Section, "rows"> & { rows: Row[] })[] {
    return present(this.settings.sections(this.rows, this.record)).map((one) =>
      Array.isArray(one)
        ? { rows: present(one) }
        : { ...one, rows: prefixed(present(one.rows), one.keyPrefix) },
    );
  }
}

const prefixed = (rows: Row[], prefix?: string): Row[] =>
  prefix ? rows.map((row) => ({ ...row, key: `${prefix}-${row.key}` })) : rows;

const present = <T>(items: Optional<T>[]): T[] => items.filter(Boolean) as T[];
