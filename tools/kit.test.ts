import assert from "node:assert/strict";
import { test } from "node:test";
import { keepUsed } from "./kit";

test("only the kit's styles that the app can match are kept", () => {
  const known = new Set(["ios", "page", "link"]);
  const cases: [styles: string, isKept: boolean][] = [
    [":root{--size:1px}", true],
    ["html,body{margin:0}", true],
    [".ios .page{top:0.5px}", true],
    [".md .page{top:0}", false],
    [".card,.page{top:0}", true],
    [".card a,.card b{top:0}", false],
    [".page:not(.card, .sheet:not(.big)){top:0}", true],
    [".link:is(.icon-only, :has(i)){top:0}", true],
    ["@keyframes turn{from{top:0}to{top:1px}}", true],
  ];
  for (const [styles, isKept] of cases) assert.equal(keepUsed(styles, known), isKept ? styles : "", styles);
  assert.equal(
    keepUsed("@media (width: 1px) { .card{top:0} .page{top:0} }", known).replace(/\s/g, ""),
    "@media(width:1px){.page{top:0}}",
  );
});
