/** Outlets with all that is known about them. Their list is among the options, where pickers ask for it, too. */

import { attachGroups } from "#standin/data/outletPapers";
import { type Call, detail, nextId, type Row, save, service } from "#standin/engine";
import { provide } from "#standin/provide";

const edit = save("HTTP_POS_EDIT", "outlets", { row: ({ id }) => id });

provide({
  services: [
    detail("HTTP_POS_GETDETAIL", "outlets"),
    { ...edit, answer: editOutlet },
    service("HTTP_POS_ATTACH_GROUP", () => ({
      content: attachGroups.map((group) => ({ ...group, list: null, attachmentCount: 0 })),
      totalElements: attachGroups.length,
    })),
  ],
});

function editOutlet(call: Call) {
  const { terminalAttachments, ...body } = call.body;
  const reply = edit.answer({ ...call, body });
  const outlet = call.tables.outlets.find(({ id }) => id === body["id"]);
  for (const group of outlet?.["terminalAttachGroupDtos"] ?? []) file(group, terminalAttachments ?? []);
  return reply;
}

/** Takes new files into their group, and removed ones out of it. */
function file(group: Row, changes: Row[]): void {
  const removed = changes.filter(({ persistStatus }) => persistStatus === "deleted").map(({ id }) => id);
  const added = changes
    .filter(({ persistStatus, attachGroupId }) => persistStatus === "new" && attachGroupId === group["id"])
    .map(({ persistStatus, ...one }) => ({ ...one, id: nextId("file") }));
  const list = [...(group["list"] ?? []).filter(({ id }: Row) => !removed.includes(id)), ...added];
  Object.assign(group, { list, attachmentCount: list.length });
}
