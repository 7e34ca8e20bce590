/** The promotion teams: whom the policies offer, whom an application plans with, and who taught in the end. */
import { applyIdOf, ofApplication, refusal } from "#standin/areas/activities/components/shared";
import { channelTypes } from "#standin/data/channels";
import { organizations, persons } from "#standin/data/organization";
import { type Call, detail, list, type Row, remove, type Service, save, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";

/**
 * Plan and summary have separate tables, but the rows of both carry the application's id in
 * `applyId`.
 */
declare module "#standin/engine" {
  interface Tables {
    applicationTeams: Row[];
    summaryTeams: Row[];
  }
}

/**
 * Name and price of one lesson. `as const` keeps each pair a tuple, so that the destructuring
 * below gets a text and a number.
 */
const IDENTITIES = [
  ["首席品酒师", 800],
  ["高级讲师", 500],
  ["品牌讲师", 260.5],
  ["见习讲师", 120],
] as const;

/** Every policy offers these. The last has no customer type yet. */
export const lecturers: Row[] = IDENTITIES.map(([identityName, lessionPrice], index) => {
  // Takes the fifth to eighth persons and the first organization. The `!` only quiets the
  // compiler: with fewer persons in the data, loading would fail at `person.id`.
  const [person, unit] = [persons[index + 4]!, organizations[0]!];
  // The channel types alternate as first, second, first; the fourth lecturer gets undefined, and
  // so do the three fields read from it below.
  const channel = index < IDENTITIES.length - 1 ? channelTypes[index % 2] : undefined;
  return {
    id: `lecturer${index + 1}`,
    personId: person.id,
    personCode: person.code,
    personName: person.name,
    personPhone: person.phone,
    lessionPrice,
    identityId: `identity${index + 1}`,
    identityCode: `0${index + 1}`,
    identityName,
    orgId: unit.id,
    orgCode: unit.code,
    orgName: unit.name,
    channelTypeId: channel?.id,
    channelTypeCode: channel?.code,
    channelTypeName: channel?.name,
  };
});

/**
 * Class hours are 1 and 2, so the prices are 800 × 1 = "800" and 500 × 2 = "1000", kept as texts.
 * The stage is part of the id, so the same lecturer has different ids in plan and summary.
 */
export const sampleTeam = (applyId: string, stage: "plan" | "summary"): Row[] =>
  lecturers.slice(0, 2).map((person, index) => ({
    ...person,
    id: `${applyId}-${stage}-member${index + 1}`,
    applyId,
    actualClassHour: String(index + 1),
    actualPrice: String(person["lessionPrice"] * (index + 1)),
    remark: index ? null : "主讲品鉴环节",
    sourcePlat: "APP",
  }));

/** Refuses a person who is in the team already. */
function addMember(
  key: "HTTP_ACT_TEAMEDIT" | "HTTP_ACT_SUMTEAMADD",
  table: "applicationTeams" | "summaryTeams",
): Service {
  // A plan sends `applyId`, while a summary may send only `sumApplyId`, which is then translated.
  const ownerOf = ({ body, tables }: Call) => body["applyId"] ?? applyIdOf(tables, body["sumApplyId"]);
  // The wrapped service does the storing, and `fresh` supplies the owner, so that the lists below,
  // which filter by `applyId`, can find the new member.
  const store = save(key, table, { fresh: (call) => ({ applyId: ownerOf(call), sourcePlat: "APP" }) });
  // A person counts as present only within the same application and the same table, so someone
  // already planned can still be added to the summary, and to other applications.
  return service(`POST ${key}`, (call) => {
    const isSame = ({ applyId, personId }: Row) =>
      applyId === ownerOf(call) && personId === call.body["personId"];
    // The check comes before the storing, so a refusal leaves the team unchanged.
    return call.tables[table].some(isSame) ? refusal("该人员已在推广团队中") : store.answer(call);
  });
}

provide({
  tables: { applicationTeams: [], summaryTeams: [] },
  services: [
    service("HTTP_ACT_TEAMS", ({ params }) => paged(lecturers, params)),

    list("HTTP_ACT_TEAMFINDBYAPPLY", "applicationTeams", { paged: false, only: ofApplication("applyId") }),
    addMember("HTTP_ACT_TEAMEDIT", "applicationTeams"),
    save("PUT HTTP_ACT_TEAMEDIT", "applicationTeams"),
    remove("HTTP_ACT_TEAMEDITDELETE", "applicationTeams"),

    list("HTTP_ACT_SUMTEAMLIST", "summaryTeams", { paged: false, only: ofApplication("applyBaseId") }),
    detail("HTTP_ACT_GETAPPDETAIL", "summaryTeams"),
    addMember("HTTP_ACT_SUMTEAMADD", "summaryTeams"),
    save("PUT HTTP_ACT_SUMTEAMADD", "summaryTeams"),
    remove("HTTP_ACT_SUMTEAMLISTDELETE", "summaryTeams"),
  ],
});
