/** Holds the place of the second-tier dealers' yearly sales report, which has no service yet. */
import { html, type TemplateResult } from "lit-html";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { pickDate } from "#screen/pickers";
import { bottomBar, content, emptytip, formRow, navbar, section } from "#screen/views";

export default class IndentSecondarySalesPage extends Page {
  private year = String(new Date().getFullYear());

  view(): TemplateResult {
    const year = formRow({ label: "年度", field: this.year, onClick: () => this.chooseYear() });
    return html`
      ${navbar({ title: "二批销量" })}
      ${content([section("", year, undefined, "form-block"), emptytip()])}
      ${bottomBar([{ text: "销量上报", onClick: () => toast("敬请期待", "tips") }])}`;
  }

  private async chooseYear(): Promise<void> {
    const year = await pickDate({
      mode: "year",
      title: "年度",
      years: [1900, 2300],
      value: this.year,
    });
    this.year = year ?? this.year;
    this.render();
  }
}
