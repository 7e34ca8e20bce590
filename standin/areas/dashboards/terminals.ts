/** The dashboards' markets, and their figures about terminals and visits. */
import {
  figure,
  marketOf,
  pathOf,
  type Scope,
  sectionsOf,
  unitServices,
} from "#standin/areas/dashboards/scope";
import {
  terminals as allTerminals,
  atOutlets,
  bottleCaps,
  byChannel,
  newTerminals,
  patrols,
  plannedVisits,
  reached,
  unvisitedFor,
  visitedTerminals,
  visits,
} from "#standin/data/fieldwork";
import { type Days, type Measure, percentOf, placesBelow, portion, total } from "#standin/data/figures";
import { brands } from "#standin/data/goods";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

type Metric = (days: Days) => Measure;

const terminals: Metric = () => allTerminals;
const some =
  (whole: Metric, name: string, share: number): Metric =>
  (days) =>
    portion(whole(days), name, share);

const core = some(terminals, "核心", 0.2);
const unvisited30: Metric = () => unvisitedFor(30);
const unvisited90: Metric = () => unvisitedFor(90);
const faces4 = some(visitedTerminals, "4个面", 0.55);
const faces8 = some(faces4, "8个面", 0.35);
const kinds3 = some(visitedTerminals, "3种氛围", 0.45);
const kinds5 = some(kinds3, "5种氛围", 0.3);
const patrolled: Metric = (days) => reached(patrols(days));

const sum = ({ place, days }: Scope, metric: Metric) => total(place, metric(days));
const share = (scope: Scope, part: Metric, whole: Metric) =>
  `${percentOf(sum(scope, part), sum(scope, whole))}%`;

const divided =
  (metric: Metric, names?: string[]) =>
  ({ place, days }: Scope) =>
    sectionsOf(place, metric(days), names);

const totals = (metrics: Record<string, Metric>) => (scope: Scope) =>
  Object.fromEntries(Object.entries(metrics).map(([field, metric]) => [field, sum(scope, metric)]));

/** The rate with its two figures, then what has been reached in each channel. */
const rate =
  (name: string, part: [string, Metric], whole: [string, Metric], unit: string) => (scope: Scope) => [
    {
      name,
      childData: [
        figure(name, share(scope, part[1], whole[1])),
        ...[part, whole].map(([label, metric]) => figure(`${label}(${unit})`, sum(scope, metric))),
      ],
    },
    {
      name: "渠道",
      childData: byChannel(part[1](scope.days)).map(({ name: channel, measure }) =>
        figure(`${channel}${part[0]}(${unit})`, total(scope.place, measure)),
      ),
    },
  ];

function patrolResults(scope: Scope) {
  const [all, done, passed] = [terminals, patrolled, some(patrolled, "合格", 0.8)].map((metric) =>
    sum(scope, metric),
  );
  return [
    figure("已巡查终端(家)", done!),
    figure("未巡查终端(家)", all! - done!),
    figure("合格终端(家)", passed!),
    figure("不合格终端(家)", done! - passed!),
  ];
}

const LEVELS: Record<string, number> = { region: 3, branch: 4, city: 5 };

const marketChildren = (call: Call) =>
  ok(placesBelow(marketOf(call)).map(({ id, name, kind }) => ({ id, name, organizationType: LEVELS[kind] })));

provide({
  services: [
    service(pathOf("sdl", "market-children"), marketChildren),
    ...unitServices("ks mrv sdl", {
      "terminal-total": totals({ terminalCount: terminals, coreCount: core, newCount: newTerminals }),
      "terminal-count": divided(terminals),
      "terminal-core-count": divided(core, ["A级", "B级", "C级"]),
      "terminal-new-count": divided(newTerminals),
      "visit-total": (scope) => ({
        ...totals({ visitCount: visits, visitedCount: visitedTerminals })(scope),
        finishRate: share(scope, visits, plannedVisits),
        coverRate: share(scope, visitedTerminals, terminals),
      }),
      "visit-count": divided(visitedTerminals),
      "visit-finish-rate": rate("完成率", ["已完成", visits], ["计划拜访", plannedVisits], "次"),
      "visit-cover-rate": rate("覆盖率", ["已拜访", visitedTerminals], ["终端总数", terminals], "家"),
      "active-count/30": divided(unvisited30),
      "active-count/90": divided(unvisited90),
    }),
    ...unitServices("ks mrv", { "terminal-union-count": divided(some(terminals, "联盟商", 0.08)) }),
    ...unitServices("ks", { "visit-id-count": divided(visits) }),
    ...unitServices("mrv", { "patrol-count": patrolResults }),
    ...unitServices("sdl", {
      "terminal-stop-count": divided((days) => atOutlets("停用终端", 0.05, days)),
      "terminal-noprod-count": divided(some(terminals, "无品项", 0.06)),
      "active-total": totals({
        terminalCount: terminals,
        over30Count: unvisited30,
        over90Count: unvisited90,
      }),
      "display-total": totals({ checkedCount: visitedTerminals, over4Count: faces4, over8Count: faces8 }),
      "display-count/4": divided(faces4),
      "display-count/8": divided(faces8),
      "atmosphere-total": totals({ checkedCount: visitedTerminals, over3Count: kinds3, over5Count: kinds5 }),
      "atmosphere-count/3": divided(kinds3),
      "atmosphere-count/5": divided(kinds5),
      "bottlecap-count": divided(
        bottleCaps,
        brands.map(({ name }) => name).filter((name) => name !== "促销品"),
      ),
    }),
  ],
});
