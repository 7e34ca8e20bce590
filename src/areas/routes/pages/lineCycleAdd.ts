/** Creates or edits a cycle: its period, its subject, and the routes of each day. */
import { html, type TemplateResult } from "lit-html";
import {
  type CycleDraft,
  cycleBody,
  firstDay,
  getCycle,
  lastDay,
  type RouteCycleRecord,
  saveCycle,
} from "#areas/routes/cycle";
import { allRoutes } from "#areas/routes/route";
import { WeekGrid } from "#areas/routes/weekGrid";
import { dayFromNow } from "#blocks/filter/dates";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { Maybe } from "#core/nullable";
import { Saving } from "#core/saving";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

export default class LineCycleAddPage extends Page<{ ids?: Maybe<string>; frompageurl?: string }> {
  private readonly grid = new WeekGrid(this);
  private readonly loaded = loadedRecord(this, {
    load: async () => {
      const { ids } = this.query;
      const [routes, cycle] = await Promise.all([allRoutes(), ids ? getCycle(ids) : undefined]);
      return { routes, cycle };
    },
    onLoad: ({ routes, cycle }) => {
      this.grid.fill(routes, cycle);
      const { subjectId, subjectCode, subjectName } = cycle ?? {};
      if (cycle)
        this.form.assign({
          start: firstDay(cycle),
          end: lastDay(cycle),
          subjectId,
          subjectCode,
          subjectName,
        });
      this.untouched = this.entries;
    },
  });

  private readonly form = new PickerForm<CycleDraft>(this, {
    sections: (row, draft) => {
      const notBeforeToday = (field: "start" | "end") => () => {
        if (draft[field] < dayFromNow()) draft[field] = dayFromNow();
      };
      return [
        [
          row.date("start", "起始时间", { required: "起始时间不能为空", onChange: notBeforeToday("start") }),
          row.date("end", "截止时间", {
            required: "截止时间时间不能为空",
            onChange: notBeforeToday("end"),
            error: draft.start > draft.end && "结束时间不能早于开始时间",
          }),
          row.picker("subjectId", "拜访主题", {
            required: "主题不能为空",
            name: "subjectName",
            pick: pickSubject,
            onPick: ({ code }) => Object.assign(draft, { subjectCode: code }),
          }),
        ],
        { title: "每天的路线", rows: [row.custom("", this.grid.view())] },
      ];
    },
  });
  private untouched = this.entries;
  private readonly saving = new Saving<RouteCycleRecord>({ read: getCycle, replacesRows: true });

  /** The user may have changed or deleted a route on its detail page. */
  override async afterFromPageBack(): Promise<void> {
    const { value } = this.loaded;
    if (!value || !samePage(this.page.fromPage?.url, "pages/lineMaintainDetail")) return;
    const routes = await allRoutes();
    this.grid.update(value.routes, routes);
    value.routes = routes;
  }

  private get entries(): string {
    return JSON.stringify([this.form.record, this.grid.ticked]);
  }

  override backRule(): BackRule {
    return { ask: this.entries !== this.untouched };
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.query.ids ? "周期编辑" : "周期新增" })}
      ${content(this.loaded.view(() => this.form.view()))}
      ${bottomBar([{ text: "保存", hidden: !this.loaded.value, onClick: () => this.save() }])}`;
  }

  private save(): Promise<void> {
    return this.form.save(async (draft) => {
      const edited = this.loaded.value?.cycle;
      await this.saving.send(cycleBody(draft, this.grid.ticked, edited), saveCycle);
      void toast("保存成功", "success");
      if (edited) await goBack({ url: "pages/lineCycleDetail", force: true, query: { id: edited.id } });
      else await goBack({ url: "pages/lineCycle", force: true });
    });
  }
}

async function pickSubject() {
  const subject = await pick("corpPages/newAgentGoodOptions", {
    type: "getallSubject",
    selectValue: {},
    mulit: false,
  });
  return subject?.id ? subject : undefined;
}
