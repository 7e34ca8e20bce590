/** Order lines that can be added and removed. It also shows the query that a page opened from it came back with. */
import { html } from "lit-html";
import { rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { Page } from "#screen/page";
import { bottomBar, content, fact, navbar } from "#screen/views";

interface Line {
  id?: string;
  name?: string;
  num?: number;
  price: number;
  fee?: number;
}

export default class SampleRowsPage extends Page<{ lines?: Line[] }> {
  private readonly lines = rowEditor(this, {
    rows: this.query.lines,
    product: { quantity: "num", price: "price", amount: "fee" },
  });

  view() {
    const { lines } = this;
    const cards = lines.cards((line, index) => ({
      title: `第 ${index + 1} 行`,
      body: [
        lines.textRow(line, "name", "名称"),
        lines.numberRow(line, "num", "数量", { digits: 0, empty: 0 }),
      ],
      removable: true,
    }));
    return html`
      ${navbar({ title: "明细" })}
      ${content([cards, fact("保存", JSON.stringify(lines.toSave()), "to-save")])}
      ${bottomBar([{ text: "添加", onClick: () => lines.add({ price: 0.1 }) }], totalLine({ 合计: lines.total("fee") }))}`;
  }
}
