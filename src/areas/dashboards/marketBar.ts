/** The chips that narrow a dashboard to one market, or drill down into its children. */
import { html, nothing, type TemplateResult } from "lit-html";
import { getMarketChildren, type MarketChip } from "#areas/dashboards/dashboard";
import { chipButton } from "#blocks/filter/chipButton";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { setValueToLocalStorage } from "#core/storage";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";

interface Market {
  id: string;
  name: string;
}

const WHOLE_SCOPE: Market = { id: "", name: "" };
const LOWEST_LEVEL = 5;
const LEVELS_WITH_CHILDREN = [3, 4];
/** A longer list is collapsed, and the toggle takes the last place. */
const MOST_CHIPS = 5;

export class MarketBar {
  chosen = WHOLE_SCOPE;
  /** What the first chip stands for: the market that was last drilled into. */
  private remembered = WHOLE_SCOPE;
  private isExpanded = false;
  private readonly chips: LoadedRecord<MarketChip[]>;

  constructor(
    private readonly host: Host,
    private readonly handlers: { onChoose(): void; onReset(): void; isLoading(): boolean },
  ) {
    this.chips = loadedRecord(host, {
      load: () => getMarketChildren(this.remembered.id),
      skeletonOnReload: true,
      lines: 1,
    });
    this.remember(WHOLE_SCOPE);
  }

  view(): TemplateResult {
    return html`
      <section class="dashboard-markets">
        <header>
          <h2>${icon("place")}${this.chosen.name || "全部市场"}</h2>
          <button type="button" @click=${() => this.reset()}>${icon("arrow_counterclockwise")}重置</button>
        </header>
        ${this.chips.view((chips) => this.chipsView(chips))}
      </section>`;
  }

  private chipsView(chips: MarketChip[]): TemplateResult {
    const isLong = chips.length > MOST_CHIPS;
    const shown = isLong && !this.isExpanded ? chips.slice(0, MOST_CHIPS - 1) : chips;
    return html`<div class="filter-chips" role="group" aria-label="市场">
      ${this.chip(String(this.remembered.id), this.remembered.name || "全部", () => this.chooseAll())}
      ${shown.map((chip) => this.chip(String(chip.id), chip.name ?? "", () => this.choose(chip)))}
      ${isLong ? this.toggle() : nothing}
    </div>`;
  }

  private chip(id: string, name: string, choose: () => void): TemplateResult {
    const isChosen = id === String(this.chosen.id);
    const onTap = () => this.isBeingLoaded(id) || choose();
    return chipButton(name, isChosen, onTap);
  }

  /** A tap on the chosen market refreshes it, but a double tap must not send the slow queries twice. */
  private isBeingLoaded(id: string): boolean {
    return id === String(this.chosen.id) && this.handlers.isLoading();
  }

  private toggle(): TemplateResult {
    const { isExpanded } = this;
    const flip = () => {
      this.isExpanded = !isExpanded;
      this.host.render();
    };
    return html`<button type="button" class="ui-checklist-item" aria-expanded=${isExpanded} aria-label=${isExpanded ? nothing : "更多市场"}
      @click=${flip}>${isExpanded ? "点击收起" : ".\u00a0.\u00a0."}</button>`;
  }

  private choose({ id, name, organizationType }: MarketChip): void {
    const level = Number(organizationType);
    this.chosen = { id: id ?? "", name: name ?? "" };
    if (level !== LOWEST_LEVEL) this.remember(this.chosen);
    if (LEVELS_WITH_CHILDREN.includes(level)) this.loadChips();
    this.handlers.onChoose();
  }

  private chooseAll(): void {
    this.chosen = this.remembered;
    this.isExpanded = false;
    this.handlers.onChoose();
  }

  private reset(): void {
    if (this.isBeingLoaded(WHOLE_SCOPE.id) && this.chips.isLoading) return;
    this.chosen = WHOLE_SCOPE;
    this.remember(WHOLE_SCOPE);
    this.loadChips();
    this.handlers.onReset();
  }

  private loadChips(): void {
    this.isExpanded = false;
    void this.chips.load();
  }

  private remember(market: Market): void {
    this.remembered = market;
    setValueToLocalStorage("buttonId", market.id);
    setValueToLocalStorage("buttonName", market.name);
  }
}
