/** Loads every file of `services/` and `areas/`, and joins what they provide. */
import { readdirSync } from "node:fs";
import { assemble } from "#standin/assemble";
import * as company from "#standin/data/index";
import type { Service } from "#standin/engine";
import { provided } from "#standin/provide";

/** The platform's own services, which no area provides. */
export const platformServices: Service[] = [];

for (const folder of ["services", "areas"]) {
  const files = readdirSync(new URL(folder, import.meta.url), { recursive: true, encoding: "utf8" });
  // One after the other, so that seed rows have the same order in every run.
  for (const file of files.filter((name) => /(?<!\.test)\.ts$/.test(name)).sort())
    await import(`#standin/${folder}/${file.replaceAll("\\", "/").slice(0, -".ts".length)}`);
  if (folder === "services") platformServices.push(...provided.all.flatMap(({ services = [] }) => services));
}

export const { seeds, services } = assemble([{ tables: { ...company } }, ...provided.all]);
