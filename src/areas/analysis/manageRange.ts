/** The scope of an analysis. Ranges come from the service and go back to it exactly as they came. */
import { cache } from "#core/cache";
import { isOn, type Nullable } from "#core/nullable";
import { getRecord } from "#core/service";

export type ManageRange = Nullable<{
  isAll: string;
  organizationId: string;
  organizationName: string;
  marketareaId: string;
  marketareaName: string;
  personId: string;
  personName: string;
  isLeaf: string;
}>;

/** Goes with the whole cache at logout and at a switch of role or business unit. */
const CACHE_KEY = "myManageRange";

export const getManageRange = (): Promise<ManageRange> =>
  getRecord<ManageRange>("HTTP_ANALYSIS_MYMANAGERANGE");

export async function refreshManageRange(): Promise<ManageRange> {
  const range = await getManageRange();
  cache.set(CACHE_KEY, range);
  return range;
}

/** The user's top range: the cached one, else fetched. */
export const myManageRange = async (): Promise<ManageRange> =>
  cache.get<ManageRange>(CACHE_KEY) ?? refreshManageRange();

export const isLeaf = (range: ManageRange): boolean => isOn(range.isLeaf);
