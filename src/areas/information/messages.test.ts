import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { countUnread, messageTypes } from "#areas/information/messages";
import { lowerUnread, setUnread, unread, unreadInAll } from "#areas/information/unread";
import { appContext } from "#core/config";
import { fakeService } from "#core/fakeService";
import { countText } from "#core/texts";

const type = (msgTypeId: string, count: number | string) => ({ msgTypeId, msgTypeName: msgTypeId, count });

test("unread messages are counted by catalog, and the types are kept", async () => {
  const both = [
    { messageCatalogId: "1", msgTypeResult: [type("001", "98"), type("002", 3)] },
    { messageCatalogId: "2", msgTypeResult: [type("101", 7)] },
    { messageCatalogId: "9", msgTypeResult: [type("901", 50)] },
  ];
  setUnread("noticeNotReadNum", 2);
  fakeService.answer = { body: { status: 1, data: both } };
  await countUnread();
  assert.deepEqual([unread("infoMsgNum"), unread("warmMsgNum"), unreadInAll()], [101, 7, 110]);

  // A catalog missing from the reply has no unread messages; its types are kept.
  fakeService.answer = { body: { status: 1, data: both.slice(0, 1) } };
  await countUnread();
  assert.deepEqual([unread("infoMsgNum"), unread("warmMsgNum")], [101, 0]);
  assert.deepEqual(await messageTypes("warning"), [type("101", 7)]);

  fakeService.answer = { status: 500, body: "" };
  await assert.rejects(countUnread());
  assert.equal(unread("infoMsgNum"), 101);
});

test("one user's counts don't carry over to the next", () => {
  appContext.userId = "u1";
  setUnread("infoMsgNum", 11);
  setUnread("noticeNotReadNum", 0);
  assert.equal(unreadInAll(), 11);
  appContext.userId = "u2";
  setUnread("noticeNotReadNum", 0);
  assert.equal(unreadInAll(), 0);
});

test("a counter never goes below zero, even if it was never stored", () => {
  localStorage.clear();
  lowerUnread("warmMsgNum");
  assert.equal(unread("warmMsgNum"), 0);
  setUnread("warmMsgNum", 2);
  lowerUnread("warmMsgNum");
  assert.equal(unread("warmMsgNum"), 1);
  assert.deepEqual([0, 99, 100].map(countText), ["0", "99", "99+"]);
});
