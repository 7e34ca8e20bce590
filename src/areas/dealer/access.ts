/** Access check for the ordering home; users without access are redirected. */

import { rights } from "#areas/dealer/dealer";
import { appContext } from "#core/config";
import { NOT_ALLOWED } from "#core/shop";
import { getValueFromLocalStorage } from "#core/storage";
import { toast } from "#screen/dialogs";
import { openLogin } from "#session/login";
import { ruleTabs, showTabAt } from "#session/tabs";

/** True if the user was redirected. */
export function isTurnedAway(): boolean {
  const { corpUser, iAgentId, token } = appContext;
  if (corpUser && !iAgentId) return chooseDealer();
  if (corpUser && !appContext.userId && !getValueFromLocalStorage("zkuserid")) {
    if (token) {
      toast("您还没有选择客户!", "error");
      return chooseDealer();
    }
    appContext.clear(openLogin);
    return true;
  }
  if (!rights()) return false;
  if (isMissing("agentProductMenu"))
    return keepTo(3, (place) => place !== 3 && isMissing("agentProductMenu"));
  if (isMissing("agentIndex")) return keepTo(1, (place) => place === 0 && isMissing("agentIndex"));
  return false;
}

const isMissing = (right: string): boolean => !rights()?.[right];

/** Without a dealer there is nothing to do on the other tabs. */
function chooseDealer(): boolean {
  void showTabAt(0, "pages/chooseClient");
  ruleTabs({ isHidden: true });
  return true;
}

function keepTo(place: number, isClosed: (place: number) => boolean): boolean {
  void showTabAt(place);
  ruleTabs({ refusal: (tapped) => (isClosed(tapped) ? NOT_ALLOWED : "") });
  return true;
}
