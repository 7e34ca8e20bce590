/** A terminal gets each product category from one supplier only. */
import type { TerminalDraft } from "#areas/terminals/form/draft";
import type { TerminalSupplier } from "#areas/terminals/terminal";
import { asText, commaList } from "#core/texts";

interface Category {
  id?: unknown;
  text?: unknown;
}

export const isLive = ({ persistStatus }: TerminalSupplier): boolean => persistStatus !== "fdel";

const categoryIds = ({ productCategoryId }: TerminalSupplier): string[] => commaList(productCategoryId);

const firstTaken = (chosen: readonly Category[], rows: readonly TerminalSupplier[]) =>
  chosen.find(({ id }) => rows.some((row) => categoryIds(row).includes(String(id))));

/** Why the row can't have these categories, if it can't. */
export function categoryRefusal(
  draft: TerminalDraft,
  row: TerminalSupplier,
  chosen: readonly Category[],
): { toast?: string; alert?: string } | undefined {
  const onForm = firstTaken(
    chosen,
    draft.suppliers.filter((other) => other !== row && isLive(other)),
  );
  if (onForm) return { toast: `${onForm.text ?? ""}已经存在` };
  const onFile = draft.state === "takenOver" && firstTaken(chosen, draft.myTerminalSuppliers);
  if (!onFile) return undefined;
  return {
    alert: `该终端已存在${onFile.text ?? ""}，请查看【供货商】明细并联系对应【负责人】从该终端删除对应的品项。`,
  };
}

/** The refusal of each category that was chosen before its terminal was taken over. */
export const clashesWithTakenOver = (draft: TerminalDraft): string[] =>
  draft.suppliers.filter(isLive).flatMap((row) => {
    const names = commaList(row.productCategoryName);
    const chosen = categoryIds(row).map((id, index) => ({ id, text: names[index] }));
    return categoryRefusal(draft, row, chosen)?.alert ?? [];
  });

/** A dealer's staff can't save a category that another dealer supplies; one message for each such row. */
export function clashesWithOtherDealers({
  user,
  isStandalone,
  suppliers,
  myTerminalSuppliers,
}: TerminalDraft): string[] {
  if (!user.dealer || isStandalone) return [];
  const own = suppliers.filter(isLive).flatMap(categoryIds);
  return myTerminalSuppliers
    .filter(
      (row) =>
        asText(row.customerId) !== asText(user.dealer?.id) && categoryIds(row).some((id) => own.includes(id)),
    )
    .map(
      ({ productCategoryName, customerName, personName }) =>
        `该终端已存在品项：${productCategoryName ?? ""}，请联系【${customerName ?? ""}】的【${personName ?? ""}】删除对应的品项。`,
    );
}
