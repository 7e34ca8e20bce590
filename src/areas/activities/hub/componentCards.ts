/** The components of a hub, such as participants or promotion goods: a card each, with figures and a link to its page. */
import { html, nothing } from "lit-html";
import type { Fee } from "#areas/activities/fee";
import { linkButton } from "#areas/activities/hub/views";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { ServiceError } from "#core/service";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { asFigure, emptytip, type Part } from "#screen/views";

/** Values by their labels. */
export type Figures = Record<string, Part>;

export interface Component {
  title: string;
  figures: () => Figures | Promise<Figures>;
  /** More figures, taken from the hub's fees. */
  feeFigures?: (fees: Fee[]) => Figures;
  open: () => unknown;
  /** A shortcut beside the title. */
  add?: false | (() => unknown);
}

/** A code may stand for several cards. */
export type ComponentTable = Partial<Record<string, Component | Component[]>>;

export interface ComponentSettings<R> {
  /** The codes of the record's components, in display order. Codes that aren't in the table are skipped. */
  codes: (record: R) => Promise<Maybe<string>[]>;
  /** Called once for each load of the figures, so its components may share a request. */
  table: (record: R) => ComponentTable;
  /** Sections below the cards. */
  more?: (record: R) => Part;
}

export class ComponentCards<R> {
  readonly codes: LoadedRecord<Maybe<string>[]>;
  private record?: R;
  private cards: { component: Component; figures?: Figures | "failed" }[] = [];

  constructor(
    private readonly host: Host,
    private readonly settings: ComponentSettings<R>,
  ) {
    this.codes = loadedRecord(host, {
      load: async () => this.record && settings.codes(this.record),
      onLoad: () => this.reloadFigures(),
      // After a submission, the old cards would still open their pages for editing.
      skeletonOnReload: true,
    });
  }

  show(record: R): void {
    this.record = record;
    void this.codes.load();
  }

  /** Each card loads by itself. A stale reply only reaches a card that is no longer shown. */
  reloadFigures(): void {
    if (!this.record) return;
    const table = this.settings.table(this.record);
    const components = (this.codes.value ?? []).flatMap((code) => table[code ?? ""] ?? []);
    this.cards = components.map((component) => ({ component }));
    for (const card of this.cards) void this.fill(card);
    this.host.render();
  }

  private async fill(card: (typeof this.cards)[number]): Promise<void> {
    try {
      card.figures = await card.component.figures();
    } catch (failure) {
      card.figures = "failed";
      if (!(failure instanceof ServiceError)) throw failure;
    } finally {
      this.host.render();
    }
  }

  view(record: R, fees?: Fee[]): Part {
    const more = this.settings.more?.(record);
    return this.codes.view(() =>
      this.cards.length || more ? [this.cards.map((card) => this.card(card, fees)), more] : emptytip(),
    );
  }

  private card({ component, figures }: (typeof this.cards)[number], fees?: Fee[]): Part {
    const { title, open, add, feeFigures } = component;
    const retry = linkButton("重试", () => this.reloadFigures());
    const shown = typeof figures === "object" && figureList({ ...figures, ...(fees && feeFigures?.(fees)) });
    return html`
      <section class="block hub-card" aria-label=${title}>
        <button type="button" class="hub-card-link" @click=${open}>
          <span class="hub-card-title">${title}</span>
          ${shown || html`<span class="hub-card-note">${figures ? "加载失败" : "加载中…"}</span>`}
          <span class="row-arrow">${icon("forward")}</span>
        </button>
        ${figures === "failed" ? retry : add ? linkButton("添加", add) : nothing}
      </section>`;
  }
}

const figureList = (figures: Figures) =>
  html`<span class="hub-figures">${Object.entries(figures).map(
    ([label, value]) => html`<span><small>${label}</small><b class="num">${asFigure(value)}</b></span>`,
  )}</span>`;
