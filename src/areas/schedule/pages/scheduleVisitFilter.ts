/** Chooses people of the user's department: `const chosen = await pick("pages/scheduleVisitFilter", {})`. */
import { html, type TemplateResult } from "lit-html";
import { tick } from "#blocks/list/row";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { Nullable } from "#core/nullable";
import { post } from "#core/service";
import { bottomBar, content, listRow, navbar, rows, section } from "#screen/views";

type Person = Nullable<{ id: string; name: string }>;
type PersonGroup = Nullable<{ name: string; items: Person[] }>;

async function listGroups(): Promise<PersonGroup[] | undefined> {
  // The service takes the user from the session, but wants both ids.
  const groups = rowsOf(await post<PersonGroup[]>("HTTP_VISIT_GETDEPTUSERS", { userId: 1, personId: 1 }));
  return groups.length > 0 ? groups : undefined;
}

export default class ScheduleVisitFilterPage extends PickerPage<object, string[]> {
  private readonly tagGroups = loadedRecord(this, { load: listGroups });
  private readonly marked = new Set<Person>();

  private toggle(person: Person): void {
    if (!this.marked.delete(person)) this.marked.add(person);
    this.render();
  }

  private clear(): void {
    this.marked.clear();
    this.render();
  }

  private confirm(): void {
    const people = (this.tagGroups.value ?? []).flatMap(({ items }) => rowsOf(items));
    this.handBack(people.flatMap((person) => (this.marked.has(person) && person.id) || []));
  }

  view(): TemplateResult {
    const row = (person: Person) =>
      listRow({
        title: person.name,
        select: tick(this.marked.has(person)),
        arrow: false,
        onClick: () => this.toggle(person),
      });
    return html`
      ${navbar({ title: "部门人员" })}
      ${content(this.tagGroups.view((groups) => groups.map(({ name, items }) => section(name, rows(rowsOf(items).map(row))))))}
      ${bottomBar([
        { text: "清空", kind: "plain", onClick: () => this.clear() },
        { text: "确定", onClick: () => this.confirm() },
      ])}`;
  }
}
