/**
 * The levels of an analysis on one page. The path and the figures change together, once the reply has come: a step
 * that fails moves nothing. The back button climbs one level and asks again; the back key leaves at any depth.
 *
 *     private readonly drill = new DrillPath<Area, Row[]>(this, { load: (area) => listBelow(area), nameOf: … });
 *     // … in the view, below the bars:
 *     this.drill.view((rows) => rows.map((row) => card(row, () => this.drill.enter(row))))
 */
import { html, nothing } from "lit-html";
import { LatestLoad } from "#blocks/latestLoad";
import { LoadedRecord } from "#blocks/loadedRecord";
import { reportFailure, ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { report } from "#screen/failures";
import { icon } from "#screen/icons";
import type { Page } from "#screen/page";
import { content, type Part } from "#screen/views";

export interface DrillPathSettings<Node, Level> {
  /** The level below `node`; without one, the top level. */
  load: (node: Node | undefined) => Promise<Level>;
  nameOf: (node: Node) => Part;
  /** The first entry of the breadcrumb; "全部" by default. */
  topName?: () => Part;
  /** The path to open with. */
  start?: readonly Node[];
  /** Whether the outcome of a step down says that there is no lower level. */
  isDeadEnd?: (outcome: Level | ServiceError) => boolean;
  onDeadEnd?: () => void;
  /** Runs whenever a level has been put on screen. */
  onShow?: (level: Level) => void;
  /** In place of the usual report, when the top level fails. */
  onTopFailure?: (failure: ServiceError) => void;
  /** Every level opens scrolled to the top, also on the way back. */
  forgetsScroll?: boolean;
  /** The back button leaves the page instead of climbing. */
  isOneWay?: boolean;
}

export const isEmptyList = (outcome: unknown): boolean => Array.isArray(outcome) && outcome.length === 0;

export class DrillPath<Node, Level extends object> {
  /** The nodes that were entered; empty at the top level. */
  viewPath: readonly Node[];
  /** By depth: where each level was scrolled to when it was left. */
  private readonly scrollTops: number[] = [];
  /** The path of the latest step, as JSON. */
  private target = "";
  private readonly loads: LatestLoad;
  private readonly level: LoadedRecord<Level>;

  constructor(
    private readonly page: Page<object>,
    private readonly settings: DrillPathSettings<Node, Level>,
  ) {
    this.viewPath = settings.start ?? [];
    this.loads = new LatestLoad(page);
    this.level = new LoadedRecord(page, {
      load: () => settings.load(this.node),
      onLoad: (level) => this.arrived(level),
      onFailure: (failure) => this.node === undefined && settings.onTopFailure?.(failure),
      skeletonOnReload: true,
    });
    page.addBackDefaults(() =>
      this.node === undefined || settings.isOneWay
        ? {}
        : { button: { action: () => void this.go(this.viewPath.slice(0, -1)) } },
    );
  }

  /** The node whose level is on screen. */
  get node(): Node | undefined {
    return this.viewPath.at(-1);
  }

  enter(node: Node): void {
    this.rememberScroll();
    this.scrollTops[this.viewPath.length + 1] = 0;
    void this.go([...this.viewPath, node]);
  }

  /** Asks for the level on screen again, as for another period. */
  reload(): void {
    this.loads.cancel();
    this.rememberScroll();
    void this.level.load();
  }

  private async go(path: readonly Node[]): Promise<void> {
    const { load, isDeadEnd, onTopFailure } = this.settings;
    const isDown = path.length > this.viewPath.length;
    // A second tap on the level that is already loading needn't ask again.
    const target = JSON.stringify(path);
    if (this.loads.isUnderWay && this.target === target) return;
    this.target = target;
    const step = this.loads.run(
      () => load(path.at(-1)),
      (failure) => {
        if (!(failure instanceof ServiceError)) report(failure);
        else if (isDown && isDeadEnd?.(failure)) this.deadEnd();
        else ((path.length === 0 && onTopFailure) || reportFailure)(failure);
      },
    );
    this.page.render();
    const level = await step;
    this.page.render();
    if (!level) return;
    if (isDown && isDeadEnd?.(level)) return this.deadEnd();
    this.viewPath = path;
    this.level.set(level);
  }

  private deadEnd(): void {
    void toast("末级区域市场不能继续穿透", "tips");
    this.settings.onDeadEnd?.();
  }

  private get scroller(): Element | null {
    return this.page.page.container.querySelector(".page-content");
  }

  private rememberScroll(): void {
    if (this.level.value && !this.settings.forgetsScroll)
      this.scrollTops[this.viewPath.length] = this.scroller?.scrollTop ?? 0;
  }

  private arrived(level: Level): void {
    this.settings.onShow?.(level);
    this.page.renderNow();
    this.scroller?.scrollTo(0, this.scrollTops[this.viewPath.length] ?? 0);
  }

  /** The breadcrumb and, scrolling below it, the level. */
  view(show: (level: Level) => Part): Part {
    const { nameOf, topName } = this.settings;
    const { isUnderWay } = this.loads;
    const names = [topName?.() ?? "全部", ...this.viewPath.map(nameOf)];
    return html`
      <nav class="analysis-trail" aria-label="当前范围">
        ${names.map((name, index) => html`${index > 0 ? icon("forward") : nothing}<span>${name}</span>`)}
        ${isUnderWay ? html`<b class="loader loader-small" role="status" aria-label="加载中"></b>` : nothing}
      </nav>
      ${content(this.level.view(show), isUnderWay ? "analysis-leaving" : "")}`;
  }
}
