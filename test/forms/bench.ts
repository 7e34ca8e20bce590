/** What a large form costs a phone: 60 fields, and three tables of 20 rows. */
import type { Bench } from "../../tools/benchLines";

const FIELDS = 60;
const TABLES = ["one", "two", "three"];
const ROWS = 20;
const TYPES = ["text", "integer", "float", "date", "boolean", "docrefer", "phone", "textarea"];

export default (async ({ server, signIn, rounds }) => {
  const page = await signIn("sales");
  server.db.templates.push(largeTemplate());
  const rows = Array.from({ length: ROWS }, (_, index) => ({ id: `row${index}`, price: 2, num: index }));
  const record = Object.fromEntries(TABLES.map((name) => [`${name}List`, rows]));
  const settings = { busiObject: "large", templateType: "mob-edit" };
  const times = await page.evaluate(renderAndType, { query: { settings, record }, rounds });
  return [
    { text: "large form rendered, processor ÷4, ms", value: Math.min(...times.form), limit: 150 },
    { text: "keystroke in it, processor ÷4, ms", value: Math.min(...times.key), limit: 16 },
  ];
}) satisfies Bench;

function largeTemplate() {
  const field = (_: unknown, index: number) => {
    const type = TYPES[index % TYPES.length]!;
    return { type, key: `field${index}`, label: `第${index + 1}项`, precision: "2" };
  };
  const counted = ["price", "num", "amount"].map((key) => ({
    type: "float",
    key,
    label: key,
    precision: "2",
  }));
  const comp = (type: string, objectKey: string, items: object[]) => ({
    comps: [{ type, objectKey, items }],
  });
  return {
    busiObject: "large",
    templateId: "large",
    publishTime: 1,
    schema: {
      head: { visible: "1", ...comp("form", "large", Array.from({ length: FIELDS }, field)) },
      tabs: TABLES.map((name) => ({
        tabName: name,
        visible: "1",
        ...comp("table", name, [...counted, ...TYPES.map(field)]),
      })),
    },
  };
}

/** Runs in the browser. */
async function renderAndType(wish: { query: { record: object }; rounds: number }) {
  interface Sample {
    __app: { openPage(address: string, query: object): Promise<void> };
    sample: {
      form: { state: string; show(record: object): Promise<void>; showTab(index: number): void };
      renderNow(): void;
    };
  }
  const app = window as unknown as Sample;
  const pause = () => new Promise((done) => setTimeout(done, 50));
  const frame = () => new Promise(requestAnimationFrame);
  const times = { form: [] as number[], key: [] as number[] };
  await app.__app.openPage("pages/sampleForm", wish.query);
  while (app.sample?.form.state !== "ready") await pause();

  for (let round = 0; round < wish.rounds; round++) {
    app.sample.form.state = "waiting";
    app.sample.renderNow();
    await pause();
    await frame();
    const start = performance.now();
    await app.sample.form.show(wish.query.record);
    // The DOM at the start of a frame is painted by the start of the next.
    await frame();
    await frame();
    times.form.push(performance.now() - start);
  }

  app.sample.form.showTab(1);
  await pause();
  const field = document.querySelector<HTMLInputElement>(".page-current [name=one_num]")!;
  for (let round = 0; round < wish.rounds; round++) {
    await pause();
    const start = performance.now();
    field.value = String(round);
    field.dispatchEvent(new Event("input", { bubbles: true }));
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.key.push(performance.now() - start);
  }
  return times;
}
