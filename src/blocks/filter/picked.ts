/** A filter item whose records are chosen on a picker page; the panel is hidden meanwhile. */
import { html, type TemplateResult } from "lit-html";
import { type Choices, Field, type FieldSettings, type FilterOption } from "#blocks/filter/field";
import { choiceText } from "#core/texts";
import { icon } from "#screen/icons";

export interface PickedSettings<R> extends FieldSettings {
  /** Opens a picker with the records picked so far, and resolves with the new list. */
  pick: (records: R[]) => Promise<readonly R[] | undefined>;
  /** `id` and `name` unless given. */
  choice?: (record: R) => { value: unknown; name: unknown };
}

/** Multiple selection; each record can be removed again. */
class Picked<R extends object> extends Field<PickedSettings<R>> {
  readonly type = "multiselect";

  protected override get isMulti(): boolean {
    return true;
  }

  view(): TemplateResult {
    const { label } = this.settings;
    return this.frame(html`
      <h2>${label}</h2>
      <div class="filter-picked ui-multiselect-result customerSelectResult">
        ${(this.chosen ?? []).map(
          (one) => html`<span class="ui-multiselect-result-item" data-id=${one.value}>${one.name}
            <button type="button" class="J-removebtn" aria-label="移除${one.name}" @click=${() => this.remove(one)}>${icon("close")}</button></span>`,
        )}
        <button type="button" class="filter-pick" aria-label="选择${label}" @click=${() => this.pick()}>${icon("icon-newly")}选择</button>
      </div>`);
  }

  private remove(choice: Choices[number]): void {
    this.choose((this.chosen ?? []).filter((one) => one !== choice));
  }

  private pick(): void {
    const chosen = this.chosen ?? [];
    // A choice that was set from outside has no record to give the picker, so it stays.
    const preset = chosen.filter(({ record }) => !record);
    const records = chosen.flatMap(({ record }) => (record ? [record as R] : []));
    void this.panel.hideWhile(async () => {
      const picked = (await this.settings.pick(records))?.map(this.asChoice);
      if (!picked) return;
      this.choose([...preset.filter(({ value }) => !picked.some((one) => one.value === value)), ...picked]);
    });
  }

  private readonly asChoice = (record: R): Choices[number] => {
    const { choice = ({ id, name }: { id?: unknown; name?: unknown }) => ({ value: id, name }) } =
      this.settings;
    const { value, name } = choice(record);
    return { value: String(value), name: choiceText(value, name), record };
  };
}

export const picked =
  <R extends object>(settings: PickedSettings<R>): FilterOption =>
  (panel) =>
    new Picked(panel, settings);
