/** A form whose buttons each save a new record in another way; it notes when it is refreshed. */
import { html } from "lit-html";
import { post, whileWaiting } from "#core/service";
import { toast } from "#screen/dialogs";
import { openLayer } from "#screen/layer";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { button, content, navbar } from "#screen/views";

const shared = window as unknown as { refreshed?: string[] };
/**
 * One request for all four buttons, so that they differ only in who runs the write and what
 * follows it.
 */
const add = () => post("HTTP_CUSTOMER_TRANSFER_ADD", { remark: "移交" }, { adds: true, showPreloader: true });

export default class SampleSavesPage extends Page<{ name?: string }> {
  private readonly actions: Record<string, () => unknown> = {
    save: () =>
      this.write(async () => {
        // A failure of `add` skips the toast and reaches `write`, as nothing catches it here.
        await whileWaiting(add);
        toast("保存成功", "success");
      }),
    // The failure is caught inside the write, which therefore ends normally; the page gives its
    // own message.
    catch: () => this.write(() => add().catch(() => toast("保存失败"))),
    // Goes back only when the request fails; after a success the page stays open.
    leave: () => this.write(() => add().catch(() => goBack())),
    layer: () =>
      openLayer({
        kind: "sheet",
        // The write belongs to the layer and not to the page below it, unlike those of the other
        // buttons.
        view: (layer) => html`${button({ text: "layer's save", onClick: () => layer.write(add) })}`,
      }),
  };

  override refresh(): void {
    // The name from the query tells several instances of this page apart in the list; one opened
    // without a name notes an empty string.
    shared.refreshed = [...(shared.refreshed ?? []), this.query.name ?? ""];
  }

  view() {
    return html`${navbar({ title: "示例" })}${content([
      html`<input aria-label="备注" />`,
      Object.entries(this.actions).map(([text, onClick]) => button({ text, onClick })),
    ])}`;
  }
}
