import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { listDivisions } from "#areas/pickers/divisions";
import { fakeService } from "#core/fakeService";

test("numbers become texts, as a place on the map is found by its district's code", async () => {
  const county = { id: 370103000000, code: 370103000000, fullName: "市中区", parentId: 370100000000 };
  fakeService.answer = { body: { content: [county], totalElements: 1 } };
  const [found] = await listDivisions("370100000000", {});
  assert.deepEqual(
    [found?.id, found?.code, found?.parentId],
    ["370103000000", "370103000000", "370100000000"],
  );
});
