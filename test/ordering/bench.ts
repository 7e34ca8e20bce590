/** What a tap costs in a cart of 200 lines, and among 2,000 SKUs. */
import type { Row } from "#standin/engine";
import type { Bench } from "../../tools/benchLines";

const LINES = 200;
const GROUP_SIZES = [20, 10, 10];

export default (async ({ server, signIn, rounds }) => {
  const page = await signIn("dealer");
  const { shopProducts, cartLines } = server.db;
  const model = shopProducts[2]!;
  for (let id = 1000; id < 1000 + LINES; id++) {
    shopProducts.push({ ...model, id, lsProductSkus: [{ ...model["lsProductSkus"][0], id: id * 100 }] });
    cartLines.push({ id, iSKUId: id * 100, iQuantity: 12 });
  }
  Object.assign(shopProducts[0]!, manySkus(model["lsProductSkus"][0]));

  await page.locator("#toolBarShoppingCartCount").click();
  await page.locator(".cart-card input").first().focus();
  const step = await page.evaluate(timeTaps, { selector: '.cart-card [aria-label="增加数量"]', rounds });
  await page.evaluate('__app.openPage("pages/productDetail", { pid: 1 })');
  await page.getByRole("button", { name: "加入购物车" }).click();
  await page.locator(".sku-tiles").first().waitFor();
  const choice = await page.evaluate(timeTaps, { selector: ".sku-tiles button", rounds });
  return [
    { text: "quantity step in a cart of 200 lines, processor ÷4, ms", value: step, limit: 50 },
    { text: "choice among 2,000 SKUs, processor ÷4, ms", value: choice, limit: 50 },
  ];
}) satisfies Bench;

function manySkus(model: Row): Row {
  const lsSpecs = GROUP_SIZES.map((length, group) => ({
    cName: `规格${group + 1}`,
    lsSpecItem: Array.from({ length }, (_, index) => ({
      id: (group + 1) * 100 + index,
      cSpecItemName: `${index}号`,
    })),
  }));
  const combinations = lsSpecs.reduce<Row[][]>(
    (all, { lsSpecItem }) => all.flatMap((items) => lsSpecItem.map((item) => [...items, item])),
    [[]],
  );
  return {
    lsSpecs,
    lsProductSkus: combinations.map((lsSkuSpecItems, index) => ({
      ...model,
      id: 500000 + index,
      lsSkuSpecItems,
    })),
  };
}

/** Runs in the browser: from the tap to the finished layout. */
async function timeTaps({ selector, rounds }: { selector: string; rounds: number }): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < rounds; round++) {
    await new Promise((done) => setTimeout(done, 100));
    const start = performance.now();
    document.querySelector<HTMLElement>(selector)!.click();
    // The render is a microtask.
    for (let turn = 0; turn < 3; turn++) await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  }
  return Math.min(...times);
}
