/** Access to the stored templates that no page needs at present. */
import { keep, schemaKey, type Template, type TemplateIdRecord } from "#blocks/form/templates";
import { rowsOf } from "#blocks/list/source";
import { format } from "#core/dates";
import { get } from "#core/service";
import { getValueFromLocalStorage, readJSON, setValueToLocalStorage } from "#core/storage";
import { toast } from "#screen/dialogs";

/** Downloads many templates at once, into local storage only. */
export async function getTemplateByDataTimeFromPool(params: Record<string, unknown>): Promise<void> {
  const pool = await get<Template[]>("HTTP_BASE_TEMPLE_GAINPOOLS", params);
  setValueToLocalStorage("lastLoadTempleTimeStr", format(new Date(), "yyyy-MM-dd HH:mm:ss"));
  for (const { templateId, publishTime, schema } of rowsOf(pool))
    if (templateId && schema) keep(schemaKey({ templateId, publishTime }), schema);
}

/** The schema text of the last template looked up, or false (after a toast) if there is none. */
export function getCurrentTempleInfoStr(): string | false {
  const version = readJSON<TemplateIdRecord>("currentTemplateIdStr");
  const text = version && getValueFromLocalStorage(schemaKey(version));
  if (text) return text;
  toast("模板错误，请检查", "error");
  return false;
}
