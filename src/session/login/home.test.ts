import assert from "node:assert/strict";
import { test } from "node:test";
import { linkedPage } from "#session/login/home";

const pages = ["user", "mkma/detail", "posadjustdetail", "scheduleVisitMessage", "mapposition"];
const manifest = { blocks: [], groups: [{ files: [], pages: pages.map((page) => `pages/${page}`) }] };
Object.assign(globalThis, {
  document: { getElementById: () => ({ textContent: JSON.stringify(manifest) }) },
});

test("a link opens the app's own pages and nothing else", () => {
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

test("a link names the record that a page shows, not what the page does", () => {
  const cases = [
    ["posadjustdetail", "taskId~1*posId~2*currenttaskId~3*orderTaskType~CHECK", "?posId=2"],
    ["scheduleVisitMessage", "scheduleId~1*customerId~2", "?scheduleId=1"],
    ["mapposition", "customerId~1*type~22", "?type=22"],
  ] as const;
  for (const [page, params, query] of cases)
    assert.equal(linkedPage(`pages_${page}`, params), `pages/${page}${query}`);
});
