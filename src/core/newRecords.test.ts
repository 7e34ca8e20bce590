import assert from "node:assert/strict";
import { test } from "node:test";
import "#core/fakeStorage";
import { LostSaves } from "#core/lostSaves";
import { NewRecords } from "#core/newRecords";
import { ServiceError } from "#core/service";

type Shop = { id?: string; name?: string };

test("who may not look for the lost record can save all the same, but a lookup without an answer stops the retry", async () => {
  const lost = new LostSaves<Shop>();
  const network = new ServiceError("network");
  await assert.rejects(lost.send({ name: "a" }, () => Promise.reject(network)));
  let rows: Shop[] = [{ id: "1", name: "a" }];
  let failure: ServiceError | undefined;
  const answer = async <T>(value: T) => {
    if (failure) throw failure;
    return value;
  };
  const newest = new NewRecords<Shop>(
    () => answer(rows),
    (id) => answer(rows.find((row) => row.id === id)),
  );
  const find = () => newest.find(lost, { fields: ["name"] });

  failure = new ServiceError("business");
  await newest.remember();
  failure = undefined;
  assert.equal(await find(), undefined, "without the earlier list nobody knows which record is new");

  await newest.remember();
  assert.equal(await find(), undefined);
  rows = [{ id: "2", name: "a" }, ...rows];
  assert.equal(await find(), rows[0]);
  failure = new ServiceError("business");
  assert.equal(await find(), undefined);
  failure = network;
  await assert.rejects(find);
});
