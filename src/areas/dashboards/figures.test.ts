import assert from "node:assert/strict";
import { test } from "node:test";
import { readExecution, readRate } from "#areas/dashboards/figures";

const figure = (numberVal: number | string | null) => ({ name: String(numberVal), numberVal });
const parent = (...values: (number | string | null)[]) => ({ childData: values.map(figure) });

test("a rate is read with or without its sign and its details; a missing one is not zero", () => {
  assert.deepEqual(readRate([parent("85.5%", 171), parent(3)]), {
    percent: 85.5,
    figures: [figure(171)],
    details: [figure(3)],
  });
  assert.deepEqual(readRate([parent(0)]), { percent: 0, figures: [], details: [] });
  for (const summary of [parent(), parent(null, 4), parent("%"), {}])
    assert.equal(readRate([summary]), undefined);
});

test("an execution's breakdowns follow its figures and lose their empty slices", () => {
  const reply = [figure(8), figure(0), parent(5, 0, "0", "", null, "3"), parent(0)];
  assert.deepEqual(readExecution(reply), {
    figures: [figure(8), figure(0)],
    breakdowns: [[figure(5), figure("3")], []],
  });
  assert.deepEqual(readExecution(reply, 4).breakdowns, []);
});
