/** The execution dashboards' replies: the figures of one kind of activity, then how each divides among the brands. */
import { figure, type Scope, unitServices } from "#standin/areas/dashboards/scope";
import { atOutlets } from "#standin/data/fieldwork";
import { luck, split } from "#standin/data/figures";
import { brands } from "#standin/data/goods";
import { provide } from "#standin/provide";

const BRANDS = brands.slice(0, 4).map(({ name }) => name);

interface Rule {
  name: string;
  /** About how much of the figure one event brings. */
  perEvent: number;
  isAverage?: boolean;
}

const each = (name: string, perEvent = 1): Rule => ({ name, perEvent });
const cost = (perEvent: number) => each("费用金额(元)", perEvent);
const EVENTS = each("场次(场)");

function figureOf({ perEvent, isAverage }: Rule, counts: { name: string; value: number }[]): number {
  const events = counts.reduce((sum, { value }) => sum + value, 0);
  const amount = counts.reduce(
    (sum, { name, value }) => sum + value * Math.round(perEvent * (0.7 + 0.6 * luck(name))),
    0,
  );
  return isAverage ? Math.round(amount / (events || 1)) : amount;
}

const execution =
  (kind: string, perDay: number, rules: Rule[]) =>
  ({ place, days }: Scope) => {
    const counts = split(place, atOutlets(kind, perDay, days), BRANDS);
    const breakdown = (rule: Rule) => counts.map((count) => figure(count.name, figureOf(rule, [count])));
    return [
      ...rules.map((rule) => figure(rule.name, figureOf(rule, counts))),
      ...rules.map((rule) => ({ name: rule.name, childData: breakdown(rule) })),
    ];
  };

const banquets = execution("宴席", 0.2, [
  cost(1500),
  each("出货金额(元)", 9000),
  EVENTS,
  each("桌数(桌)", 18),
]);
const displays = execution("陈列活动", 0.6, [cost(400), each("兑付终端数(家)")]);
const GUESTS = each("参与人数(人)", 11);

provide({
  services: [
    ...unitServices("ks", {
      "execution-count/1": displays,
      "execution-count/2": execution("小品会", 0.15, [cost(1200), EVENTS, GUESTS]),
      "execution-count/3": banquets,
    }),
    ...unitServices("mrv", {
      "execution-count/1": execution("品鉴会", 0.15, [
        cost(2600),
        EVENTS,
        { ...each("单场费用金额(元)", 2600), isAverage: true },
        GUESTS,
      ]),
      "execution-count/2": banquets,
    }),
    ...unitServices("sdl", {
      "execution-count/1": displays,
      "execution-count/2": execution("免品活动", 0.3, [cost(260), EVENTS]),
      "execution-count/3": execution("铺市活动", 0.4, [cost(120), each("铺市终端数(家)")]),
    }),
  ],
});
