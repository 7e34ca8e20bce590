/**
 * Picks a market area by drilling down from the user's own areas, and answers with its ERP code. The other kinds have a
 * title but no list yet.
 */
import { html, type TemplateResult } from "lit-html";
import { DrillDown } from "#blocks/drillDown/drillDown";
import { type Area, areaUser, areaWalk, ownAreas } from "#blocks/drillDown/marketArea";
import { PickerPage } from "#blocks/optionPicker/pick";
import { toast } from "#screen/dialogs";
import { goBack } from "#screen/stack";
import { content, emptytip, navbar } from "#screen/views";

const TITLES = {
  market_areas: "选择区域市场",
  organizationRef: "财务组织",
  departmentRef: "承担部门",
};

interface AreaQuery {
  type: keyof typeof TITLES;
}

interface AreaAnswer extends AreaQuery {
  text: string;
  /** Both are the area's code in the ERP system; missing when no area was chosen. */
  id?: string;
  code?: string;
}

export default class ShopingAndPlanFilterController extends PickerPage<AreaQuery, AreaAnswer> {
  private readonly areas = new DrillDown<Area>(this, {
    ...areaWalk,
    choosing: true,
    first: { id: "", name: "全部" },
    onNothingBelow() {
      toast("没有下级区域市场了", "error");
      return true;
    },
    onFailure: (_failure, isUp) => isUp && goBack(),
  });

  protected get hasAreas(): boolean {
    return this.type === "market_areas";
  }
  private get type(): keyof typeof TITLES {
    return this.page.addressQuery["type"] as keyof typeof TITLES;
  }

  override pageInit(): void {
    const user = this.hasAreas && areaUser();
    if (user) void this.areas.start({ level: user.level ?? 1, records: ownAreas() });
  }

  view(): TemplateResult {
    const title = TITLES[this.type] ?? "";
    if (!this.hasAreas) return html`${navbar({ title })}${content(emptytip())}`;
    return html`
      ${navbar({ title, right: [{ text: "确定", onClick: () => this.answer() }] })}
      ${this.areas.trailView()}
      ${content(this.areas.view(), "chose-area")}`;
  }

  private answer(): void {
    const { name: text = "", erp_code, kqcode } = this.areas.choice ?? {};
    const code = erp_code || kqcode || undefined;
    this.handBack({ type: this.type, text, id: code, code });
  }
}
