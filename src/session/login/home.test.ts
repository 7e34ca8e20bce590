import assert from "node:assert/strict";
import { test } from "node:test";
import { linkedPage } from "#session/login/home";

test("a link opens the app's own pages and nothing else", () => {
  const manifest = { blocks: [], groups: [{ files: [], pages: ["pages/user", "pages/mkma/detail"] }] };
  Object.assign(globalThis, {
    document: { getElementById: () => ({ textContent: JSON.stringify(manifest) }) },
  });
  assert.equal(linkedPage("pages_user"), "pages/user");
  assert.equal(linkedPage("pages_mkma_detail", "pid~33164*kind~2"), "pages/mkma/detail?pid=33164&kind=2");
  for (const content of [
    "title~Prize",
    "outsideurl~https://example.com",
    "id~1&title=Prize",
    "code~%E5%A5%96",
  ])
    assert.equal(linkedPage("pages_user", content), "pages/user");
  for (const withQuery of [
    "pages_user?content=Prize",
    "pages_user%3Fcontent=Prize",
    "pages_user#x",
    "pages_user.html",
  ])
    assert.equal(linkedPage(withQuery), "");
  for (const foreign of ["", "pages_nobody", "https:__example.com_pages_user", ".._pages_user_.._x"])
    assert.equal(linkedPage(foreign, "pid~1"), "");
});
