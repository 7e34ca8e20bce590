import assert from "node:assert/strict";
import { test } from "node:test";
import { AttachmentChanges, changedFiles, shownFiles, unappliedFiles } from "#areas/terminals/attachment";

test("changes of attachments are those that the next save has to make", () => {
  const opened = [
    { id: "g1", list: [{ id: "1", url: "/group1/a.pdf" }] },
    { id: "g2", list: null },
  ];
  const changes = new AttachmentChanges(opened, "t1");
  const [first, second] = changes.files;
  changes.addPicture(second!, "https://files.example/b.PNG");
  changes.addPicture(second!, "https://files.example/c.jpg");
  changes.remove(first!, first!.list![0]!);
  changes.remove(second!, second!.list![1]!);

  assert.deepEqual(
    changes.selectedFile.map(({ url, persistStatus }) => [url, persistStatus]),
    [
      ["https://files.example/b.PNG", "new"],
      ["/group1/a.pdf", "deleted"],
    ],
  );
  assert.deepEqual(changes.selectedFile[0], {
    url: "https://files.example/b.PNG",
    orginlName: "图片",
    attachGroupId: "g2",
    persistStatus: "new",
    terminalStoreId: "t1",
    type: "PNG",
  });
  assert.deepEqual(
    changes.files.map((group) => shownFiles(group).length),
    [0, 1],
  );
  assert.equal(changes.selectedFile[1]!.type, "pdf");
  assert.equal(first!.list!.length, 1, "the record of a removed file stays for the save");
  assert.deepEqual(
    opened[0]!.list,
    [{ id: "1", url: "/group1/a.pdf" }],
    "the opener's own groups are untouched",
  );
});

test("the groups handed back tell the changes of all visits together", () => {
  const first = new AttachmentChanges([
    { id: "g1", list: [{ id: "1", url: "/a.pdf", persistStatus: "nrm" }] },
  ]);
  const [group] = first.files;
  first.addPicture(group!, "/b.jpg");
  first.addPicture(group!, "/c.jpg");

  const second = new AttachmentChanges(first.files);
  const [again] = second.files;
  second.remove(again!, again!.list![1]!);
  second.remove(again!, again!.list![0]!);
  assert.deepEqual(
    changedFiles(second.files).map(({ url, persistStatus }) => [url, persistStatus]),
    [
      ["/a.pdf", "deleted"],
      ["/c.jpg", "new"],
    ],
  );
});

test("a repeated save sends what is still to do, and takes back new files that the user has removed since", () => {
  const [old, added, kept] = ["/old.pdf", "/added.jpg", "/kept.jpg"].map((url, id) => ({ id: `${id}`, url }));
  const sent = [
    { url: "/added.jpg", persistStatus: "new" },
    { url: "/kept.jpg", persistStatus: "new" },
  ];
  const changes = [{ ...old!, persistStatus: "deleted" }, sent[1]!];
  const left = (...list: object[]) =>
    unappliedFiles([{ list }], changes, sent).map(({ url, persistStatus }) => [url, persistStatus]);
  assert.deepEqual(left(added!, kept!), [["/added.jpg", "deleted"]]);
  assert.deepEqual(left(old!), [
    ["/old.pdf", "deleted"],
    ["/kept.jpg", "new"],
  ]);
});
