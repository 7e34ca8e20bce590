/** Product sponsorship: a fee for each unit sold, planned in the application and tracked for the summary. */

import type { Product } from "#areas/activities/orders/product";
import { wasRefused } from "#blocks/approval/workflow";
import { rowsOf } from "#blocks/list/source";
import { leadingNumber, sumOf } from "#blocks/rowEditor/amounts";
import { isOn, type Nullable } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { get, post } from "#core/service";
import { grouped, yuan } from "#screen/helpers/amounts";

export type ApplySponsorship = Product &
  Nullable<{
    id: string;
    price: Numeric;
    estimateSaleTarget: Numeric;
    /** `estimateSaleTarget` × `price`. */
    estimateTotalFee: Numeric;
    actualAmount: Numeric;
    /** The actual fee. */
    actualLibraryFee: Numeric;
    persistStatus: string;
  }>;

/** Of an application or a policy. */
export async function listPlannedSponsorships(applyId?: string): Promise<ApplySponsorship[]> {
  const rows = rowsOf(await get<ApplySponsorship[]>("HTTP_ACT_PRODUCTSPONSORSHIP", { applyId }));
  return rows.map((row) => ({ ...row, estimateTotalFee: leadingNumber(row.estimateTotalFee) ?? 0 }));
}

/** By their labels. */
export const plannedTotals = (products: ApplySponsorship[]) => ({
  预计销量: grouped(sumOf(products, "estimateSaleTarget")),
  预计赞助: yuan(sumOf(products, "estimateTotalFee")),
});

export const listActualSponsorships = (sumApplyId?: string, filter?: object): Promise<ApplySponsorship[]> =>
  get<ApplySponsorship[]>("HTTP_ACT_INVESTPRODUCT", { "search_EQ_sumApply.id": sumApplyId, ...filter }).then(
    rowsOf,
  );

export const saveSponsorships = (rows: ApplySponsorship[]) => post("HTTP_ACT_SAVESPONSORSHIP", rows);

interface Tracking {
  message?: string | null;
  /** Only when the figures are ready. */
  rows?: ApplySponsorship[];
}

/** Has the server work out the actual sales. Unlike other services it answers `success` "0" when it has a result. */
export async function trackSales(sumApplyId?: string): Promise<Tracking> {
  try {
    const reply = await get<{ success: Numeric; message: string }>("HTTP_ACT_TRACKFROMKQ", { sumApplyId });
    return isOn(reply?.success) ? { message: reply?.message } : {};
  } catch (failure) {
    if (!wasRefused(failure)) throw failure;
    const { data } = failure.reply;
    return { message: failure.text, rows: Array.isArray(data) ? rowsOf(data) : undefined };
  }
}
