/** What every load of the home page asks the server beside the menu. A question that fails changes nothing. */

import { BASE_DATA_KEY } from "#core/baseData";
import { appContext } from "#core/config";
import { data } from "#core/data";
import { type DateInput, format } from "#core/dates";
import { get } from "#core/service";
import { _clearStorage, localDBKeys, readLocalDB, removeFromLocalDB, setValueToLocalDB } from "#core/storage";
import { toast } from "#screen/dialogs";
import { steps } from "#session/steps";

/** Rights that were changed since the login hold only after the next one. A fresh session has the new ones. */
export async function authIsChange(isFresh: boolean): Promise<void> {
  if (data.isFirstLogin || isFresh) {
    data.isFirstLogin = false;
    return;
  }
  const { token } = appContext;
  const isChanged = Number(await get("HTTP_AUTH_ISCHANGE")) === 1;
  // The answer may come into the next user's session.
  if (!isChanged || appContext.token !== token) return;
  toast("用户信息发生变化，请重新登录", "success");
  steps.outLogin();
}

type Published = Partial<Record<"template" | "archive" | "custDoc", DateInput | null>>;

/** What the phone keeps of each kind that the server publishes, by parts of the keys. */
const KEPT = {
  template: { storage: ["_tempStr", "_mutiBody"], database: ["_tempStr", "_templeSearchKey"] },
  archive: { storage: [], database: [BASE_DATA_KEY] },
  custDoc: { storage: [], database: ["_custDataSearchKey"] },
};

const FRESH_SINCE = "userCurrentLoginTime";
const SECONDS = "yyyy-MM-dd HH:mm:ss";

/** Drops what the server has published anew since the phone began to keep it. */
export async function dropOutdated(): Promise<void> {
  const published = await get<Published>("HTTP_PUBLISH_TIME");
  // Without a time nobody knows how old the kept things are.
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
