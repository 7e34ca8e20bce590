/** Words for seed data that should fit today's date in the demo. Tests always get the same ones. */
import { isDemo } from "#standin/demo";

/** Season, next festival and next long holiday, by quarter from December on. */
const QUARTERS = [
  ["冬季", "春节", "元旦"],
  ["春季", "端午", "五一"],
  ["夏季", "中秋", "国庆"],
  ["秋季", "中秋", "国庆"],
] as const;

export const [SEASON, FESTIVAL, HOLIDAY] =
  QUARTERS[isDemo ? Math.floor(((new Date().getMonth() + 1) % 12) / 3) : 3]!;
