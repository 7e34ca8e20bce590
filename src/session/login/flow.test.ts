import assert from "node:assert/strict";
import { test } from "node:test";
import { avatarAddress } from "#session/login/flow";

test("an avatar's address comes out as one that a picture can use", () => {
  const cases: [string | null | undefined, string][] = [
    ["files.example.com/%25E5%25A4%25B4%25E5%2583%258F.png", "http://files.example.com/头像.png"],
    ["http%253A%252F%252Ffiles.example.com%252Fa.png", "http://files.example.com/a.png"],
    ["https://files.example.com/a.png", "https://files.example.com/a.png"],
    ["files.example.com/100%.png", "http://files.example.com/100%.png"],
    ["", ""],
    [undefined, ""],
    [null, ""],
  ];
  for (const [stored, address] of cases) assert.equal(avatarAddress(stored), address);
});
