/** The application form's business-scope blocks: one section each, and the button that adds one. */
import { type ScopeBlock, type ScopeTables, scopeChoices } from "#areas/customers/forms/businessScope";
import type { CustomerDraft } from "#areas/customers/forms/draft";
import { pick } from "#blocks/optionPicker/pick";
import type { PickerForm, Rows, Section } from "#blocks/pickerForm/pickerForm";
import { addRowButton, removeRowButton } from "#blocks/pickerForm/rowButtons";

interface ScopeSettings {
  form: PickerForm<CustomerDraft>;
  tables: ScopeTables;
  newBlock: () => ScopeBlock;
}

export function scopeSections(
  row: Rows<CustomerDraft>,
  { form, tables, newBlock }: ScopeSettings,
): Section[] {
  const blocks = form.record.scopes ?? [];

  const blockSection = (block: ScopeBlock, index: number): Section => {
    const title = `经营范围 ${index + 1}`;
    const remove = () => form.assign({ scopes: blocks.filter((other) => other !== block) });
    const chips = (kind: keyof ScopeTables, label: string) => {
      const options = scopeChoices(block, kind, tables).map(({ id, name }) => ({
        value: id,
        text: name || id,
      }));
      return row.chips(`scopes.${index}.${kind}`, label, options, { required: true });
    };
    return {
      title,
      after: removeRowButton(`删除${title}`, remove),
      rows: [
        chips("brand", "经营品牌"),
        chips("prodline", "经营产品线"),
        row.picker(`scopes.${index}.staffUserId`, "业务员", {
          required: true,
          name: `scopes.${index}.staffUserName`,
          pick: () =>
            pick("corpPages/newAgentOptions", { type: "staffUserId", selectedTag: `selected-${index + 1}` }),
        }),
      ],
    };
  };

  const add = () => form.assign({ scopes: [...blocks, newBlock()] });
  const addButton = addRowButton("添加经营范围", add);
  return [
    ...blocks.map(blockSection),
    { rows: [row.custom("", addButton, { error: blocks.length === 0 && "经营范围不能为空!" })] },
  ];
}
