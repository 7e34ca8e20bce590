import assert from "node:assert/strict";
import { test } from "node:test";
import { ReplacedRows } from "#core/replacedRows";
import { ServiceError } from "#core/service";

test("only a save that may have arrived makes the next one start from the record as it is stored by then", async () => {
  const saving = new ReplacedRows(async (id) => ({ id, rows: "stored" }));
  const save = async (loaded: { id: string; rows: string } | undefined, failure?: ServiceError) => {
    let base: unknown;
    await saving
      .send(loaded, async (stored) => {
        base = stored;
        if (failure) throw failure;
      })
      .catch((error) => assert.equal(error, failure));
    return base;
  };
  const loaded = { id: "1", rows: "loaded" };
  assert.equal(await save(loaded, new ServiceError("business")), loaded);
  assert.equal(await save(loaded, new ServiceError("timeout")), loaded);
  assert.deepEqual(await save(loaded), { id: "1", rows: "stored" });
  assert.equal(await save(undefined), undefined);
});
