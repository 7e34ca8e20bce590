/** Daily signs: a working week of them for the staff of the first business unit. */
import { organizations, persons } from "#standin/data/organization";
import { outlets } from "#standin/data/outlets";
import { Chance } from "#standin/data/random";
import { subordinates, townDay, townTime } from "#standin/data/team";
import { type Call, type Row, save, service } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import { paged } from "#standin/query";
import { ok } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    dailySigns: Row[];
  }
}

const chance = new Chance(141);

const WORKING_DAY = [
  { hour: 8, signType: "8", signRemark: null },
  { hour: 10, signType: "1", signRemark: "巡店，检查端架陈列" },
  { hour: 14, signType: "5", signRemark: "经销商周例会" },
  { hour: 17.5, signType: "9", signRemark: null },
];

const located = outlets.filter(({ latitude, longitude }) => latitude && longitude);

function sign(personId: string, days: number, { hour, ...said }: (typeof WORKING_DAY)[number]): Row {
  const { latitude, longitude, countyName, address } = chance.pick(located);
  return {
    id: `sign${personId}${days}-${hour}`,
    personId,
    ...said,
    signTime: townTime(days, hour + chance.whole(0, 50) / 60),
    ...{ latitude, longitude, signCity: "济南市", signAddress: `济南市${countyName}${address}` },
    signPhoto: pictureUrl(chance.whole(0, 30), "签"),
  };
}

const dailySigns = persons
  .filter(({ organizationId }) => organizationId === organizations[0]!.id)
  .flatMap(({ id }) => [0, -1, -2, -3, -4].flatMap((days) => WORKING_DAY.map((step) => sign(id, days, step))))
  .filter(({ signTime }) => signTime < Date.now());

const newestFirst = (signs: Row[]): Row[] => signs.toSorted((a, b) => b["signTime"] - a["signTime"]);

export const signsOf = ({ tables }: Call, personId: string, day: string): Row[] =>
  newestFirst(
    tables.dailySigns.filter((one) => one["personId"] === personId && townDay(one["signTime"]) === day),
  );

/** The subordinates whom the filter lets through. Ids come joined by ",". */
function wantedPersons({ user, query, tables }: Call): Row[] {
  const passes = (key: string, test: (wanted: string) => boolean) =>
    !query[key] || query[key].split(",").some(test);
  const isDealerStaff = (id: string) =>
    tables.accounts.some(({ person }) => person.id === id && person.ownerCustomerId);
  return subordinates(user, tables.persons).filter(
    ({ id, marketAreaId, postName }) =>
      passes("person", (wanted) => wanted === id) &&
      passes("marketArea", (area) => area.startsWith(marketAreaId) || marketAreaId.startsWith(area)) &&
      passes("search_EQ_postInfo", (post) => POSTS[Number(post.replace(/\D/g, "")) - 1] === postName) &&
      passes("isDistributor", (wanted) => wanted === (isDealerStaff(id) ? "1" : "0")),
  );
}

/** In the order of the posts that the filter offers. */
const POSTS = ["业务员", "办事处经理", "大区经理"];

function signInDays(call: Call) {
  const { begindate = 0, endDate = Number.POSITIVE_INFINITY } = call.query;
  const people = wantedPersons(call);
  const days = new Map<string, Row>();
  for (const { personId, signTime, signAddress } of newestFirst(call.tables.dailySigns)) {
    const person = people.find(({ id }) => id === personId);
    if (!person || signTime < Number(begindate) || signTime >= Number(endDate)) continue;
    const signDate = townDay(signTime);
    const id = `${personId}-${signDate}`;
    const day = days.get(id) ?? {
      ...{ id, personId, signDate, signCount: 0, lastSignTime: signTime, lastSignAddress: signAddress },
      ...{
        personName: person["name"],
        postName: person["postName"],
        marketAreaName: person["departmentName"],
      },
    };
    days.set(id, { ...day, signCount: day["signCount"] + 1 });
  }
  const { content, totalElements } = paged([...days.values()], call.query);
  return ok(content.map((day) => ({ ...day, totalElements })));
}

provide({
  tables: { dailySigns },
  services: [
    save("HTTP_VISIT_SAVE_SIGN", "dailySigns", { fresh: ({ user }) => ({ personId: user["person"].id }) }),
    service("HTTP_VISIT_SIGNRECORD", (call) =>
      ok(signsOf(call, call.query["personId"] || call.user["person"].id, call.query["dateStr"])),
    ),
    service("HTTP_VISIT_GETSIGNINLIST", signInDays),
  ],
  tiles: [
    {
      id: "205",
      name: "今日签到",
      icon: "icon-lijiqiandao",
      url: "pages/signToday",
      sections: { manager: "团队", patrol: "办公" },
    },
  ],
});
