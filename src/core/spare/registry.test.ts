import assert from "node:assert/strict";
import { test } from "node:test";
import { RezeApp } from "#core/spare/registry";

test("a name space is made once and keeps what was registered", () => {
  class HomePageController {}
  RezeApp.ns("RezeApp.pages")!["HomePageController"] = HomePageController;
  assert.equal(RezeApp.ns("pages"), RezeApp.pages);
  assert.equal(RezeApp.pages["HomePageController"], HomePageController);
  const last = RezeApp.ns("first.part", "RezeApp.second.part");
  assert.equal(RezeApp.ns("second.part"), last);
  assert.notEqual(RezeApp.ns("first.part"), last);
  assert.equal(RezeApp.ns(), null);
});
