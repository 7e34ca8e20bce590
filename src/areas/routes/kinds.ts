/** The menus of routes and cycles: their lists add and delete alike, and their details edit and delete alike. */
import { html, nothing, type TemplateResult } from "lit-html";
import { deleteCycles } from "#areas/routes/cycle";
import type { BaseRecord } from "#areas/routes/record";
import { deleteRoutes } from "#areas/routes/route";
import type { PagedList } from "#blocks/list/pagedList";
import { ask, toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import type { Host } from "#screen/page";
import { goBack, openPage, refreshPage } from "#screen/stack";
import { type BarButton, bottomBar, content, navbar, type Part } from "#screen/views";

interface Kind {
  noun: string;
  list: "pages/lineMaintain" | "pages/lineCycle";
  form: "pages/lineMaintainAdd" | "pages/lineCycleAdd";
  remove: (records: readonly BaseRecord[]) => Promise<unknown>;
}

export const ROUTES: Kind = {
  noun: "路线",
  list: "pages/lineMaintain",
  form: "pages/lineMaintainAdd",
  remove: deleteRoutes,
};
export const CYCLES: Kind = {
  noun: "周期",
  list: "pages/lineCycle",
  form: "pages/lineCycleAdd",
  remove: deleteCycles,
};

/** Reloads the list after a record has changed, and the search page, where it may have been found. */
export function refreshLists(kind: Kind): void {
  refreshPage(kind.list);
  refreshPage("pages/clienteleSearch");
}

/** Returns false, after a toast, if a record is assigned to others and so can't be deleted. */
async function remove(kind: Kind, records: readonly BaseRecord[]): Promise<boolean> {
  const isAssigned = records.some(({ type }) => type === "public");
  if (isAssigned) void toast(`删除${kind.noun}中存在被分配${kind.noun}，不允许删除`, "error");
  else await kind.remove(records);
  return !isAssigned;
}

const more = (onClick: () => void): BarButton => ({ icon: "more", label: "更多", onClick });

export function listView<R extends BaseRecord>(
  host: Host,
  kind: Kind,
  { title, bar, list }: { title: string; bar: Part; list: PagedList<R> },
): TemplateResult {
  const add = () => openPage(kind.form, {});
  const menu = async () => {
    const choice = await askMenu({ add: "新增", remove: "删除" });
    if (choice === "add") await add();
    else if (choice) list.startSelecting();
  };
  const removeChosen = async () => {
    const { chosen } = list;
    if (chosen.length === 0) return void toast("请先选择一项");
    if (!(await ask("是否删除？"))) return;
    list.stopSelecting();
    if (await remove(kind, chosen)) void list.reload();
  };
  return html`
    ${navbar({ title, right: [list.selecting ? { text: "取消", onClick: () => list.stopSelecting() } : more(menu)] })}
    ${bar}
    ${content(list.view())}
    ${list.selectionBar({ text: "删除", kind: "danger", onClick: () => host.write(removeChosen) })}
    ${list.selecting ? nothing : bottomBar([{ text: `新增${kind.noun}`, onClick: add }])}`;
}

/** There is no menu until the record has loaded. */
export function detailMenu(
  host: Host,
  kind: Kind,
  record: BaseRecord | undefined,
  edit: () => unknown,
): BarButton[] {
  if (!record) return [];
  const removeIt = async () => {
    if (!(await ask("是否删除？")) || !(await remove(kind, [record]))) return;
    void toast("删除成功！", "success");
    refreshLists(kind);
    await goBack();
  };
  const menu = async () => {
    const choice = await askMenu({ edit: "编辑", remove: "删除" });
    if (choice === "edit") edit();
    else if (choice) await host.write(removeIt);
  };
  return [more(menu)];
}
