/** Who takes part in an activity. In a summary, a customer's row leads to what that customer ordered. */
import { html, type TemplateResult } from "lit-html";
import { keyed } from "lit-html/directives/keyed.js";
import { isFreeBill } from "#areas/activities/activity";
import { type ComponentQuery, componentQuery } from "#areas/activities/componentPages";
import { type ApplyParticipant, CUSTOMER, PERSON } from "#areas/activities/participants/participant";
import { ParticipantTab } from "#areas/activities/participants/participantTab";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, tabStrip } from "#screen/views";

/**
 * Both tabs exist for the page's whole life, each with its own list and search. The active field
 * points to the one that is shown, and adding and refreshing follow it.
 */
export default class ActivityParticipant extends Page<ComponentQuery> {
  private readonly customers = new ParticipantTab(this, {
    type: CUSTOMER,
    label: "客户",
    applyId: this.query.applyId,
    open: this.query.pageType === "summary" ? (customer) => this.openOrders(customer) : undefined,
  });
  private readonly persons = new ParticipantTab(this, {
    type: PERSON,
    label: "人员",
    applyId: this.query.applyId,
  });
  /**
   * This must stay below the customers field, since initialisers run in order and it would
   * otherwise be undefined.
   */
  private active = this.customers;

  /**
   * Both lists are loaded at the start, not just the shown one, so the second tab doesn't wait for
   * its first tap to load.
   */
  override pageInit(): void {
    void this.customers.list.reload();
    void this.persons.list.reload();
  }

  /** Runs after the picker has enrolled participants of the shown tab. */
  override refresh(): void {
    // The picker was chosen by the active tab, so the other tab's list has nothing new to fetch.
    void this.active.list.refresh();
  }

  view(): TemplateResult {
    const { active } = this;
    // The tab objects themselves are the keys, so the strip's callback gets the chosen
    // ParticipantTab without a lookup.
    const tabs = [this.customers, this.persons].map((tab) => ({ key: tab, text: tab.title }));
    const add = { text: "添加", hidden: !isFreeBill(this.query), onClick: () => this.add() };
    // Keying by the active tab makes lit build new elements on a switch. Otherwise it would reuse
    // the search field and the list of the other tab, along with their DOM state.
    return html`
      ${navbar({ title: "参会名单", right: [add] })}
      ${tabStrip(tabs, active, (tab) => this.choose(tab))}
      ${keyed(active, html`${active.search.view()}${content(active.list.view())}`)}`;
  }

  /**
   * The active field is a plain property, so the change shows only after an explicit render.
   */
  private choose(tab: ParticipantTab): void {
    this.active = tab;
    this.render();
  }

  private add(): void {
    const picker =
      this.active === this.customers ? "pages/mkma/analysisMtsumclient" : "pages/mkma/analysisMtsumperson";
    void openPage(picker, componentQuery(this.query));
  }

  /**
   * Whether the bill is free decides between editing and reading; both pages get the same values,
   * the customer's id and name on top of the component query.
   */
  private openOrders({ customerId, customerName }: ApplyParticipant): void {
    const page = isFreeBill(this.query)
      ? "pages/mkma/activityClientOrderDetailsEdit"
      : "pages/mkma/activityClientOrderDetails";
    void openPage(page, { ...componentQuery(this.query), customerId, customerName });
  }
}
