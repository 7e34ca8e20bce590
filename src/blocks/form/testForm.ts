/** A form without a page, for unit tests: it shows the record at once and records toasts. */
import { detachedHost } from "#screen/detachedHost";
import "#core/fakeStorage";
import type { TemplateComp, TemplateItem, TemplateSchema } from "#blocks/form/schema";
import { type FormSettings, TemplateForm } from "#blocks/form/templateForm";
import { fakeService } from "#core/fakeService";
import { notices } from "#core/notices";

export const toasts: string[] = [];
notices.toast = (text) => void toasts.push(text);
// Name lookups find nothing by default.
fakeService.answer = { body: { status: 1, data: {} } };

export const item = (type: string, key: string, more: Partial<TemplateItem> = {}): TemplateItem => ({
  type,
  key,
  label: key,
  ...more,
});
export const form = (objectKey: string, ...items: TemplateItem[]): TemplateComp => ({
  type: "form",
  objectKey,
  items,
});
export const table = (objectKey: string, ...items: TemplateItem[]): TemplateComp => ({
  type: "table",
  objectKey,
  items,
});

/** A head with the first comp, and one tab for each of the others. */
export const schemaOf = (head: TemplateComp, ...tabs: TemplateComp[]): TemplateSchema => ({
  head: { visible: "1", comps: [head] },
  tabs: tabs.map((comp) => ({ tabName: `${comp.objectKey}页`, visible: "1", comps: [comp] })),
});

export async function testForm(
  schema: TemplateSchema,
  record: object = {},
  { templateId = "t1", ...settings }: Partial<FormSettings> & { templateId?: string } = {},
): Promise<TemplateForm> {
  toasts.length = 0;
  const host = detachedHost;
  const shown = new TemplateForm(host, { busiObject: "bill", templateType: "mob-edit", ...settings });
  shown.template = { templateId, publishTime: "1", schema };
  await shown.show(record);
  return shown;
}
