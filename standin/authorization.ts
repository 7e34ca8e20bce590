/** What a signed-in account may do, and the sessions that say who is calling. */
import { randomUUID } from "node:crypto";
import type { AuthorizationRecord, MarketArea, Organization, PlatformLoginData, Role } from "#core/user";
import { ROLES } from "#standin/data/accounts";
import type { Tables } from "#standin/engine";
import type { Row } from "#standin/query";

const TENANT = "corventa";

/** `url` is the server's own address: the app takes an avatar's address whole. */
export const loginData = (account: Row, url: string): PlatformLoginData => ({
  userId: account["id"],
  tenantid: TENANT,
  _A_P_userLoginName: account["login"],
  _A_P_userAvator: account["person"].personPic || `${url}/standin/picture/4/${account["person"].name}`,
});

/** Another client that still holds a session of the account loses it, and hears so at its next call. */
export function startSession({ sessions }: Tables, userId: string, cid: string): string {
  for (const session of sessions) if (session["userId"] === userId) session["isTakenOver"] = true;
  const token = randomUUID();
  sessions.push({ token, tenantid: TENANT, userId, cid, isTakenOver: false });
  return token;
}

/** Everything the user may choose from, and as current what was chosen before or needs no choice. */
export function authorizationRecord(tables: Tables, account: Row, token?: string): AuthorizationRecord {
  const { roles, organizations, marketArea } = grants(tables, account);
  const isSettled = roles.length === 1 && organizations.length === 1 && marketArea.length <= 1;
  const choice = account["choice"] ?? {
    role: isSettled && roles[0]?.roleCode,
    organization: isSettled && organizations[0]?.organizationId,
    marketAreaId: isSettled && marketArea[0]?.id,
  };
  return {
    token,
    appUser: { id: account["id"], name: account["person"].name },
    person: account["person"],
    authority: { role: roles.filter(({ roleCode }) => roleCode === choice.role), roleList: roles },
    organization: organizations.filter(({ organizationId }) => organizationId === choice.organization),
    organizationList: organizations,
    marketArea,
    currentMarketArea: marketArea.find(({ id }) => id === choice.marketAreaId),
  };
}

interface Grants {
  roles: Role[];
  organizations: Organization[];
  marketArea: MarketArea[];
}

/** An area's code begins with that of its business unit, so a post tells both. */
export function grants({ organizations, marketAreas, departments }: Tables, account: Row): Grants {
  const posts: { role: keyof typeof ROLES; area: string }[] = account["posts"];
  const units = organizations.filter(({ code }) => posts.some(({ area }) => area.startsWith(code)));
  const roleNames = [...new Set(posts.map(({ role }) => role))];
  return {
    roles: roleNames.map((role) => ({
      ...ROLES[role],
      organizationList: units
        .filter(({ code }) => posts.some((post) => post.role === role && post.area.startsWith(code)))
        .map(({ id }) => id),
    })),
    organizations: units.map((unit) => ({
      organizationId: unit["id"],
      organizationCode: unit["code"],
      organizationName: unit["name"],
      saleOrganizationCode: unit["code"],
      saleOrganizationName: unit["name"],
      creditcontrolcode: unit["creditcontrolcode"],
      creditcontrolname: unit["creditcontrolname"],
      creditcontrolext01: unit["creditcontrolext01"],
      personPost: posts
        .filter(({ area }) => area.startsWith(unit["code"]))
        .map(({ role, area }, index) => {
          const marketArea = marketAreas.find(({ code }) => code === area);
          const department = departments.findLast(
            ({ code }) => area.startsWith(code) || code.startsWith(area),
          );
          return {
            isMain: Number(index === 0),
            isCharge: Number(role !== "salesman"),
            post: { code: ROLES[role].roleCode.replace("G", ""), name: ROLES[role].roleName },
            department: { id: department?.["id"], code: department?.["code"], name: department?.["name"] },
            marketArea: marketArea?.["id"],
            marketAreaName: marketArea?.["name"],
          };
        }),
    })),
    marketArea: marketAreas.filter(({ code }) => posts.some(({ area }) => area === code)),
  };
}

/**
 * Logs an account in without the login screen and answers the entries that local storage then holds, encoded as
 * the app keeps them. Where there is a choice to make, the first post is chosen.
 */
export function signIn(tables: Tables, login: string, url: string): Record<string, string> {
  const account = tables.accounts.find((row) => row["login"] === login);
  if (!account) throw new Error(`The stand-in has no account "${login}"`);
  const { roles, organizations, marketArea } = grants(tables, account);
  account["choice"] ??= {
    role: roles[0]?.roleCode,
    organization: organizations[0]?.organizationId,
    marketAreaId: marketArea[0]?.id,
  };
  const { role, organization, marketAreaId } = account["choice"];
  const token = startSession(tables, account["id"], "");
  const entries = {
    systemUsed: "true",
    token,
    tenantid: TENANT,
    userId: account["id"],
    userName: login,
    usercode: account["person"].code,
    organizationId: organization,
    personInfoStr: JSON.stringify({
      ...authorizationRecord(tables, account, token),
      currentOrgnizeId: organization,
    }),
    userInfoStr: JSON.stringify(loginData(account, url)),
    preAccounts: JSON.stringify({ account: login }),
    [`${login}currentRoleAndOrganize`]: `${role},${organization},${marketAreaId ?? null}`,
  };
  return Object.fromEntries(
    Object.entries(entries).map(([name, value]) => [name, Buffer.from(value).toString("base64")]),
  );
}
