/** The figures and lamps of the warning board. */
import type { Figure } from "#areas/analysis/replies";
import type { Maybe, Nullable } from "#core/nullable";

export type WarningIndicator = Nullable<{
  moduleName: string;
  moduleTaskName: string;
  /** One figure, or a red and a yellow one joined by a comma. */
  percentage: Figure;
  unit: string;
  sethhdStatus: string;
}>;
export type WarningBoardRow = Nullable<{ name: string; sethhdWarnings: WarningIndicator[] }>;
export type Lamp = "red" | "yellow" | "green";

export function lampOf(status: Maybe<string>): Lamp {
  if (status === "RED" || status === "red") return "red";
  return status === "YELLOW" || status === "yellow" ? "yellow" : "green";
}

/** No unit is shown but the percent sign. */
export function lampFigures(
  { percentage, unit }: WarningIndicator,
  lamp: Lamp,
): [text: string, lamp: Lamp][] {
  const text = String(percentage ?? "0");
  if (unit === "%") return [[`${text}%`, lamp]];
  if (text.indexOf(",") < 1) return [[text, lamp]];
  const [red = "", yellow = ""] = text.split(",");
  return [
    [red, "red"],
    [yellow, "yellow"],
  ];
}
