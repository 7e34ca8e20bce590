/** A page whose buttons each run one chain of steps, and log how far they get. */
import { html } from "lit-html";
import { loadedRecord } from "#blocks/loadedRecord";
import { outlivePage } from "#core/owner";
import { get } from "#core/service";
import { ask, toast } from "#screen/dialogs";
import { openLayer } from "#screen/layer";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { button, content, navbar } from "#screen/views";

/**
 * The window outlasts the page object, so the log can still be read after the page was left, and a
 * test can set `isBroken` from outside.
 */
const shared = window as unknown as { steps?: string[]; isBroken?: boolean };
const log = (step: string) => {
  shared.steps = [...(shared.steps ?? []), step];
};

const first = (showPreloader = false) => get("HTTP_POS_GRADE", {}, { showPreloader });
const second = () => get("HTTP_POS_TYPE");

/** Several awaits away from the tap, with a timer in between. */
async function chain(): Promise<void> {
  // After the timer the tap's call stack is gone, so what belongs to this page can't be told from
  // a synchronous call alone.
  await new Promise((resolve) => setTimeout(resolve));
  await first();
  log("first");
  await second();
  log("second");
}

export default class SampleOwnerPage extends Page<{ record?: "keep" | "skeleton" }> {
  private readonly record = loadedRecord(this, {
    // The browser holds back a request while an identical one is under way.
    load: () => get<{ name: string }>("HTTP_POS_GETDETAIL", { id: Math.random() }),
    skeletonOnReload: this.query.record === "skeleton",
  });

  /**
   * The keys are also the buttons' texts, by which the tests find them. The functions run on a
   * tap, not when the page is built.
   */
  private readonly actions: Record<string, () => unknown> = {
    chain,
    outlive: () => outlivePage(chain),
    blocking: () => first(true),
    open: () => first().then(() => openPage("pages/pass")),
    layer: () => first().then(() => openLayer({ kind: "box", view: () => html`<p>late layer</p>` })),
    reload: () => this.record.load(),
    render: () => this.render(),
    // `save` itself calls `write` again for its request. The inner write belongs to the outer one
    // and has to run, whereas a second tap during it is turned down.
    save: () => this.write(() => this.save()),
    bug: () => this.write(() => JSON.parse("{")),
  };

  private async save(): Promise<void> {
    await this.write(first);
    // A no ends the work here with the page still open. After a yes the page closes first, and the
    // remaining steps run without it because the outer write is still going.
    if (!(await ask("继续？"))) return;
    await goBack();
    await second();
    toast("完成");
  }

  override refresh(): void {
    // Not awaited, so the caller of `refresh` doesn't wait for the two requests.
    void chain();
  }

  view() {
    if (shared.isBroken) throw new TypeError("broken view");
    // Logs Enter so that a test can tell whether a key got through to the page during a write.
    const onKey = ({ key }: KeyboardEvent) => key === "Enter" && log("enter");
    return html`${navbar({ title: "示例" })}${content([
      html`<input aria-label="备注" @keydown=${onKey} />`,
      Object.entries(this.actions).map(([text, onClick]) => button({ text, onClick })),
      this.query.record && this.record.view(({ name }) => html`<output>${name!.trim()}</output>`),
    ])}`;
  }
}
