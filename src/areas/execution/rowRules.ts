/** How the display rows and fee rows of an execution bill react to what is chosen in them. */
import type { FormRecord } from "#blocks/form/record";
import { itemsOf, nameKey } from "#blocks/form/schema";
import type { Maybe } from "#core/nullable";
import { get } from "#core/service";

const STYLE = "ext17";
const [IN_CASH, IN_GOODS] = ["00", "10"];
const CASH = "ext11";
const GOODS = ["productInfoId", "num", "ext02"];

/** The key of the name that a reference field shows. */
function shownKey({ comp }: FormRecord, key: string): string {
  const item = itemsOf(comp).find((one) => one.key === key);
  return item ? nameKey(item) : "";
}

/** A fee is paid either in cash or in goods: the other side is emptied and locked. */
export function applyFeeStyle(fee: FormRecord): void {
  const code = fee.picked[STYLE]?.code;
  if (code !== IN_CASH && code !== IN_GOODS) return;
  const isCash = code === IN_CASH;
  const emptied = isCash ? [...GOODS, shownKey(fee, "productInfoId"), "code"] : [CASH];
  for (const key of emptied) fee.set(key, "");
  for (const key of GOODS) fee.lock(key, isCash);
  fee.lock(CASH, !isCash);
}

/** Of a stored row's style only the name is known. */
export function lockStoredCashFees(fees: readonly FormRecord[]): void {
  for (const fee of fees) {
    if (fee.picked[STYLE] || fee.values[shownKey(fee, STYLE)] !== "用现") continue;
    fee.lock("productInfoId");
    fee.lock("num");
  }
}

/** Fills in how many displays of the row's category the terminal has agreed to. A failure leaves the field as it is. */
export async function fillDisplayNumber(display: FormRecord, terminalId: Maybe<string>): Promise<void> {
  const { productCategoryId: itemid, displaySurface: before } = display.values;
  const reply = await get("HTTP_ACTIVITY_GETDISPLAYNUM", { terminalId, itemid }).catch(() => undefined);
  const isUntouched =
    display.values["productCategoryId"] === itemid && display.values["displaySurface"] === before;
  if (isUntouched && ["number", "string"].includes(typeof reply)) display.set("displaySurface", reply);
}
