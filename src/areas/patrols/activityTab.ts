/** The activities to patrol. A tap leads to an activity's terminals. */
import { html, type TemplateResult } from "lit-html";
import { type Activity, listActivities } from "#areas/patrols/activity";
import { activityFilter } from "#areas/patrols/filters";
import { type Filter, listFilter } from "#blocks/filter/filter";
import { listBar } from "#blocks/list/listBar";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import type { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, tag } from "#screen/views";

export class ActivityTab {
  readonly filter: Filter;
  private readonly list: PagedList<Activity>;

  constructor(host: Page<object>) {
    this.filter = listFilter(host, activityFilter(), () => this.list.reloadFromTop());
    this.list = pagedList(host, {
      load: () => listActivities(this.filter.getFilterData()),
      row: ({ id, billCode, merTopic, merTarget, applySeniorTypeCode, applySeniorTypeName }) => ({
        title: merTopic,
        after: applySeniorTypeName && tag(applySeniorTypeName),
        lines: [billCode, merTarget],
        onClick: () =>
          openPage("pages/vhactivityposdetail", {
            activityId: id,
            activityCode: applySeniorTypeCode,
            formPageUrl: host.page.url,
          }),
      }),
      end: "loaded",
    });
  }

  refresh(): void {
    void this.list.reload();
  }

  view(): TemplateResult {
    return html`
      ${listBar({ count: this.list.countText("个活动") })}
      ${content(this.list.view())}`;
  }
}
