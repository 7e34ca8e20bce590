/** Where a patrol begins: at a terminal nearby, or with an activity. */
import { html, type TemplateResult } from "lit-html";
import { ActivityTab } from "#areas/patrols/activityTab";
import { DailyTab } from "#areas/patrols/dailyTab";
import { filterButton } from "#blocks/list/listBar";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { navbar, tabStrip } from "#screen/views";

const TABS = [
  { key: true, text: "日常巡查" },
  { key: false, text: "活动巡查" },
];

export default class PatrolReferPage extends Page<{ plannedTime?: number }> {
  /** Made anew at each choice: it starts without a filter, and with a new fix. */
  private tab: DailyTab | ActivityTab = new DailyTab(this);

  override refresh(): void {
    this.tab.refresh();
  }

  view(): TemplateResult {
    const isDaily = this.tab instanceof DailyTab;
    const add = () => openPage("pages/posterminaladd?isNew=true", { fromPageUrl: this.page.url });
    const action =
      this.tab instanceof ActivityTab
        ? filterButton(this.tab.filter)
        : { icon: "icon-newly", label: "新增终端", onClick: add };
    return html`
      ${navbar({ title: "终端巡查", right: [action] })}
      ${tabStrip(TABS, isDaily, (daily) => this.choose(daily))}
      ${this.tab.view()}`;
  }

  private choose(isDaily: boolean): void {
    this.tab = isDaily ? new DailyTab(this) : new ActivityTab(this);
    this.render();
  }
}
