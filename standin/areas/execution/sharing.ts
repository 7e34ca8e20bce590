/** Temporary tokens, and what a visitor without a session may do with one: read and write a bill's photo fields. */
import { randomUUID } from "node:crypto";
import { byId } from "#standin/areas/patrols/signUps";
import { type Call, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok, refuse } from "#standin/reply";

declare module "#standin/engine" {
  interface Tables {
    temporaryTokens: Row[];
  }
}

const VALID_FOR = 24 * 3_600_000;
const EXPIRED = "链接已失效，请联系业务员重新分享";
const BILLS = "reze-act/app/mer/sum-inspect-bases/interf";
const open = { open: true };

const grantOf = ({ query, tables }: Call): Row | undefined =>
  tables.temporaryTokens.find(({ token, expires }) => token === query["token"] && expires > Date.now())?.[
    "grant"
  ];

/** A token opens only its own bill, and of that only the photo fields. */
const withBill = (answer: (bill: Row, keys: string[], call: Call) => unknown) => (call: Call) => {
  const grant = grantOf(call);
  if (!grant) return refuse(EXPIRED);
  const { id } = grant["activityInspect"];
  const bill = id === call.params["id"] && byId(call.tables.activityOrders, id);
  const keys = grant["imageTemplate"].map(({ key }: Row) => key);
  return bill ? answer(bill, keys, call) : refuse("执行单不存在");
};

const only = (record: Row, keys: string[]): Row => Object.fromEntries(keys.map((key) => [key, record[key]]));

provide({
  tables: { temporaryTokens: [] },
  services: [
    service("POST HTTP_BASE_GETTEMPTOKEN", ({ body, tables }) => {
      const token = randomUUID();
      tables.temporaryTokens.push({ token, grant: body, expires: Date.now() + VALID_FOR });
      return ok(token);
    }),
    service(
      "zeb-base/oauth/token/temporary/validate",
      (call) => (grantOf(call) ? { success: "1", data: grantOf(call) } : { success: "0", msg: EXPIRED }),
      open,
    ),
    service(
      `${BILLS}/get-inspect-base`,
      withBill((bill, keys) => ok(only(bill, ["id", ...keys]))),
      open,
    ),
    service(
      `POST ${BILLS}/update-inspect-base`,
      withBill((bill, keys, { body }) => {
        Object.assign(bill, only(body, keys), { version: bill["version"] + 1 });
        return ok();
      }),
      open,
    ),
  ],
});
