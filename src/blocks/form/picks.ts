/**
 * The way back from a picker to the form that opened it. Pickers call `dealReferClickEvenCallBack` right before
 * they go back, whoever opened them, so an answer counts only when a form waits for this kind of answer and its
 * page lies directly below the picker.
 */
import { parseJSON } from "#core/storage";
import type { PageRecord } from "#screen/page";
import { currentPage, previousPage } from "#screen/stack";

/** One record that a picker hands back; which further fields it has depends on the kind. */
export interface Choice {
  id?: string;
  code?: string;
  text?: string;
  [field: string]: unknown;
}

/** Takes the choices; false when the form refused them and has told the user why. */
type Taker = (choices: Choice[]) => boolean;

let waiting: { kind: string; take: Taker; page: PageRecord | undefined } | undefined;

/** Waits for one answer of the kind that the tapped field takes. */
export function awaitPick(kind: string, take: Taker): void {
  waiting = { kind, take, page: currentPage() };
}

/** Hands a choice, or with `multi` a list of them, to the form that asked. False when the form refused it. */
export function dealReferClickEvenCallBack(kind: string, multi: boolean, json?: string): false | undefined {
  const pick = waiting;
  if (!pick || pick.kind !== kind || pick.page !== previousPage()) return undefined;
  const answer = parseJSON<Choice | Choice[]>(json ?? null);
  if (!answer) return undefined;
  waiting = undefined;
  return pick.take(multi ? [answer].flat() : [answer as Choice]) ? undefined : false;
}
