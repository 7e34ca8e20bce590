/**
 * Every form that edits a record: one change and a tap on 保存 send what the form has to send and nothing else, and the
 * stored record is then the one before with that change. Meanwhile the services answer in another form at each read.
 *
 * A form gets an entry in `test/<area>/saves.ts`; `support/saves.ts` explains the fields:
 *
 *     export default {
 *       "a transfer": {
 *         open: ["pages/clientTransferApply", "自由", "更多操作", "编辑"],
 *         change: { 备注: "轮岗交接" },
 *         sends: ["PUT HTTP_CUSTOMER_TRANSFER_MODIFY"],
 *         table: "transfers",
 *         stores: { remark: "轮岗交接" },
 *       },
 *     } satisfies SaveEntries;
 *
 *     npm run browser -- test/saves.spec.ts -g "customers:"       one area; a form's name works too
 */
import { isMeant } from "#standin/routing";
import { filesBelow } from "../tools/pages";
import { type App, expect, test } from "./support/app";
import { changedRecords, type SaveEntries, type SaveEntry } from "./support/saves";
import { tapAbove } from "./support/steps";

for (const file of filesBelow("test", /^(?!support\/)[^/]+\/saves\.ts$/)) {
  const entries = (await import(`./${file}`)).default as SaveEntries;
  for (const [name, entry] of Object.entries(entries))
    test(`${file.split("/")[0]}: ${name}`, ({ app }) => check(app, entry));
}

async function check(app: App, entry: SaveEntry): Promise<void> {
  const { server } = app;
  const { open, change, button = "保存", sends, table, stores } = entry;
  server.varies = true;
  await app.login(entry.account ?? "sales", "phone");
  await openForm(app, open);
  if (typeof change === "function") await change(app);
  else
    for (const [label, text] of Object.entries(change)) await app.shown.getByLabel(label).first().fill(text);
  await app.idle();

  const before = structuredClone(server.db[table]);
  const first = server.requests.length;
  const [save, ...answers] = [button].flat();
  await app.button(save!).tap();
  for (const answer of answers) await tapAbove(app, answer);
  const sent = () => sentSince(app, first, sends);
  await expect.poll(async () => sent().at(-1) === sends.at(-1) || (await app.toast.isVisible())).toBe(true);
  await app.idle();
  expect.soft(sent(), "sent").toEqual(sends);
  expect.soft(await app.page.locator(".toast-container:has(.icon-error)").allInnerTexts()).toEqual([]);
  expect(changedRecords(before, server.db[table], stores), "stored").toEqual([stores]);
}

async function openForm(app: App, [list, ...steps]: SaveEntry["open"]): Promise<void> {
  await app.openPage(list);
  for (const [index, step] of steps.entries()) {
    // The page before may have a control of the same name.
    await app.idle();
    if (typeof step === "function") await step(app);
    else if (isMenu(steps[index - 1])) await tapAbove(app, step);
    else await control(app, step).tap();
  }
}

const control = ({ shown, rows }: App, name: string) =>
  rows
    .filter({ hasText: name })
    .or(shown.getByRole("button", { name }))
    .or(shown.getByRole("tab", { name }))
    .first();

/** Without what follows the last request that the save has to send: those belong to the next page. */
function sentSince({ server }: App, first: number, wanted: SaveEntry["sends"]): string[] {
  const names = server.requests.slice(first).map((call) => {
    if (call.key === "HTTP_INTERFACE_CALLKQ") return `${call.key}/${call.body["method"]}`;
    return wanted.find((one) => isMeant(one, call)) ?? `${call.method} ${call.key ?? call.path}`;
  });
  return names.slice(0, names.lastIndexOf(wanted.at(-1)!) + 1 || undefined);
}

const isMenu = (step: unknown) => step === "更多" || step === "更多操作";
