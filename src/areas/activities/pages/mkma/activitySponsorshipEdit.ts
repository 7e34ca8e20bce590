/** Enters the planned sales of an application's sponsored products. */

import { html, nothing, type TemplateResult } from "lit-html";
import {
  type ComponentQuery,
  componentQuery,
  isApplication,
  returnTo,
} from "#areas/activities/componentPages";
import { productKind, productTitle } from "#areas/activities/orders/product";
import { type ApplySponsorship, saveSponsorships } from "#areas/activities/sponsorship/sponsorship";
import { rowEditor, totalLine } from "#blocks/rowEditor/rowEditor";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { bottomBar, content, navbar } from "#screen/views";

export default class ActivitySponsorshipEdit extends Page<
  ComponentQuery & { applySponsorships?: ApplySponsorship[] }
> {
  private readonly editor = rowEditor(this, {
    rows: isApplication(this.query) ? this.query.applySponsorships : [],
    product: { quantity: "estimateSaleTarget", price: "price", amount: "estimateTotalFee" },
    // The service expects every changed row as "new".
    isStored: () => false,
  });

  view(): TemplateResult {
    const { editor } = this;
    const cards = editor.cards((row) => ({
      title: productTitle(row),
      body: [
        editor.valueRow("产品", productKind(row)),
        editor.valueRow("单价", yuan(row.price)),
        editor.numberRow(row, "estimateSaleTarget", "预计销量", { digits: 6, empty: 0 }),
        editor.valueRow("预计费用", yuan(row.estimateTotalFee)),
      ],
    }));
    const total = totalLine({
      销量合计: editor.total("estimateSaleTarget"),
      费用合计: yuan(editor.total("estimateTotalFee")),
    });
    return html`
      ${navbar({ title: "编辑产品赞助" })}
      ${content(cards)}
      ${editor.rows.length ? bottomBar([{ text: "保存", onClick: () => this.save() }], total) : nothing}`;
  }

  private save = () =>
    this.editor.save(async (rows) => {
      await saveSponsorships(rows);
      await returnTo("pages/mkma/activitySponsorshipDetail", componentQuery(this.query));
    });
}
