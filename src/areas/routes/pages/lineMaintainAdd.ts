/** Creates or edits a route: its name, and its terminals in order. */
import { html, type TemplateResult } from "lit-html";
import { ROUTES, refreshLists } from "#areas/routes/kinds";
import { getRoute, type Route, routeBody, saveRoute, stopsOf } from "#areas/routes/route";
import { StopList } from "#areas/routes/stopList";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { Maybe } from "#core/nullable";
import { Saving } from "#core/saving";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, type Part } from "#screen/views";

export default class LineMaintainAddPage extends Page<{ id?: Maybe<string>; isedit?: boolean }> {
  private readonly stopList = new StopList(this);
  private readonly stored = loadedRecord(this, {
    load: () => getRoute(this.query.id),
    onLoad: (route) => {
      this.form.assign({ name: route.name ?? "" });
      this.stopList.append(stopsOf(route));
      this.untouched = this.entries;
    },
  });

  private readonly form = new PickerForm<{ name: string }>(this, {
    defaults: { name: "" },
    sections: (row) => {
      const { stops } = this.stopList;
      const list = stops.length ? this.stopList.view() : emptytip({ text: "还没有终端，请点下方“添加终端”" });
      return [
        [row.text("name", "路线名称", { required: "名称不能为空" })],
        {
          title: "拜访顺序",
          after: this.sortButton(),
          rows: [row.custom("", list, { error: stops.length === 0 && "终端不能为空！" })],
        },
      ];
    },
  });
  private untouched = this.entries;
  private readonly saving = new Saving<Route>({ read: getRoute, replacesRows: true });

  private get entries(): string {
    return JSON.stringify([this.form.record, this.stopList.stops]);
  }

  override backRule(): BackRule {
    return { ask: this.entries !== this.untouched };
  }

  view(): TemplateResult {
    const { id, isedit } = this.query;
    const hidden = Boolean(id) && !this.stored.value;
    return html`
      ${navbar({ title: isedit ? "路线编辑" : "路线新增" })}
      ${content(id ? this.stored.view(() => this.form.view()) : this.form.view())}
      ${bottomBar([
        { text: "添加终端", kind: "plain", hidden, onClick: () => this.addTerminals() },
        { text: "保存", hidden, onClick: () => this.save() },
      ])}`;
  }

  private sortButton(): Part {
    const { stops, isSorting } = this.stopList;
    if (stops.length < 2) return "";
    return html`<button type="button" class="stop-sort" @click=${() => this.stopList.toggleSorting()}>${isSorting ? "完成" : "拖动排序"}</button>`;
  }

  private async addTerminals(): Promise<void> {
    const { selectedDatas = [] } = (await pick("pages/lineMaintainRefer", {})) ?? {};
    this.stopList.append(
      selectedDatas.map(({ id, code, name }) => ({ terminalId: id, terminalCode: code, terminalName: name })),
    );
  }

  private save(): Promise<void> {
    return this.form.save(async ({ name }) => {
      const edited = this.stored.value;
      await this.saving.send(routeBody(name, this.stopList.stops, edited), saveRoute);
      void toast("保存成功", "success");
      if (!edited) return goBack({ url: "pages/lineMaintain", force: true });
      refreshLists(ROUTES);
      return goBack({ url: "pages/lineMaintainDetail", force: true, query: { id: edited.id } });
    });
  }
}
