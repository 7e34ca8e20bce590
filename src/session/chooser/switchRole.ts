/** Lets a signed-in user work for another role, business unit or market area. */

import { withoutNulls } from "#core/nullable";
import { outlivePage } from "#core/owner";
import { getRecord, reportFailure } from "#core/service";
import { getValueFromLocalStorage, readJSON, setValueToLocalStorage } from "#core/storage";
import type { AuthorizationRecord, Organization, PlatformLoginData, Role } from "#core/user";
import { toast } from "#screen/dialogs";
import { choiceKey, showMultipUserInfoChoose } from "#session/chooser";
import { steps } from "#session/steps";

interface Rights {
  roles?: Role[];
  organizations?: Organization[];
}

/**
 * Opens the chooser again. Resolves with true if the choice changed; the caller then re-renders from `#core/user`.
 *
 * A single role in a single business unit is remembered before the user confirms it; for a user without market
 * areas, only if `isBareKept`.
 */
export async function switchRole({ isBareKept = false } = {}): Promise<boolean> {
  const rights = await getRecord<Rights>("HTTP_BASE_FINDAUTHLIST", {}, { showPreloader: true }).catch(
    reportFailure,
  );
  // Read after the reply, since the session may have ended meanwhile.
  const record = readJSON<AuthorizationRecord>("personInfoStr");
  const login = readJSON<PlatformLoginData>("userInfoStr");
  if (!rights || !record || !login) return false;

  const { roles = [], organizations = [] } = withoutNulls(rights);
  const areas = record.marketArea ?? [];
  const missing = missingRight(roles.length, organizations.length, areas.length);
  if (missing) {
    void outlivePage(() => toast(missing, "error").then(steps.outLogin));
    return false;
  }

  const key = choiceKey(login._A_P_userLoginName);
  const current = getValueFromLocalStorage(key) ?? "";
  if (roles.length === 1 && organizations.length === 1 && (areas.length > 0 || isBareKept)) {
    const area = areas.length === 1 ? areas[0]?.id : current.split(",")[2];
    setValueToLocalStorage(key, `${roles[0]?.roleCode},${organizations[0]?.organizationId},${area ?? null}`);
  }
  return showMultipUserInfoChoose(record, login, roles, organizations, areas, current, false);
}

/** Without a role or a business unit nothing can be chosen, and the user has to log in again. */
function missingRight(roles: number, units: number, areas: number): string | undefined {
  if (!roles) return "检测到当前用户未关联角色，请联系管理员调整后再试";
  if (units) return undefined;
  return areas
    ? "检测到当前用户没有组织信息，请联系管理员调整后再试"
    : "检测到当前用户没有区域市场信息，请联系管理员调整后再试";
}
