/** The warning board: a row for each area below the user's range. */
import { placeOfRange } from "#standin/areas/analysis/subjects";
import { terminals } from "#standin/data/fieldwork";
import { luck, type Place, percentOf, placesBelow, portion, total } from "#standin/data/figures";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/**
 * Each key is both the name shown on the board and the name given to portion, so renaming one
 * changes more than a label.
 */
const RATES = { 拜访计划达成率: 0.9, 陈列合格率: 0.74, 协议签约率: 0.6 };

function warnings(place: Place) {
  const rates = Object.entries(RATES).map(([name, share]) => {
    // The rate decides the colour, with both limits included in the worse one: 60 is red, 61 and
    // 80 are yellow, 81 is green.
    const rate = percentOf(total(place, portion(terminals, name, share)), total(place, terminals));
    return {
      name,
      percentage: String(rate),
      unit: "%",
      status: rate <= 60 ? "red" : rate <= 80 ? "yellow" : "green",
    };
  });
  // The share is part of the text given to luck, so each customer is drawn separately for the two
  // counts.
  const overdue = [0.1, 0.3].map(
    (share) => place.customers.filter(({ id }) => luck(id, `超期${share}`) < share).length,
  );
  // Both counts travel in one field, 3 and 8 as "3,8", and this row is red whatever they are.
  return [...rates, { name: "超期未访客户", percentage: overdue.join(), unit: "家", status: "red" }];
}

/**
 * The two services differ only in the key that holds the warning's name and in the case of the
 * status, so both are passed in.
 */
function board({ body, user }: Call, label: string, statusOf: (status: string) => string) {
  const own = placeOfRange(body, user);
  return [own, ...placesBelow(own)].map((place) => ({
    name: place.name,
    sethhdWarnings: warnings(place).map(({ name, status, ...figure }) => ({
      [label]: name,
      ...figure,
      sethhdStatus: statusOf(status),
    })),
  }));
}

provide({
  services: [
    service("POST HTTP_WORK_REDYELLOWLIGHT", (call) =>
      ok(board(call, "moduleName", (status) => status.toUpperCase())),
    ),
    service("HTTP_WORK_REDYELLOWLIGHT", (call) => ok({ content: board(call, "moduleTaskName", String) })),
  ],
});
