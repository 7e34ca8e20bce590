/** On the ordering side a user may work for a dealer: which one, and what the dealer's rights allow. */

import { appContext, rest } from "#core/config";
import { type Nullable, readFlags } from "#core/nullable";
import { get, reportFailure, ServiceError } from "#core/service";
import { shop } from "#core/shop";
import { setValueToLocalStorage } from "#core/storage";
import { openLogin } from "#session/login/loginPopup";
import { clear } from "#session/login/sessionEnd";

/** A plain reply; what was asked for is in its `data`. */
type AgentReply<T> = Nullable<{ data: T }>;
type RightsReply = AgentReply<Record<string, unknown>>;

export const zkmodels = {
  /** Sets the dealer that orders are placed for. If the server refuses, the user has to log in again. */
  async hotAgents(userId: string, done?: (reply: AgentReply<string>) => void): Promise<void> {
    setValueToLocalStorage("zkuserid", userId);
    Object.assign(appContext, { userId, iAgentId: userId });
    const reply = await get<AgentReply<string>>("HTTP_AGENT_ADDHOTAGENTS", { iAgentId: userId }).catch(
      (failure: unknown) => {
        reportFailure(failure);
        // An ended session opens the login by itself.
        if (!(failure instanceof ServiceError && failure.kind === "session")) clear(openLogin);
      },
    );
    if (!reply) return;
    Object.assign(appContext, { iAgentId: reply.data, isAgentOrder: true });
    done?.(reply);
  },

  /** Fetches the dealer's permissions; the value 100 marks a failed query. */
  async queryAuths(agent: string | ((reply: RightsReply) => void), done?: (reply: RightsReply) => void) {
    const iAgentId = typeof agent === "string" && agent ? agent : null;
    const auths = appContext.autList.join(",");
    const { session } = shop;
    const reply = await get<RightsReply>("HTTP_COMMON_QUERYAUTHS", { auths, iAgentId }).catch(
      () => undefined,
    );
    // Another user may have logged in meanwhile, who must not get these rights.
    if (session !== shop.session) return;
    const rights = reply?.data ? readFlags(reply.data) : undefined;
    appContext.autData = reply ? rights : rest.status.ajaxErrorCode;
    if (!reply) return;
    if (typeof agent === "function") agent(reply);
    else done?.(reply);
  },
};
