/** Filter items that drill down a hierarchy: market areas and administrative divisions. */

import { DrillDown, type DrillSettings, type Point } from "#blocks/drillDown/drillDown";
import { type Area, areaUser, areaWalk, ownAreas } from "#blocks/drillDown/marketArea";
import type { FilterOption } from "#blocks/filter/field";
import { ALL, LayerField, type LayerFieldSettings } from "#blocks/filter/layerField";
import { contentOf } from "#blocks/list/source";
import { namedRows } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { toast } from "#screen/dialogs";

interface Place {
  id: string;
  name: string;
  parentId?: string | null;
}

type Rules<R> = Pick<DrillSettings<R>, "list" | "markOf" | "up" | "onNothingBelow">;

/** A row's radio button selects it; the bar's button confirms. */
abstract class PlaceField<R extends Place> extends LayerField {
  readonly type = "select";
  protected readonly walk = new DrillDown<R>(this.panel, {
    choosing: true,
    first: { id: "", name: ALL, onClick: () => this.takeAll() },
    onFailure: (_failure, isUp) => isUp && this.panel.leavePage(),
    ...this.rules(),
  });
  protected abstract rules(): Rules<R>;

  protected get current(): string | undefined {
    return this.chosen?.[0]?.value;
  }

  protected show(): void {
    this.panel.cover(() =>
      this.layer({
        above: this.walk.trailView(),
        inner: this.walk.view(),
        right: [{ text: "确定", onClick: () => this.takeChoice() }],
      }),
    );
  }

  private takeAll(): void {
    this.walk.choice = undefined;
    this.take([]);
  }

  /** The previous selection is kept while the panel is open. If nothing new is chosen, the field keeps its value. */
  private takeChoice(): void {
    const { choice } = this.walk;
    this.take(choice ? [{ name: choice.name, value: choice.id }] : (this.chosen ?? []));
  }
}

class AreaField extends PlaceField<Area> {
  protected rules(): Rules<Area> {
    return {
      ...areaWalk,
      onNothingBelow() {
        toast("没有下级区域市场了", "tips");
        return true;
      },
    };
  }

  protected open(): void {
    const user = areaUser();
    if (!user) return;
    // Roles without their own level continue where the last drill-down ended.
    void this.walk.start({ level: user.level ?? this.walk.level, records: ownAreas() }, this.current);
    this.show();
  }
}

const COUNTRY = "CN";

/** A leaf division is the answer, with its full path as the name. */
class DivisionField extends PlaceField<Place> {
  protected rules(): Rules<Place> {
    return {
      async list(_level, parentId) {
        const params = { "search_EQ_parent.id": parentId, levelType: 1, page: 0, size: 100 };
        const reply = await get<Paged<Place & { fullName: string }>>(
          "HTTP_CUSTOMERS_REFER_DISTRICTS",
          params,
          { showPreloader: true },
        );
        return namedRows(contentOf(reply)).map((division) => ({
          ...division,
          name: division.fullName ?? division.name,
        }));
      },
      markOf: ({ parentId }) => parentId || COUNTRY,
      onNothingBelow: (division, trail) => !division || this.takeWay(division, trail),
    };
  }

  private takeWay({ id }: Place, trail: readonly Point[]): false {
    this.take([{ name: trail.map(({ name }) => name).join(), value: id }]);
    return false;
  }

  protected async open(): Promise<void> {
    if (await this.walk.start({ level: 1, parentId: COUNTRY }, this.current)) this.show();
  }
}

export const area =
  (settings: LayerFieldSettings): FilterOption =>
  (panel) =>
    new AreaField(panel, settings);
export const division =
  (settings: LayerFieldSettings): FilterOption =>
  (panel) =>
    new DivisionField(panel, settings);
