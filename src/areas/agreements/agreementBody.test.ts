import assert from "node:assert/strict";
import { test } from "node:test";
import { expect } from "@playwright/test";
import { agreementBody, agreementProblem } from "#areas/agreements/agreementBody";

test("an edit keeps the stored codes and names, except where the user has picked anew", () => {
  const stored = {
    id: "a1",
    code: "XY1",
    auditStatus: "3",
    customerCode: "C1",
    newLevelcode: "old",
    ext27: "channel",
  };
  const head = {
    values: {
      id: "a1",
      persistStatus: "upd",
      auditStatus: "3",
      protocolBegindate: "2024-05-01",
      protocolEnddate: "2024-05-01",
    },
    record: { source: stored, picked: { newLevelid: { code: "A", name: "A级" } } },
  };
  const row = (picked = {}) => ({
    values: { id: "r", persistStatus: "upd" },
    record: { source: { itemcode: "I1", itemname: "旧", totalPayment: 1800 }, picked },
  });
  const body = agreementBody(stored, head, [row(), row({ itemid: { code: "I2", name: "新" } })]);
  expect(body).toMatchObject({
    ...{
      id: "a1",
      auditStatus: "0",
      customerCode: "C1",
      newLevelcode: "A",
      newLevelname: "A级",
      ext27: "channel",
    },
    protocolBegindate: new Date(2024, 4, 1).getTime(),
    protocolEnddate: new Date(2024, 4, 1, 23, 59, 59).getTime(),
    terminalScaleapplyItems: [
      { itemcode: "I1", itemname: "旧", totalPayment: 1800 },
      { itemcode: "I2", itemname: "新" },
    ],
  });
  const items = [{ id: "r" }];
  const withoutTable = agreementBody({ ...stored, terminalScaleapplyItems: items }, head, []);
  expect(withoutTable.terminalScaleapplyItems).toEqual(items);
});

test("the target that can be edited is the one that is required", () => {
  const cases = [
    [{ newLevelcode: "tg_hx_06", ext25: "", targetSalenum: "5" }, true, "目标销量（万）不能为空！"],
    [{ newLevelcode: "hs_cy_01", ext25: "0" }, true, undefined],
    [{ newLevelcode: "A", ext25: "5", targetSalenum: "" }, true, "目标销量（件）不能为空！"],
    [{ newLevelcode: "A", targetSalenum: "" }, false, undefined],
    // The form has no field for it.
    [{ newLevelcode: "A" }, true, undefined],
    [{ protocolBegindate: 2, protocolEnddate: 1 }, false, "协议结束日期不能小于协议开始日期"],
  ] as const;
  for (const [agreement, checksTarget, problem] of cases)
    assert.equal(agreementProblem(agreement, checksTarget), problem);
});
