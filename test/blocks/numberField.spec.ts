/** What typing does to a number, key by key. */
import type { Locator } from "@playwright/test";
import { type App, expect, test } from "../support/app";
import { type } from "../support/steps";
import type { Sample } from "./pages/sampleNumbers";

async function open(app: App, ...samples: Sample[]): Promise<Locator> {
  await app.login("sales");
  await app.openPage("pages/sampleNumbers", { samples });
  return app.shown.getByRole("listitem");
}

test("the text stays as typed, and leaving the field shows what is stored", async ({ app }) => {
  const first = "Home Delete 2";
  const cases: [stored: unknown, keys: string, typed: string, left: string, settings?: Sample["settings"]][] =
    [
      [100, first, "200", "200"],
      [108, first, "208", "208"],
      [1.5, first, "2.5", "2.5"],
      [85000, "Backspace 5", "85005", "85005"],
      ["85000.00000000", "Backspace 5", "85005", "85005"],
      [1000, "Home Delete", "000", "0"],
      [7, "Backspace", "", ""],
      [7, "Backspace 0 1 2 .", "012.", "12"],
      [undefined, "- 1 2 0 . 5 5", "-120.55", "-120.55"],
      [undefined, "1 2 。 5", "12.5", "12.5"],
      [undefined, "1 2 . 0", "12.0", "12"],
      [undefined, "1 2 -", "12-", "12-"],
      [undefined, ".", ".", "."],
      [undefined, "1 . . 0 5", "1..05", "1..05"],
      ["0.00", "5", "5", "5", { hidesZero: true }],
      ["0.00", "Home", "", "0", { hidesZero: true }],
      ["0.00", "5 0", "050", "50", { decimals: 2 }],
      // Where a point is refused, so are the digits that belong to it.
      [undefined, "1 2 . 5 5", "12", "12", { decimals: 0 }],
      [undefined, "1 2 。 5", "12", "12", { decimals: 0 }],
      [125, "ArrowLeft . 5 ArrowLeft 3", "1325", "1325", { decimals: 0 }],
      [undefined, "1 2 . 5 Backspace 0", "10", "10", { decimals: 0 }],
      [undefined, "1 2 . 3 4 5", "12.34", "12.34", { decimals: 2 }],
      [12.34, "ArrowLeft 9 ArrowLeft ArrowLeft ArrowLeft 0", "102.34", "102.34", { decimals: 2 }],
      [undefined, "1 2 3 4 . 4 5 6 7", "12.456", "12.456", { decimals: 3, digits: 2 }],
      [0, "1 0 0 0", "0100", "100", { digits: 3 }],
      [undefined, "- 1 e 5 . 5 . 7", "15.5", "15.5", { isPlain: true }],
      [undefined, "1 . . 5", "1.5", "1.5", { isPlain: true }],
      ["1.17", "5 Backspace Backspace", "1.", "1", { isPlain: true, decimals: 0 }],
    ];
  const rows = await open(app, ...cases.map(([stored, , , , settings]) => ({ stored, settings })));
  for (const [index, [stored, keys, typed, left, settings]] of cases.entries()) {
    const what = `${keys} in ${stored} ${JSON.stringify(settings ?? {})}`;
    const field = rows.nth(index).getByRole("textbox");
    await type(field, keys);
    await expect(field, what).toHaveValue(typed);
    await field.blur();
    await expect(field, what).toHaveValue(left);
    if (typed) await expect(rows.nth(index).locator("output"), what).toHaveText(JSON.stringify(left));
  }
});

test("a refused key changes nothing, and a value that isn't taken gives way on leaving", async ({ app }) => {
  const rows = await open(
    app,
    { stored: 12, settings: { isPlain: true, decimals: 0 } },
    { stored: 10, refused: "0" },
  );
  const [plain, picky] = [rows.nth(0), rows.nth(1)];
  await type(plain.getByRole("textbox"), "Home x . 5 3");
  await expect(plain.locator("samp")).toHaveText("0");
  await expect(plain.getByRole("textbox")).toHaveValue("12");
  await plain.getByRole("textbox").press("End");
  await app.page.keyboard.insertText("￥168.00");
  await plain.getByRole("textbox").press("5");
  await expect(plain.getByRole("textbox")).toHaveValue("125");

  await type(picky.getByRole("textbox"), "Home Delete");
  await expect(picky.getByRole("textbox")).toHaveValue("0");
  await expect(picky.locator("output")).toHaveText("10");
  await picky.getByRole("textbox").blur();
  await expect(picky.getByRole("textbox")).toHaveValue("10");
});

test("digits that were selected with a mouse are replaced", async ({ app, page }) => {
  const field = (await open(app, { stored: 85000 })).getByRole("textbox");
  const { x, y, width, height } = (await field.boundingBox())!;
  await page.mouse.move(x + width - 1, y + height / 2);
  await page.mouse.down();
  await page.mouse.move(x + 1, y + height / 2, { steps: 5 });
  await page.mouse.up();
  await field.press("9");
  await expect(field).toHaveValue("9");
});

test("a change from elsewhere replaces the text, and a second tap places the caret", async ({ app }) => {
  const row = await open(app, { stored: 12 });
  const field = row.getByRole("textbox");
  await type(field, "Backspace .");
  await row.getByRole("button").tap();
  await expect(field).toHaveValue("2");
  await field.tap({ position: { x: 3, y: 10 } });
  await field.press("3");
  await expect(field).toHaveValue("32");
});

test("a second tap beside a right-aligned number doesn't put the caret before it", async ({ app }) => {
  const field = (await open(app, {})).getByRole("textbox");
  await field.evaluate((input) => {
    input.style.textAlign = "right";
  });
  const { width } = (await field.boundingBox())!;
  await type(field, "8 5 0 0 0");
  await field.tap({ position: { x: width / 4, y: 10 } });
  await field.press("Backspace");
  await field.press("5");
  await expect(field).toHaveValue("85005");
});

test("an input method's point counts as one", async ({ app }) => {
  const field = (await open(app, { stored: 12, settings: { decimals: 0 } })).getByRole("textbox");
  await field.tap();
  const session = await app.page.context().newCDPSession(app.page);
  await session.send("Input.imeSetComposition", { text: "。", selectionStart: 1, selectionEnd: 1 });
  await app.page.keyboard.insertText("。");
  await field.press("5");
  await expect(field).toHaveValue("12");
});
