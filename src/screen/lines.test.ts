import assert from "node:assert/strict";
import { test } from "node:test";
import { lines } from "#screen/lines";

test("a server's breaks and paragraphs become lines; other markup stays text", () => {
  assert.equal(lines("<p>签到<b>成功</b></p> <P>09:30<br/>济南</P>"), "签到成功\n09:30\n济南");
  assert.equal(lines("1<2 <img src=x>"), "1<2 <img src=x>");
});
