/** A cycle with its routes by day. */
import { html, type TemplateResult } from "lit-html";
import { firstDay, getCycle, lastDay, type RouteCycleRecord, routesOn, WEEK } from "#areas/routes/cycle";
import { CYCLES, detailMenu } from "#areas/routes/kinds";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, fact, listRow, navbar, type Part, rows, section } from "#screen/views";

export default class LineCycleDetailPage extends Page<{ id: Maybe<string>; type?: Maybe<string> }> {
  private readonly cycle = loadedRecord(this, { load: () => getCycle(this.query.id, this.query.type) });

  override refresh(): void {
    void this.cycle.load();
  }

  view(): TemplateResult {
    const edit = () => openPage("pages/lineCycleAdd", { ids: this.query.id, frompageurl: this.page.url });
    return html`
      ${navbar({ title: "周期详情", right: detailMenu(this, CYCLES, this.cycle.value, edit) })}
      ${content(this.cycle.view(cycleView))}`;
  }
}

function cycleView(cycle: RouteCycleRecord): Part {
  const days = WEEK.flatMap(({ weekDay, name }) => {
    const routes = routesOn(weekDay, cycle).map(({ routeId, routeName }) =>
      listRow({ title: routeName, onClick: () => openPage("pages/lineMaintainDetail", { id: routeId }) }),
    );
    return routes.length ? [section(name, rows(routes))] : [];
  });
  return [
    section("", [
      fact("起始时间", firstDay(cycle)),
      fact("截止时间", lastDay(cycle)),
      fact("拜访主题", cycle.subjectName),
    ]),
    days.length ? days : emptytip({ text: "还没有安排路线" }),
  ];
}
