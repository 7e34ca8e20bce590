/** The dialog in which the user ticks the dealers that no longer supply a terminal. */
import { html } from "lit-html";
import { stopSupply, type Terminal } from "#areas/terminals/terminal";
import { tickableRow } from "#blocks/list/row";
import { rowsOf } from "#blocks/list/source";
import { toast } from "#screen/dialogs";
import { type Layer, openLayer } from "#screen/layer";
import type { Host } from "#screen/page";
import { emptytip, rows } from "#screen/views";

export function openStopSupply(page: Host, terminal: Terminal, done: () => unknown): void {
  const dealers = rowsOf(terminal.terminalSuppliers).filter(
    ({ customerId }, index, all) =>
      customerId && all.findIndex((row) => row.customerId === customerId) === index,
  );
  const ticked = new Set<string>();

  const toggle = (layer: Layer, id: string) => {
    if (!ticked.delete(id)) ticked.add(id);
    layer.render();
  };
  const confirm = (layer: Layer) => {
    if (ticked.size === 0) return toast("请先选择一项", "tips");
    return page.write(() =>
      layer.write(async () => {
        await stopSupply(terminal, [...ticked]);
        layer.close();
        void toast("停止供货成功", "success");
        await done();
      }),
    );
  };
  const list = (layer: Layer) =>
    dealers.map(({ customerId, customerName, customerCode }) =>
      tickableRow({ title: customerName, lines: [customerCode] }, ticked.has(customerId!), () =>
        toggle(layer, customerId!),
      ),
    );

  openLayer({
    kind: "box",
    className: "popup-alert stop-supply",
    view: (layer) => html`
      <h2 class="close1-title">选择停止供货的供货商</h2>
      ${dealers.length ? rows(list(layer)) : emptytip()}
      <div class="dialog-buttons">
        <button type="button" class="dialog-button" @click=${() => layer.close()}>取消</button>
        <button type="button" class="dialog-button dialog-button-strong" @click=${() => confirm(layer)}>确定</button>
      </div>`,
  });
}
