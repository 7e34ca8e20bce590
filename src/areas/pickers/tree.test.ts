import assert from "node:assert/strict";
import { test } from "node:test";
import { found, itemsOf, type TreeItem, treeKinds } from "#areas/pickers/tree";

const nested = (name: string, iDepth: number, ...lsChildClass: object[]) => ({
  id: name,
  name,
  iDepth,
  lsChildClass,
});
const CLASSES = [
  nested("白酒", 1, nested("浓香(52度)", 2, nested("特曲", 3)), nested("酱香", 2)),
  nested("啤酒", 1, nested("听装", 2)),
];
const names = (items: Iterable<TreeItem>) =>
  Array.from(items, ({ name }) => name)
    .sort()
    .join(" ");

test("a search finds names and keeps their ancestors", () => {
  const items = itemsOf({ content: CLASSES }, treeKinds.productClass);
  const cases: [text: string, found: string | undefined][] = [
    ["特曲", "浓香(52度) 特曲 白酒"],
    ["酒", "啤酒 白酒"],
    ["^酱|听", "听装 啤酒 白酒 酱香"],
    ["香(52度)", "浓香(52度) 白酒"],
    ["香(52", undefined],
    ["黄酒", ""],
  ];
  for (const [text, expected] of cases) {
    const visible = found(items, text);
    assert.equal(visible && names(visible), expected, text);
  }
});

test("goods classes below the maximum depth are left out, but their parents don't become leaves", () => {
  const [spirits] = itemsOf(CLASSES, treeKinds.productClass, 1);
  assert.deepEqual([spirits!.below, spirits!.hasBelow, spirits!.code], [[], true, undefined]);
  assert.equal(names(itemsOf(CLASSES, treeKinds.productClass, 2)[0]!.below), "浓香(52度) 酱香");
  assert.equal(itemsOf(CLASSES, { ...treeKinds.productClass, isGoods: false }, 1)[0]!.below.length, 2);
});
