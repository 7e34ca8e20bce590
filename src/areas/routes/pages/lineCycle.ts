/** The user's route cycles. */
import type { TemplateResult } from "lit-html";
import { firstDay, lastDay, listCycles } from "#areas/routes/cycle";
import { CYCLES, listView } from "#areas/routes/kinds";
import { listBar } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { type BackRule, Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { tag } from "#screen/views";

export default class LineCyclePage extends Page {
  private readonly list = pagedList(this, {
    load: () => listCycles(),
    row: (cycle) => ({
      title: `${firstDay(cycle)} 至 ${lastDay(cycle)}`,
      after: cycle.type === "public" ? tag("被分配", "orange") : "",
      lines: [cycle.subjectName, cycle.name || cycle.code],
      onClick: () => openPage("pages/lineCycleDetail", { id: cycle.id, type: cycle.type }),
    }),
    start: "asked",
    end: "loaded",
  });

  override afterFromPageBack(): void {
    void this.list.reload();
  }

  override backRule(): BackRule {
    return this.list.selecting ? { action: () => this.list.stopSelecting() } : {};
  }

  view(): TemplateResult {
    const { list } = this;
    const bar = list.total === undefined ? "" : listBar({ count: list.countText("个周期") });
    return listView(this, CYCLES, { title: "路线周期", bar, list });
  }
}
