/**
 * The context of the current terminal or bill. The page where the user picks it stores it, and the next page uses it to
 * find its template: channels, terminal types, grades and activities have their own forms.
 *
 *     storeTerminalContext({ chanalType, seniorTerminalType, terminalGradeId });
 *     await openPage("pages/scheduleVisitAddSummary", { recordId });
 *     // … there:
 *     form = new TemplateForm(this, { busiObject: "visitSummary", templateType: "mob-edit", ...terminalTemplate() });
 *
 * There is one for the whole app, and each writer replaces it whole. It outlives logins.
 */
import type { TemplateOptions } from "#blocks/form/templates";
import {
  encodeBase64,
  getValueFromLocalStorage,
  parseJSON,
  recordReader,
  setValueToLocalStorage,
  writeJSON,
} from "#core/storage";
import { fieldsOf } from "#core/utils";

/** Agreements carry this record to their approvers, so its names stay as they are. */
export interface TerminalContext {
  chanalType?: Id;
  seniorTerminalType?: Id;
  terminalGradeId?: Id;
  /** The type of the activity. */
  actScheme?: Id;
  /** The type of the patrol. */
  inspectType?: Id;
  /** The activity's application. */
  applyBaseId?: Id;
  applySeniorTypeCode?: Id;
  /** The business unit. */
  organzationId?: Id;
  terminalStoreId?: Id;
  /** The agreement that is to end early. */
  originalBillcode?: Id;
}
type Id = string | null;

const KEY = "chanalSeniorTerminalType";

const read = recordReader<TerminalContext>(KEY);

/** Empty until a page has stored one. */
export const terminalContext = (): Readonly<TerminalContext> => read() ?? {};

/** Missing values are left out: an empty value would select a different template. */
export function storeTerminalContext(context: TerminalContext): void {
  writeJSON(KEY, Object.fromEntries(Object.entries(context).filter(([, value]) => value != null)));
}

/** The context as a bill carries it to its approvers, in `busiBillParam`. */
export const terminalContextParam = (): string => encodeBase64(getValueFromLocalStorage(KEY) ?? "{}");

/** Stores the context text of a submitted bill unchanged; false if it is invalid. */
export function restoreTerminalContext(text: string | null): text is string {
  const isContext = typeof parseJSON<unknown>(text) === "object";
  if (isContext) setValueToLocalStorage(KEY, text);
  return isContext;
}

/** The context as template lookup options, plus the extra keys that activity and patrol forms need. */
export function terminalTemplate(...more: ("actScheme" | "inspectType")[]): Partial<TemplateOptions> {
  const { chanalType, seniorTerminalType, terminalGradeId, ...context } = terminalContext();
  const known = {
    channelType: chanalType,
    terminalType: seniorTerminalType,
    terminalGrade: terminalGradeId,
    ...fieldsOf(context, more),
  };
  // Older bills hold a blank for values that their terminal lacked.
  return Object.fromEntries(Object.entries(known).filter(([, value]) => String(value ?? "").trim()));
}
