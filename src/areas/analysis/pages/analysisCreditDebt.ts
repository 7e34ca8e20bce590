/** The customers of one market area who owe money, or who hold credit, under one limit type. */

import { html, type TemplateResult } from "lit-html";
import { type CreditCustomer, type CreditCustomerQuery, listCreditCustomers } from "#areas/analysis/credit";
import { readable } from "#areas/analysis/replies";
import { loadedRecord } from "#blocks/loadedRecord";
import { dotted } from "#core/texts";
import { Page } from "#screen/page";
import { content, emptytip, listRow, navbar, rows } from "#screen/views";

export default class AnalysisCreditDebt extends Page<CreditCustomerQuery> {
  /**
   * Only the exact string "1" means debtors; a missing or different type shows the credit holders.
   */
  private readonly isDebt = this.query.type === "1";
  /**
   * The query goes to the service as the page received it, so its keys must be those that the
   * credit page sends.
   */
  private readonly customers = loadedRecord(this, { load: () => listCreditCustomers(this.query) });

  private row({ customerName, customerCode, creditAmount, debtAmount }: CreditCustomer): TemplateResult {
    // Both amounts are needed in either mode: the one the page is about stands in bold, the other
    // goes into the line beneath, next to the customer code.
    const [credit, debt] = [readable(creditAmount), readable(debtAmount)];
    return listRow({
      title: customerName,
      after: html`<b class="analysis-amount">${this.isDebt ? debt : credit}</b>`,
      lines: [dotted(customerCode, this.isDebt ? `授信 ${credit}` : `欠款 ${debt}`)],
    });
  }

  view(): TemplateResult {
    // Called with the loaded customers; an empty list gets the tip instead of an empty block.
    const list = (customers: CreditCustomer[]) =>
      customers.length > 0 ? rows(customers.map((customer) => this.row(customer))) : emptytip();
    return html`${navbar({ title: this.isDebt ? "欠款客户" : "授信客户" })}${content(this.customers.view(list))}`;
  }
}
