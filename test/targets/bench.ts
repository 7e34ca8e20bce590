/** What a keystroke costs in a payback entry of 20 product lines with 12 months each, its sum included. */
import { ok } from "#standin/reply";
import type { Bench } from "../../tools/benchLines";

const products = Array.from({ length: 20 }, (_, index) => ({
  productLineName: `产品线${index + 1}`,
  months: Array.from({ length: 12 }, (_, month) => ({
    ReturnmoyStandardContentDtos: [{ month: month + 1, returnmoyRangeValue: 12.5 }],
  })),
}));

export default (async ({ server, signIn, rounds }) => {
  const page = await signIn("sales");
  server.answer("HTTP_SALESTARGETS_RETURNSALETARGETQUERY", { reply: ok(products) });
  const query = { pid: "blank1", targetType: "blankMarket", year: `range${new Date().getFullYear()}` };
  const times = await page.evaluate(openAndType, { query, rounds });
  return [{ text: "keystroke in a payback entry, processor ÷4, ms", value: Math.min(...times), limit: 16 }];
}) satisfies Bench;

/** Runs in the browser. */
async function openAndType({ query, rounds }: { query: object; rounds: number }): Promise<number[]> {
  const { __app } = window as unknown as {
    __app: { openPage(address: string, query: object): Promise<void> };
  };
  const pause = () => new Promise((done) => setTimeout(done, 50));
  const find = (selector: string) => document.querySelector<HTMLInputElement>(`.page-current ${selector}`);
  await __app.openPage("pages/returnTargetAdd", query);
  while (!find(".target-input")) await pause();

  const field = find(".target-input")!;
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await pause();
    const start = performance.now();
    field.value = String(round);
    field.dispatchEvent(new Event("input", { bubbles: true }));
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
    if (Number(find(".block-after b")!.textContent) !== 137.5 + round)
      throw new Error("The sum was not rendered");
  }
  return times;
}
