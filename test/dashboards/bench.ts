/** What a dashboard of four charts costs a phone, and whether charts outlive their tabs. */
import type { Bench } from "../../tools/benchLines";

const TAB_CHANGES = 100;

export default (async ({ signIn, rounds }) => {
  const page = await signIn("region");
  // A chart is drawn when it comes near the screen, so this one shows all four.
  await page.setViewportSize({ width: 390, height: 2000 });
  await page.evaluate(`__app.openPage("pages/NewAnalysis/mrvExecutionAnalysis")`);
  await page.locator(".dashboard canvas").nth(3).waitFor();
  const times: number[] = [];
  for (let change = 0; change < TAB_CHANGES; change++) times.push(await page.evaluate(changeTab));
  await page.requestGC();
  return [
    {
      text: "four charts drawn after the reply, processor ÷4, ms",
      value: Math.min(...times.slice(0, rounds)),
      limit: 300,
    },
    {
      text: "charts left after 100 changes of tab",
      value: await page.evaluate<number>("replaced.filter((chart) => chart.deref()).length"),
      limit: 0,
    },
  ];
}) satisfies Bench;

/** Runs in the browser. Gives the time from the service's reply to the first frame with all four charts. */
async function changeTab(): Promise<number> {
  const sample = window as unknown as { replaced?: WeakRef<Element>[] };
  const charts = () => [...document.querySelectorAll(".dashboard canvas")];
  const frame = () => new Promise(requestAnimationFrame);
  sample.replaced = [...(sample.replaced ?? []), ...charts().map((chart) => new WeakRef(chart))];
  performance.clearResourceTimings();
  document.querySelector<HTMLElement>(".dashboard-tabs [aria-selected=false]")!.click();
  do await frame();
  while (charts().length < 4);
  await frame();
  const reply = performance
    .getEntriesByType("resource")
    .findLast(({ name }) => name.includes("execution-count"));
  return performance.now() - (reply as PerformanceResourceTiming).responseEnd;
}
