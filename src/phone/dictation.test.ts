import assert from "node:assert/strict";
import { test } from "node:test";
import { dictate, spoken } from "#phone/dictation";

test("each piece loses one punctuation mark, a single text all of them", () => {
  assert.equal(spoken("陈列整齐，库存充足。"), "陈列整齐库存充足");
  assert.equal(
    spoken(["陈列整齐。", "，库存充足", "，价格？", "", "好，很好"]),
    "陈列整齐库存充足，价格好，很好",
  );
});

test("dictation gives nothing without a phone, without permission or after a failure", async () => {
  const told: string[] = [];
  const phone = (granted: boolean, speech: () => Promise<string>) => ({
    permission: { request: async () => ({ granted, refusedForGood: false }) },
    speech: { startRecognize: speech },
    nativeUI: { toast: (text: string) => told.push(text) },
  });
  const heard = (shell: unknown) => {
    Object.assign(globalThis, { phoneShell: shell });
    return dictate({ continuous: true, askPermission: true });
  };
  assert.equal(await heard(undefined), "");
  assert.equal(await heard(phone(false, async () => "一")), "");
  assert.equal(await heard(phone(true, async () => "一。")), "一");
  assert.equal(await heard(phone(true, () => Promise.reject(new Error()))), "");
  assert.deepEqual(told, ["语言识别失败了！"]);
});
