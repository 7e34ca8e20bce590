/**
 * The context of the terminal or bill in work. The page where the user picks it stores it, and the page that opens
 * next asks for its form by it: channels, terminal types, grades and activities have forms of their own.
 *
 *     storeTerminalContext({ chanalType, seniorTerminalType, terminalGradeId });
 *     await openPage("pages/scheduleVisitAddSummary", { recordId });
 *     // … there:
 *     form = new TemplateForm(this, { busiObject: "visitSummary", templateType: "mob-edit", ...terminalTemplate() });
 *
 * There is one for the whole app, and each writer replaces it whole. It outlives logins.
 */
import type { TemplateOptions } from "#blocks/form/templates";
import { parseJSON, recordReader, setValueToLocalStorage, writeJSON } from "#core/storage";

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

/** Empty until somebody has stored one. */
export const terminalContext = (): Readonly<TerminalContext> => read() ?? {};

/** What the source doesn't know is left out: an empty value would ask for another form. */
export function storeTerminalContext(context: TerminalContext): void {
  writeJSON(KEY, Object.fromEntries(Object.entries(context).filter(([, value]) => value != null)));
}

/** Stores the text that a bill was submitted with, as it is; false when it is no context. */
export function restoreTerminalContext(text: string | null): text is string {
  const isContext = typeof parseJSON<unknown>(text) === "object";
  if (isContext) setValueToLocalStorage(KEY, text);
  return isContext;
}

/** The context as the search for a form takes it, with what forms of activities and patrols depend on besides. */
export function terminalTemplate(...more: ("actScheme" | "inspectType")[]): Partial<TemplateOptions> {
  const { chanalType, seniorTerminalType, terminalGradeId, ...context } = terminalContext();
  const known = {
    channelType: chanalType,
    terminalType: seniorTerminalType,
    terminalGrade: terminalGradeId,
    ...Object.fromEntries(more.map((name) => [name, context[name]])),
  };
  // Bills of old hold a blank for what their terminal lacked.
  return Object.fromEntries(Object.entries(known).filter(([, value]) => String(value ?? "").trim()));
}
