/** Authorization records and sessions. */
import { randomUUID } from "node:crypto";
import type {
  AuthorizationRecord,
  MarketArea,
  Organization,
  PersonPost,
  PlatformLoginData,
  Role,
} from "#core/user";
import { type Post, ROLES } from "#standin/data/accounts";
import type { Tables } from "#standin/engine";
import type { Row } from "#standin/query";

const TENANT = "corventa";

/** `url` is the server's own address: the app takes an avatar's address whole. */
export const loginData = (account: Row, url: string): PlatformLoginData => ({
  userId: account["id"],
  tenantid: TENANT,
  _A_P_userLoginName: account["login"],
  _A_P_userAvator: account["person"].personPic || `${url}/standin/picture/4/头像${account["person"].name}`,
});

/**
 * Any other session of the account ends; its client is told at the next call. `cid` is the phone's push client id; a
 * browser has none and sends a random fraction.
 */
export function startSession({ sessions }: Tables, userId: string, cid = ""): string {
  for (const session of sessions) if (session["userId"] === userId) session["isTakenOver"] = true;
  const token = randomUUID();
  sessions.push({ token, tenantid: TENANT, userId, cid: /^0\./.test(cid) ? "" : cid, isTakenOver: false });
  return token;
}

/** Everything the user may choose from, and as current what was chosen before or needs no choice. */
export function authorizationRecord(tables: Tables, account: Row, token?: string): AuthorizationRecord {
  const { roles, organizations, marketArea } = grants(tables, account);
  const isSettled = roles.length === 1 && organizations.length === 1 && marketArea.length <= 1;
  const choice = account["choice"] ?? (isSettled ? firstChoice(tables, account) : {});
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

/** What the account's first post amounts to. */
function firstChoice({ organizations, marketAreas }: Tables, account: Row): Row {
  const { role, area }: Post = account["posts"][0];
  return {
    role: ROLES[role].roleCode,
    organization: organizations.find(({ code }) => area.startsWith(code))?.["id"],
    marketAreaId: marketAreas.find(({ code }) => code === area)?.["id"],
  };
}

interface Grants {
  roles: Role[];
  organizations: Organization[];
  marketArea: MarketArea[];
}

/** An area's code begins with that of its business unit, so a post tells both. */
export function grants(tables: Tables, account: Row): Grants {
  const posts: Post[] = account["posts"];
  const postsIn = (unit: Row) => posts.filter(({ area }) => area.startsWith(unit["code"]));
  const units = tables.organizations.filter((unit) => postsIn(unit).length > 0);
  return {
    roles: [...new Set(posts.map(({ role }) => role))].map((role) => ({
      ...ROLES[role],
      organizationList: units
        .filter((unit) => postsIn(unit).some((post) => post.role === role))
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
      personPost: postsIn(unit).map((post, index) => ({
        isMain: Number(index === 0),
        ...personPost(tables, post),
      })),
    })),
    marketArea: tables.marketAreas.filter(({ code }) => posts.some(({ area }) => area === code)),
  };
}

function personPost({ marketAreas, departments }: Tables, { role, area }: Post): PersonPost {
  const marketArea = marketAreas.find(({ code }) => code === area);
  // The nearest office above the area; the head of a whole business unit belongs to its first one.
  const { id, code, name } =
    departments.findLast((office) => area.startsWith(office["code"])) ??
    departments.find((office) => office["code"].startsWith(area))!;
  return {
    isCharge: Number(role !== "salesman"),
    post: { code: ROLES[role].roleCode.replace("G", "") },
    department: { id, code, name },
    marketArea: marketArea?.["id"],
    marketAreaName: marketArea?.["name"],
  };
}

/**
 * Logs an account in without the login screen and answers the entries that local storage then holds, encoded as
 * the app keeps them. Where there is a choice to make, the first post is chosen.
 */
export function signIn(tables: Tables, login: string, url: string): Record<string, string> {
  const account = tables.accounts.find((row) => row["login"] === login);
  if (!account) throw new Error(`The stand-in has no account "${login}"`);
  account["choice"] ??= firstChoice(tables, account);
  const { role, organization, marketAreaId } = account["choice"];
  const token = startSession(tables, account["id"]);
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
