/** Checks that run at every load of the home page, beside the menu request. A failed check changes nothing. */

import { BASE_DATA_KEY } from "#core/baseData";
import { appContext } from "#core/config";
import { data } from "#core/data";
import { type DateInput, format } from "#core/dates";
import { get } from "#core/service";
import { _clearStorage, localDBKeys, readLocalDB, removeFromLocalDB, setValueToLocalDB } from "#core/storage";
import { toast } from "#screen/dialogs";
import { steps } from "#session/steps";

/** Changed rights take effect only at the next login. A fresh session already has them. */
export async function authIsChange(isFresh: boolean): Promise<void> {
  if (data.isFirstLogin || isFresh) {
    data.isFirstLogin = false;
    return;
  }
  const { token } = appContext;
  const isChanged = Number(await get("HTTP_AUTH_ISCHANGE")) === 1;
  // The reply may arrive in the next user's session.
  if (!isChanged || appContext.token !== token) return;
  toast("用户信息发生变化，请重新登录", "success");
  steps.outLogin();
}

type Published = Partial<Record<"template" | "archive" | "custDoc", DateInput | null>>;

/** The cache entries of each kind that the server publishes, matched by part of their keys. */
const KEPT = {
  template: { storage: ["_tempStr", "_mutiBody"], database: ["_tempStr", "_templeSearchKey"] },
  // "key_cache_third": the counties of the address picker
  archive: { storage: ["key_cache_third"], database: [BASE_DATA_KEY] },
  custDoc: { storage: [], database: ["_custDataSearchKey"] },
};

const FRESH_SINCE = "userCurrentLoginTime";
const SECONDS = "yyyy-MM-dd HH:mm:ss";

/** Drops the cache entries that the server has republished since they were cached. */
export async function dropOutdated(): Promise<void> {
  const published = await get<Published>("HTTP_PUBLISH_TIME");
  // Without a time the age of the cache is unknown.
  const freshSince = (await readLocalDB(FRESH_SINCE)) ?? "";
  for (const [kind, { storage, database }] of Object.entries(KEPT)) {
    const time = published?.[kind as keyof Published];
    if (!time || format(time, SECONDS) <= freshSince) continue;
    storage.forEach(_clearStorage);
    const keys = await localDBKeys();
    for (const key of keys) if (database.some((part) => key.includes(part))) void removeFromLocalDB(key);
    setValueToLocalDB(FRESH_SINCE, format(new Date(), SECONDS));
  }
}
