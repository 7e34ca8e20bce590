/**
 * The quantities on their way to the cart. They arrive even if their page is left, so no cart page loads, removes or
 * replaces lines before they have.
 */
import { outlivePage } from "#core/owner";
import { report } from "#screen/failures";

const underWay = new Set<Promise<boolean>>();

/** Resolves with false after a failure, which is reported. */
export function storeInBackground(save: () => Promise<unknown>): Promise<boolean> {
  const storing = outlivePage(async () => {
    try {
      await save();
      return true;
    } catch (failure) {
      report(failure);
      return false;
    } finally {
      underWay.delete(storing);
    }
  });
  underWay.add(storing);
  return storing;
}

export const isStoring = (): boolean => underWay.size > 0;
export const allStored = (): Promise<unknown> => Promise.all(underWay);
