/** How the display rows and fee rows of an execution bill react to what is chosen in them. */
import type { FormRecord } from "#blocks/form/record";
import { itemsOf, nameKey, relations } from "#blocks/form/schema";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";

const STYLE = "ext17";
const [IN_CASH, IN_GOODS] = ["00", "10"];
const CASH = "ext11";
const NUMBER = "displaySurface";
const GOODS = ["productInfoId", "num", "ext02"];

const itemOf = ({ comp }: FormRecord, key: string) => itemsOf(comp).find((one) => one.key === key);

/** The key of the name that a reference field shows. */
function shownKey(fee: FormRecord, key: string): string {
  const item = itemOf(fee, key);
  return item ? nameKey(item) : "";
}

/** All that a fee in goods says about them. The amount comes first: an emptied quantity then sets it to 0. */
function goodsKeys(fee: FormRecord): string[] {
  const item = itemOf(fee, "productInfoId");
  const related = item ? relations(item).map(({ key }) => key) : [];
  return ["amount", ...GOODS, shownKey(fee, "productInfoId"), "code", "price", ...related];
}

/** A fee is paid either in cash or in goods: the other side is emptied and locked. */
export function applyFeeStyle(fee: FormRecord): void {
  const code = fee.picked[STYLE]?.code;
  if (code !== IN_CASH && code !== IN_GOODS) return;
  const isCash = code === IN_CASH;
  const emptied = isCash ? goodsKeys(fee) : [CASH];
  for (const key of emptied) fee.set(key, "");
  for (const key of GOODS) fee.lock(key, isCash);
  fee.lock(CASH, !isCash);
}

/** A stored fee has the name of its style, but not the code. */
export function lockStoredCashFees(fees: readonly FormRecord[]): void {
  for (const fee of fees) {
    if (fee.picked[STYLE] || fee.values[shownKey(fee, STYLE)] !== "用现") continue;
    for (const key of GOODS) fee.lock(key);
  }
}

/**
 * Fills in how many displays of the row's category the terminal has agreed to. The former category's number goes at
 * once, and one that the user has typed stays.
 */
export async function fillDisplayNumber(display: FormRecord, terminalId: Maybe<string>): Promise<void> {
  const { values, typed } = display;
  const { productCategoryId: itemid } = values;
  if (!terminalId || (typed.has(NUMBER) && values[NUMBER])) return;
  display.set(NUMBER, "");
  const reply = await get("HTTP_ACTIVITY_GETDISPLAYNUM", { terminalId, itemid }).catch(() => undefined);
  const isAwaited = values["productCategoryId"] === itemid && !values[NUMBER];
  if (isAwaited && ["number", "string"].includes(typeof reply)) display.set(NUMBER, reply);
}
