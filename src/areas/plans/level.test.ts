import { test } from "node:test";
import { expect } from "@playwright/test";

test("the build's settings name the production bases, and one without a name isn't offered", async () => {
  Object.assign(globalThis, { APP_SETTINGS: { productionBases: "合肥 基地, 芜湖基地,,安庆基地" } });
  const { baseName, ProductionBaseList } = await import("#areas/plans/level");
  expect(ProductionBaseList.map(({ name }) => name)).toEqual(["合肥 基地", "芜湖基地", "安庆基地"]);
  expect(baseName(1401)).toBe("安庆基地");
});
