import assert from "node:assert/strict";
import { test } from "node:test";
import { type Attachment, AttachmentChanges, fileChanges, shownFiles } from "#areas/terminals/attachment";

const brief = (files: Attachment[]) => files.map(({ id, url, persistStatus }) => [id, url, persistStatus]);

test("a save adds new pictures and deletes removed files, over all visits to the page", () => {
  const stored = [
    { id: "g1", list: [{ id: "1", url: "/group1/a.pdf", persistStatus: "nrm" }] },
    { id: "g2", list: null },
  ];
  const before = structuredClone(stored);
  const first = new AttachmentChanges(stored, "t1");
  first.addPicture(first.files[1]!, "https://files.example/b.PNG");
  first.addPicture(first.files[1]!, "https://files.example/c.jpg");

  const second = new AttachmentChanges(first.files, "t1");
  const [removed, kept] = second.files[1]!.list!;
  second.remove(second.files[0]!.list![0]!);
  second.remove(removed!);
  assert.deepEqual(
    second.files.map((group) => shownFiles(group).length),
    [0, 1],
  );
  assert.equal(second.selectedFile.length, 2, "both removals count as changes of this visit");
  const [deleted, added] = fileChanges(stored, second.files);
  assert.deepEqual(brief([deleted!]), [["1", "/group1/a.pdf", "deleted"]]);
  assert.deepEqual([added, deleted!.type, kept!.type], [kept, "pdf", "jpg"]);
  assert.deepEqual(added, {
    url: "https://files.example/c.jpg",
    orginlName: "图片",
    attachGroupId: "g2",
    persistStatus: "new",
    terminalStoreId: "t1",
    type: "jpg",
  });
  assert.deepEqual(stored, before, "the opener's own groups are untouched");
});

test("after a save without an answer, only what isn't stored yet is sent, however the addresses are signed", () => {
  const stored = [
    {
      list: [
        { id: 1, url: "/old.pdf?sign=2" },
        { id: 2, url: "/added.jpg?sign=2" },
        { id: 3, url: "/taken.jpg?sign=2" },
      ],
    },
  ] as never;
  const shown = [
    { id: "1", url: "/old.pdf?sign=1", persistStatus: "deleted" },
    { url: "/added.jpg", persistStatus: "new" },
    { url: "/taken.jpg", persistStatus: "deleted" },
    { url: "/never.jpg", persistStatus: "deleted" },
    { url: "/next.jpg", persistStatus: "new" },
  ];
  assert.deepEqual(brief(fileChanges(stored, [{ list: shown }])), [
    [1, "/old.pdf?sign=1", "deleted"],
    [3, "/taken.jpg", "deleted"],
    [undefined, "/next.jpg", "new"],
  ]);
});
