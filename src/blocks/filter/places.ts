/** Items that walk down a hierarchy in their layer: the company's market areas, the country's divisions. */

import { DrillDown, type DrillSettings, type Point } from "#blocks/drillDown/drillDown";
import { type Area, areaUser, areaWalk, ownAreas } from "#blocks/drillDown/marketArea";
import type { FilterOption } from "#blocks/filter/field";
import { ALL, LayerField, type LayerFieldSettings } from "#blocks/filter/layerField";
import { namedRows } from "#core/nullable";
import { get, type Paged } from "#core/service";
import { toast } from "#screen/dialogs";

interface Place {
  id: string;
  name: string;
  parentId?: string | null;
}

type Rules<R> = Pick<DrillSettings<R>, "list" | "markOf" | "up" | "onNothingBelow">;

/** A row's round mark chooses it, the button of the bar takes it. */
abstract class PlaceField<R extends Place> extends LayerField {
  readonly type = "select";
  protected readonly walk = new DrillDown<R>(this.panel, {
    choosing: true,
    first: { id: "", name: ALL },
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

  /** The choice of an earlier visit to the layer counts as long as the panel is open. */
  private takeChoice(): void {
    const { choice } = this.walk;
    this.take(choice ? [{ name: choice.name, value: choice.id }] : []);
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
    // Roles without a level of their own go on from where the last walk ended.
    void this.walk.start({ level: user.level ?? this.walk.level, records: ownAreas() }, this.current);
    this.show();
  }
}

const COUNTRY = "CN";

/** A division without others below is the answer, with the whole way to it as its name. */
class DivisionField extends PlaceField<Place> {
  protected rules(): Rules<Place> {
    return {
      async list(_level, parentId) {
        const params = { "search_EQ_parent.id": parentId, levelType: 1 };
        const reply = await get<Paged<Place>>("HTTP_CUSTOMERS_REFER_DISTRICTS", params, {
          showPreloader: true,
        });
        return namedRows(reply?.content);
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
