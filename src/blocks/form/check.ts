/** Validates a form before it is saved. Only the first error is reported. */
import type { FormTables } from "#blocks/form/merge";
import type { FormModel } from "#blocks/form/model";
import type { FormRecord } from "#blocks/form/record";
import { relaxedCheckTemplates } from "#blocks/form/relaxedChecks";
import { isNumber, itemsOf, maximum, type TemplateItem } from "#blocks/form/schema";
import { isOn } from "#core/nullable";
import { commaList } from "#core/texts";
import { isNoNumber } from "#screen/numberField";

export interface Problem {
  record: FormRecord;
  item: TemplateItem;
  /** Index of the form part that holds the field; 0 is the head. */
  part: number;
  /** The short error shown at the field, such as "不能为空". */
  fault: string;
  /** The full message, with tab and row. */
  text: string;
}

const MOST_PHOTOS = 9;

/** The user has entered 0 where that means that there is nothing to report. */
const reportsNothing = (model: FormModel, templateId: string): boolean =>
  relaxedCheckTemplates[templateId]?.fields.every((name) => model.value(name) === "0") ?? false;

/** A row is sent only with the fields that name it, so without one its other values would be lost. */
export function namelessRow(
  model: FormModel,
  templateId: string,
  tables: FormTables = {},
): Problem | undefined {
  const zeros = reportsNothing(model, templateId) ? relaxedCheckTemplates[templateId]!.fields : [];
  for (const [part, { title, blocks }] of model.parts.entries())
    for (const { comp, records } of blocks) {
      const keys = commaList(tables[comp.objectKey]?.keys);
      const holdsZero = zeros.some((name) => name.startsWith(`${comp.objectKey}_`));
      for (const [index, record] of records.entries()) {
        // The first row only says that there is nothing to report.
        if (holdsZero && index === 0) continue;
        const item = itemsOf(comp).find(({ key }) => keys.includes(key) && record.values[key] === "");
        if (!item || record.removed || !record.isEntered) continue;
        const fault = "不能为空";
        return { record, item, part, fault, text: `${title}第${index + 1}行${item.label}${fault}` };
      }
    }
  return undefined;
}

export function firstProblem(model: FormModel, templateId: string): Problem | undefined {
  const relaxed = relaxedCheckTemplates[templateId];
  const isRelaxed = reportsNothing(model, templateId);
  if (isRelaxed && !relaxed?.photos) return undefined;
  const optional = isRelaxed ? relaxed?.photos : undefined;

  for (const [part, { title, blocks }] of model.parts.entries())
    for (const { comp, records } of blocks)
      for (const [index, record] of comp.type === "list" ? [] : records.entries()) {
        if (record.removed) continue;
        const row = comp.type === "table" && !relaxed ? `第${index + 1}行` : "";
        for (const item of itemsOf(comp)) {
          const isOptional = `${comp.objectKey}_${item.key}` === optional;
          const fault =
            item.type === "image" ? photoFault(record, item, isOptional) : textFault(record, item);
          if (fault) return { record, item, part, fault, text: `${title}${row}${item.label}${fault}` };
        }
      }
  return undefined;
}

function textFault(record: FormRecord, item: TemplateItem): string {
  if (item.type === "boolean") return "";
  const value = record.values[item.key] ?? "";
  if (isOn(item.required) && value === "") return "不能为空";
  if (isNumber(item) && record.typed.has(item.key) && isNoNumber(value)) return "不是数值";
  // The maximum of a number counts the digits before its point, as while typing.
  const counted = isNumber(item) ? value.split(".")[0]! : value;
  return counted.length > (maximum(item) ?? Number.POSITIVE_INFINITY) ? "超过最大长度" : "";
}

function photoFault({ photos }: FormRecord, item: TemplateItem, isOptional: boolean): string {
  const { paths, uploading } = photos[item.key]!;
  const most = maximum(item);
  if (uploading > 0) return "图片尚未上传成功";
  if (isOptional) return "";
  if (isOn(item.required) && paths.length === 0) return "不能为空";
  if (!most || paths.length <= Math.min(most, MOST_PHOTOS)) return "";
  return `最多能上传${paths.length > MOST_PHOTOS ? MOST_PHOTOS : most}张图片`;
}
