/** Rows for jotting down sales. No service takes them, so no page links here. */

import { html, type TemplateResult } from "lit-html";
import { repeat } from "lit-html/directives/repeat.js";
import { removeRowButton } from "#blocks/pickerForm/rowButtons";
import { Page } from "#screen/page";
import { bottomBar, content, formRow, navbar, section } from "#screen/views";

const input = (label: string) =>
  formRow({ label, field: html`<input aria-label=${label} placeholder="请输入" />` });

export default class ScheduleVisitAddSalesSubsidiaryPage extends Page {
  private blocks = [Symbol()];

  private show(blocks: symbol[]): void {
    this.blocks = blocks;
    this.render();
  }

  view(): TemplateResult {
    const block = (key: symbol, index: number) =>
      section(
        `明细 ${index + 1}`,
        [input("商品"), input("数量")],
        removeRowButton(`删除明细 ${index + 1}`, () => this.show(this.blocks.filter((one) => one !== key))),
      );
    return html`
      ${navbar({ title: "销售明细" })}
      ${content(html`<p class="card-hint">本页内容不会保存</p>${repeat(this.blocks, (key) => key, block)}`)}
      ${bottomBar([{ text: "添加明细", kind: "plain", onClick: () => this.show([...this.blocks, Symbol()]) }])}`;
  }
}
