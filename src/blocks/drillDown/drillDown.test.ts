/*
 * Drives `DrillDown` without a page or a service. `begin` starts a walk at level 3 with two given
 * records; further levels wait in `asked` until the test answers or fails them. Taps go in through
 * `enter`, and the tests then read the trail, the requests and the toasts. Holding answers back
 * lets them come out of order or after the host is released.
 */
import assert from "node:assert/strict";
import { test } from "node:test";
import { DrillDown, type DrillSettings } from "#blocks/drillDown/drillDown";
import { areaWalk, OWN as OWN_AREAS } from "#blocks/drillDown/marketArea";
import { notices } from "#core/notices";
import { ServiceError } from "#core/service";
import { detachedHost } from "#screen/detachedHost";

interface Place {
  id: string;
  name: string;
  parentId?: string;
}
const place = (id: string, parentId?: string): Place => ({ id, name: `${id}市场`, parentId });
const OWN = [place("a"), place("b")];

/** A hierarchy whose levels the test answers by hand. */
async function begin(settings: Partial<DrillSettings<Place>> = {}) {
  const asked: { level: number; parentId?: string; answer: (rows: Place[]) => void; fail: () => void }[] = [];
  const told: string[] = [];
  // Replaced for the whole process, so toasts go to the `told` of the latest `begin`.
  notices.toast = (text) => told.push(text);
  // A copy, because a test sets `released` on it and the shared host must not keep that.
  const host = { ...detachedHost };
  const walk = new DrillDown<Place>(host, {
    list: (level, parentId) =>
      new Promise((answer, fail) =>
        asked.push({
          level,
          parentId,
          answer,
          fail: () => fail(new ServiceError("business", { msg: "查询失败" })),
        }),
      ),
    markOf: ({ parentId }) => parentId ?? "own",
    up: ({ mark, level }) => (mark === "own" ? { level, records: OWN } : { level, parentId: mark }),
    onNothingBelow: () => true,
    ...settings,
  });
  // Given records need no request, so `asked` is still empty after the start.
  await walk.start({ level: 3, records: OWN });
  return {
    walk,
    told,
    host,
    trail: () => walk.trail.map(({ name }) => name).join(">"),
    /** Level and parent of every request so far. */
    levels: () => asked.map(({ level, parentId }) => `${level}${parentId ?? ""}`).join(" "),
    // Answers the latest request unless `at` picks another by its index.
    async answer(rows: Place[] | "failure", at = -1) {
      const request = asked.at(at)!;
      if (rows === "failure") request.fail();
      else request.answer(rows);
      // Lets the pending promise callbacks of the walk run first, so the caller sees the finished
      // state.
      await new Promise((done) => setImmediate(done));
    },
  };
}

test("every step down requests the next level below the tapped row", async () => {
  const { walk, answer, levels, trail } = await begin();
  // Not awaited: the promise settles only once the next line has answered.
  void walk.enter(OWN[0]!);
  await answer([place("c", "a")]);
  void walk.enter(place("c", "a"));
  await answer([place("d", "c")]);
  assert.equal(levels(), "4a 5c");
  assert.equal(trail(), "a市场>c市场");
  assert.equal(walk.level, 5);
});

test("a failure changes nothing, and the same tap retries", async () => {
  const { walk, answer, levels, trail, told } = await begin();
  void walk.enter(OWN[0]!);
  await answer("failure");
  assert.deepEqual(told, ["查询失败"]);
  assert.equal(trail(), "");
  void walk.enter(OWN[0]!);
  assert.equal(levels(), "4a 4a");
});

test("only the row tapped last is entered, and none once the page is left", async () => {
  const { walk, answer, trail, host } = await begin();
  void walk.enter(OWN[0]!);
  void walk.enter(OWN[1]!);
  await answer([place("d", "b")]);
  // The overtaken first request is answered last and must not replace b.
  await answer([place("c", "a")], 0);
  assert.equal(trail(), "b市场");
  void walk.enter(place("d", "b"));
  host.released = true;
  await answer([place("e", "d")]);
  assert.equal(trail(), "b市场");
});

test("an empty level is shown, or picks the tapped row", async () => {
  const shown = await begin();
  void shown.walk.enter(OWN[0]!);
  await shown.answer([]);
  assert.equal(shown.trail(), "a市场");

  const leaves: string[] = [];
  const { walk, answer, trail } = await begin({
    onNothingBelow: (leaf, way) => {
      leaves.push(`${leaf?.id} ${way.length}`);
      return false;
    },
  });
  void walk.enter(OWN[0]!);
  await answer([]);
  // The callback gets the trail as it would be with the tapped row, hence 1, while the walk's own
  // trail stays empty.
  assert.deepEqual(leaves, ["a 1"]);
  assert.equal(trail(), "");
});

test("the first breadcrumb leads back to the user's own areas, not to all children of their parent", async () => {
  const { walk, answer } = await begin({ markOf: areaWalk.markOf });
  // The row's parent is "region", yet its mark must be OWN_AREAS because it stands in the starting
  // list.
  void walk.enter(place("a", "region"));
  await answer([place("c", "a")]);
  void walk.enter(place("c", "a"));
  await answer([place("d", "c")]);
  assert.deepEqual(
    walk.trail.map(({ mark }) => mark),
    [OWN_AREAS, "a"],
  );
});
