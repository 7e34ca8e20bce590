/** The pictures and documents of applications, policies and summaries. */
import { activities, summaries } from "#standin/areas/activities/data";
import { policyAttachments } from "#standin/areas/activities/policies";
import { type Call, nextId, type Row, remove, service } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/**
 * One table holds the attachments of both kinds of bill. Application rows carry `applyId` and
 * `policyAttachGroupId`, summary rows `sumApplyId` and `attachGroupId`, and the lists below must
 * ask for the matching pair. The seeded pictures all go to the first group.
 */
const activityAttachments = [
  ...policyAttachments,
  ...activities.map(({ id }, index) => ({
    ...{ id: `${id}-picture`, applyId: id, policyAttachGroupId: "group1", url: pictureUrl(index, "场") },
  })),
  ...summaries.map(({ id }, index) => ({
    ...{ id: `${id}-picture`, sumApplyId: id, attachGroupId: "group1", url: pictureUrl(index + 1, "会") },
  })),
];

/**
 * Group ids come from the position in `names`: the first is "group1", the second "group2".
 * Changing the order of the names would put stored pictures under another heading.
 */
const groupsOf = ({ query, tables }: Call, names: string[], owner: string, group: string) =>
  names.map((name, index) => {
    const id = `group${index + 1}`;
    // A group without attachments is still returned, with an empty list.
    const attachments = tables.activityAttachments.filter(
      (row) => row[owner] === query[owner] && row[group] === id,
    );
    return { id, name, attachments };
  });

/**
 * Serves applications and summaries alike, because the owner and group fields are stored just as
 * the client sent them.
 */
function add({ body, tables }: Call) {
  // The new id stands after the spread, so it replaces an id that the client sent.
  const rows = Object.values<Row>(body).map(({ persistStatus, ...row }) => ({
    ...row,
    id: nextId("attachment"),
  }));
  tables.activityAttachments.push(...rows);
  // The answer carries the new ids, which a client needs to delete an attachment later.
  return ok(rows);
}

declare module "#standin/engine" {
  interface Tables {
    activityAttachments: Row[];
  }
}

provide({
  tables: { activityAttachments },
  services: [
    service("HTTP_ACT_GETAPPLYATTACH", (call) =>
      ok({ attachGroups: groupsOf(call, ["场地照片", "活动方案"], "applyId", "policyAttachGroupId") }),
    ),
    service("HTTP_ACT_SUMMARY_GETATTACH", (call) =>
      ok(groupsOf(call, ["现场照片", "签到表", "费用票据"], "sumApplyId", "attachGroupId")),
    ),
    service("POST HTTP_ACT_ADDAPPLYATTACH", add),
    service("POST HTTP_ACT_SUMMARY_ADDATTACH", add),
    remove("HTTP_ACT_DELETEAPPLYATTACH", "activityAttachments"),
    remove("HTTP_ACT_SUMMARY_DELATTACH", "activityAttachments"),
  ],
});
