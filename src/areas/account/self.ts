/** The signed-in user's avatar, role and area, as the home and profile pages show them. */
import { html, type TemplateResult } from "lit-html";
import { getValueFromLocalStorage, readJSON } from "#core/storage";
import { authorization, covers, currentOrganization, currentRole, marketAreas, readLogin } from "#core/user";
import { avatarImg } from "#screen/helpers";
import { listRow, rows, section } from "#screen/views";
import { choiceKey } from "#session/chooser";

/** Falls back to the default avatar if the image fails to load. */
export const portrait = (address = readLogin()?._A_P_userAvator): TemplateResult =>
  html`<img class="portrait" src=${avatarImg(address)} alt="" @error=${showDrawing} />`;

/** The avatar's row on a profile page. */
export const portraitSection = (avatar: TemplateResult, change: () => unknown): TemplateResult =>
  section("", rows(listRow({ title: "头像", className: "my-portrait", after: avatar, onClick: change })));

function showDrawing({ currentTarget }: Event): void {
  const image = currentTarget as HTMLImageElement;
  if (!image.src.endsWith(avatarImg(""))) image.src = avatarImg("");
}

/** "业务员/Moravin事业部" */
export const roleLine = (): string =>
  [currentRole().roleName, currentOrganization().organizationName].filter(Boolean).join("/");

/** The market area chosen on this phone, which the server's record does not follow until the next login. */
function chosenArea(): string | undefined {
  const [, , id = ""] =
    getValueFromLocalStorage(choiceKey(readLogin()?._A_P_userLoginName))?.split(",") ?? [];
  return ["", "null", "undefined"].includes(id) ? undefined : id;
}

/** Undefined for someone who works for a whole business unit. */
export function marketArea(): string | undefined {
  const chosen = marketAreas().find(({ id }) => String(id) === chosenArea());
  return (chosen ?? authorization().currentMarketArea)?.name;
}

/** The market area, or the business unit of someone who works for all of it. */
export const workplace = (): string => marketArea() ?? currentOrganization().organizationName ?? "";

/** Logins shorter than a phone number are personnel codes. */
const LONGEST_CODE = 9;

/** The market area's name on the user's post; if none is chosen, the department or the business unit. */
export function postArea(): string {
  const { personPost: posts = [], organizationName = "" } = currentOrganization();
  const area = chosenArea();
  if (area) return posts.findLast((post) => covers(post, area))?.marketAreaName ?? "";
  const { account = "" } = readJSON<{ account?: string }>("preAccounts") ?? {};
  return account.length > LONGEST_CODE ? (posts.at(-1)?.department?.name ?? "") : organizationName;
}
