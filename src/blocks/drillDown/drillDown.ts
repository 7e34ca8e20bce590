/**
 * Drills down a hierarchy, one level at a time, with a breadcrumb trail:
 *
 *     areas = new DrillDown<Area>(this, {
 *       list: listAreas,
 *       markOf: (area) => area.parentId ?? TOP,
 *       up: ({ mark, level }) => (mark === TOP ? { level, records: ownAreas } : { level, parentId: mark }),
 *       onNothingBelow: (area) => answer(area),
 *     });
 *     pageInit() { this.areas.start({ level: 4, records: ownAreas }); }
 *     view = () => html`${this.areas.trailView()}${content(this.areas.view())}`;
 *
 * Nothing moves before the next level has come: after a failure all stands as it stood, and the same tap asks again.
 */
import { html, nothing } from "lit-html";
import { TreeList, type TreeRow } from "#blocks/choice/treeList";
import { LatestLoad } from "#blocks/latestLoad";
import { Retry } from "#blocks/list/retry";
import { reportFailure } from "#core/service";
import { icon } from "#screen/icons";
import type { Host } from "#screen/page";
import { emptytip, type Part, skeletonRows } from "#screen/views";

interface Place {
  id: string;
  name: string;
}

/** One breadcrumb, and the list it came from. */
export interface Point {
  name: string;
  /** Identifies that list: its parent's id, or a keyword if it has no parent. */
  mark: string;
  level: number;
}

/** One level: given records, or a function that loads them. */
export interface Level<R> {
  level: number;
  parentId?: string;
  records?: readonly R[];
}

export interface DrillSettings<R> {
  list: (level: number, parentId?: string) => Promise<readonly R[]>;
  /** Filters the loaded records. */
  fitting?: (records: readonly R[], level: number) => readonly R[];
  /** `isTop`: the record is in the list that the drill-down started with. */
  markOf: (record: R, level: number, isTop: boolean) => string;
  /** The level that a breadcrumb returns to; without it the trail can't be tapped. */
  up?: (point: Point) => Level<R>;
  /** Called when a tap on `record` or on the trail loads an empty level. Return true to show it anyway. */
  onNothingBelow: (record: R | undefined, trail: readonly Point[]) => boolean | undefined;
  onFailure?: (failure: unknown, isUp: boolean) => void;
  /** Rows can be chosen at any level; otherwise a tap drills down. */
  choosing?: boolean;
  /** The selection is cleared when another level is loaded. */
  forgets?: boolean;
  /** Shown above the rows; highlighted while there is no current value. */
  first?: TreeRow;
  /** Extra markup hooks for the rows. */
  row?: (record: R) => Partial<TreeRow>;
}

export class DrillDown<R extends Place> {
  trail: readonly Point[] = [];
  level = 1;
  /** The row that was last chosen; it may stand on a level no longer shown. */
  choice?: R;
  private current = "";
  /** Stands in for the rows until a first level has come: the skeleton, the failure or the empty state. */
  private placeholder?: () => Part;
  private readonly loads: LatestLoad;
  private readonly tree: TreeList<R>;

  constructor(
    private readonly host: Host,
    private readonly settings: DrillSettings<R>,
  ) {
    this.loads = new LatestLoad(host);
    this.tree = new TreeList(host, { row: (record) => this.row(record), first: settings.first });
  }

  /** Restarts at the top and highlights the record with the id `current`. False if nothing was loaded. */
  start(level: Level<R>, current = ""): Promise<boolean> {
    const retry = new Retry(this.host, () => void begin());
    const begin = () => {
      this.showInstead(skeletonRows);
      return this.go(level, [], undefined, (failure) => this.showInstead(() => retry.block(failure)));
    };
    this.current = current;
    return begin();
  }

  private showInstead(placeholder: () => Part): void {
    this.placeholder = placeholder;
    this.host.render();
  }

  enter(record: R): Promise<boolean> {
    const { level, trail, settings } = this;
    const point = { name: record.name, mark: settings.markOf(record, level, trail.length === 0), level };
    return this.go({ level: level + 1, parentId: record.id }, [...trail, point], record);
  }

  /** Returns to the breadcrumb's list; of two with the same name the first wins. */
  private leave({ name }: Point): void {
    const index = this.trail.findIndex((point) => point.name === name);
    const point = this.trail[index];
    if (point && this.settings.up) void this.go(this.settings.up(point), this.trail.slice(0, index));
  }

  private async go(
    next: Level<R>,
    trail: readonly Point[],
    tapped?: R,
    showFailure?: (failure: unknown) => void,
  ): Promise<boolean> {
    const { list, fitting, onNothingBelow, onFailure, forgets } = this.settings;
    const records = await this.loads.run(
      async () => next.records ?? list(next.level, next.parentId),
      (failure) => {
        reportFailure(failure);
        showFailure?.(failure);
        onFailure?.(failure, !tapped);
      },
    );
    if (!records) return false;
    this.showInstead(emptytip);
    const isEmpty = !next.records && records.length === 0;
    if (isEmpty && !onNothingBelow(tapped, trail)) return false;
    if (forgets && !next.records) this.choice = undefined;
    this.trail = trail;
    this.level = next.level;
    this.tree.show(next.records ?? fitting?.(records, next.level) ?? records, this.current);
    return true;
  }

  /* ---------- The view ---------- */

  trailView(): Part {
    if (this.trail.length === 0) return nothing;
    return html`<nav class="drill-trail page-content-top informationWrap" aria-label="已选路径">
      ${this.trail.map(
        (point, index) => html`${index > 0 ? icon("forward") : nothing}
          <button type="button" class="marketPoint" data-name=${point.name} data-type=${point.level} data-value=${point.mark}
            ?disabled=${!this.settings.up} @click=${() => this.leave(point)}>${point.name}</button>`,
      )}
    </nav>`;
  }

  view(): Part {
    if (!this.tree.records && this.placeholder) return this.placeholder();
    const isBare = this.tree.records?.length === 0 && !this.settings.first;
    return isBare ? emptytip() : this.tree.view();
  }

  private row(record: R): TreeRow {
    const { choosing, row } = this.settings;
    const enter = () => void this.enter(record);
    return {
      id: record.id,
      name: record.name,
      ...(choosing
        ? { radio: record.id === this.choice?.id, onClick: () => this.choose(record) }
        : { onClick: enter }),
      after: html`<button type="button" class="drill-down btn-item" data-value=${record.id} data-name=${record.name}
        aria-label="${record.name}的下级" tabindex=${choosing ? nothing : -1} @click=${enter}>${choosing ? "下级" : nothing}${icon("forward")}</button>`,
      ...row?.(record),
    };
  }

  private choose(record: R): void {
    // A level still on its way must not take the chosen row off the screen.
    this.loads.cancel();
    this.choice = record;
    this.host.render();
  }
}
