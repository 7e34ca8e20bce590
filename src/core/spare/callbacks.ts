/** Callback forms of calls that pages make as promises. */
import {
  type TerminalChoice,
  type TerminalGradeFilters,
  type TerminalTypeFilters,
  terminalGrades,
  terminalTypes,
} from "#core/baseData";
import type { Nullable } from "#core/nullable";
import { type Paged, reportFailure } from "#core/service";
import { readLocalDB } from "#core/storage";

export function getValueFromLocalDB(key: string, callback: (text: string | null) => void): void {
  void readLocalDB(key).then(callback);
}

type Receive = (reply: Nullable<Paged<TerminalChoice>>) => void;

/** Passes the terminal types to a callback, which is not called if there are none. */
export function get_terminal_types(callback: Receive, param?: TerminalTypeFilters): void {
  void handOver(terminalTypes(param), callback);
}

export function get_terminal_grades(callback: Receive, param?: TerminalGradeFilters): void {
  void handOver(terminalGrades(param), callback);
}

async function handOver(asked: ReturnType<typeof terminalTypes>, callback: Receive): Promise<void> {
  try {
    const reply = await asked;
    if (reply) callback(reply);
  } catch (failure) {
    reportFailure(failure);
  }
}
