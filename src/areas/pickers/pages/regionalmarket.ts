/**
 * Picks a market area by drilling down from the user's own areas. Tapping a leaf answers; with `isMultiple` an area at
 * any level can be chosen.
 */
import { html, nothing, type TemplateResult } from "lit-html";
import { DrillDown } from "#blocks/drillDown/drillDown";
import {
  type Area,
  type AreaUser,
  areaUser,
  areaWalk,
  OWN,
  ownAreas,
  WHOLE,
} from "#blocks/drillDown/marketArea";
import { PickerPage } from "#blocks/optionPicker/pick";
import { toast } from "#screen/dialogs";
import { bottomBar, content, navbar } from "#screen/views";

interface RegionalMarketQuery {
  /** The caller's current area. */
  originId?: string;
  isMultiple?: boolean;
}

interface RegionalMarketAnswer {
  params: Pick<Area, "id" | "name" | "kqcode">;
}

/** The user is responsible for the whole organisation and has no own areas. */
const SALES_MANAGER = "0005";

export default class RegionalMarketController extends PickerPage<RegionalMarketQuery, RegionalMarketAnswer> {
  private user?: AreaUser;

  private readonly areas: DrillDown<Area> = new DrillDown<Area>(this, {
    ...areaWalk,
    fitting: (areas, level) => this.fitting(areas, level),
    markOf: (area, level, isTop) => this.markOf(area, level, isTop),
    onNothingBelow: (area) => this.leaf(area),
    choosing: this.query.isMultiple,
    forgets: true,
    row: ({ id }) =>
      this.query.isMultiple ? { radio: id === (this.areas.choice?.id ?? this.query.originId) } : {},
  });

  override pageInit(): void {
    this.user = areaUser();
    if (!this.user) return;
    const { roleCode, organizationId, level = 1 } = this.user;
    const { originId, isMultiple } = this.query;
    void this.areas.start(
      roleCode === SALES_MANAGER ? { level: 2, parentId: organizationId } : { level, records: ownAreas() },
      isMultiple ? undefined : originId,
    );
  }

  view(): TemplateResult {
    const { areas } = this;
    return html`
      ${navbar({ title: "选择区域市场" })}
      ${areas.level === 2 ? nothing : areas.trailView()}
      ${content(areas.view(), "ul_list")}
      ${bottomBar([
        {
          text: "保存",
          className: "region-saves",
          hidden: !this.query.isMultiple,
          onClick: () => this.save(),
        },
      ])}`;
  }

  /** The service answers the areas of all organisations at the first level, and all below them at the second. */
  private fitting(areas: readonly Area[], level: number): readonly Area[] {
    const code = this.user?.organizationCode;
    if (level === 1) return areas.filter(({ id }) => id === code);
    if (level !== 2) return areas;
    return areas
      .filter(({ parentCode }) => parentCode === null || parentCode === undefined)
      .map((area) => ({ ...area, parentId: code }));
  }

  private markOf(area: Area, level: number, isTop: boolean): string {
    if (level === 1) return WHOLE;
    if (this.user?.roleCode === SALES_MANAGER) return area.parentId || OWN;
    return level === 2 ? OWN : areaWalk.markOf(area, level, isTop);
  }

  private leaf(area?: Area): false {
    if (area) this.answer(area);
    else toast("没有下级区域市场", "error");
    return false;
  }

  private save(): void {
    const { choice } = this.areas;
    if (choice) this.answer(choice);
    else toast("请维护该组织下面的区域市场", "error");
  }

  private answer({ id, name, kqcode }: Area): void {
    this.handBack({ params: { id, name, ...(kqcode && { kqcode }) } });
  }
}
