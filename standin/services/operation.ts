/** What the services tell every phone: versions, broadcasts, texts, publish times; and pictures to look at. */

import { dateTime, dayMs } from "#standin/data/random";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, HttpReply, ok } from "#standin/reply";

const open = { open: true };

/** Texts of the app's own dialogs by language. */
const TEXTS = {
  "zh-cn": { MC_Brisca_Bulletin_bulletinList_000040: "确定", MC_Brisca_Orders_neworder_000150: "取消" },
  "zh-tw": { MC_Brisca_Bulletin_bulletinList_000040: "確定", MC_Brisca_Orders_neworder_000150: "取消" },
  "en-us": { MC_Brisca_Bulletin_bulletinList_000040: "OK", MC_Brisca_Orders_neworder_000150: "Cancel" },
};

provide({
  services: [
    service("POST HTTP_COMMON_GETVERSION", newestVersion, open),
    service("HTTP_COMMON_GETRESOURCES", () => envelopes.code(TEXTS), open),
    service("HTTP_BROADCAST_GETBROADCAST", latestBroadcast, open),
    service("HTTP_PUBLISH_TIME", () => ok(PUBLISHED)),
    service("HTTP_AGENT_GETBULLETINCOUNTBYUSERID", () => envelopes.code(0)),
    service("HTTP_AGENT_ADDHOTAGENTS", ({ query }) => envelopes.code(query["iAgentId"])),
    service("HTTP_COMMON_QUERYAUTHS", permissions),
    service("standin/picture/:seed/:label", picture, open),
  ],
});

const lastMonth = dateTime(dayMs(-30, 8));
const PUBLISHED = { template: lastMonth, archive: lastMonth, custDoc: lastMonth };

function newestVersion({ body, tables }: Call) {
  const newest = tables.versions.at(-1);
  const isNewer = newest?.["version"].localeCompare(body["version"], "en", { numeric: true }) > 0;
  return ok({ ...newest, upgrade: isNewer ? "1" : "0" });
}

function latestBroadcast({ tables }: Call) {
  const broadCast = tables.broadcasts.at(-1);
  return envelopes.code(broadCast && { broadCast });
}

function permissions({ query }: Call) {
  const codes = String(query["auths"]).split(",");
  return envelopes.code(Object.fromEntries(codes.map((code) => [code, true])));
}

/** Stands for a stored photo: one character on a ground whose colour follows the seed. */
function picture({ parts }: Call) {
  const [label = ""] = parts["label"] ?? "";
  const hue = (Number(parts["seed"]) * 47) % 360 || 0;
  return new HttpReply(
    200,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
      <rect width="100" height="100" fill="hsl(${hue} 45% 60%)"/>
      <text x="50" y="67" font-size="48" fill="#fff" text-anchor="middle">&#${label.codePointAt(0) ?? 32};</text>
    </svg>`,
    "image/svg+xml",
  );
}
