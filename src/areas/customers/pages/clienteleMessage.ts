/** A formal customer in four tabs. Only retailers can be edited here. */
import { html, type TemplateResult } from "lit-html";
import { getDynamics, getTrading } from "#areas/customers/dealings";
import { dynamicsView } from "#areas/customers/detail/dynamics";
import { generalInfo, retailerInfo } from "#areas/customers/detail/info";
import { loadCustomer, showPosition, type TemplatedCustomer } from "#areas/customers/detail/load";
import { relatedTab } from "#areas/customers/detail/related";
import { relations } from "#areas/customers/detail/relations";
import { rememberedQuery } from "#areas/customers/detail/remembered";
import { tradingView } from "#areas/customers/detail/trading";
import { headCard } from "#areas/customers/detail/views";
import { editCustomer } from "#areas/customers/forms/open";
import { channelTemplates, isRetailerTemplate, templateCodeOf } from "#areas/customers/lookupTables";
import { loadedRecord } from "#blocks/loadedRecord";
import { asText, orNone } from "#core/texts";
import { toast } from "#screen/dialogs";
import { datetimefmt } from "#screen/helpers";
import { unchecked } from "#screen/links";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { content, navbar, type Part, tabStrip } from "#screen/views";

interface CustomerQuery {
  customerId?: string;
  code?: string;
  /** The opening list's context, handed on to forms and lists. */
  type?: string;
  protype?: string;
  scheduleId?: string;
  fromPageUrl?: string;
  /** "customerMap" when a map opened the page, "visit" when a visit did: back returns there. */
  fromPageTag?: string;
  isFastAdd?: boolean | string;
  isFilter?: boolean;
}

const TABS = [
  { key: "info", text: "基本信息" },
  { key: "dynamics", text: "动态", reloads: true },
  { key: "related", text: "相关", reloads: true },
  { key: "deals", text: "交易", reloads: true },
] as const;
type Tab = (typeof TABS)[number]["key"];

export default class ClienteleMessagePage extends Page<CustomerQuery> {
  private readonly opening = rememberedQuery("client", this.query, [
    "type",
    "scheduleId",
    "fromPageUrl",
    "fromPageTag",
  ]);
  private readonly id = this.opening.customerId;
  private tab: Tab = "info";

  private readonly customer = loadedRecord(this, {
    load: () => loadCustomer(this.id),
    onLoad: ({ record }) => {
      if (!isRetailerTemplate(record.channelTypeCode)) void this.trading.load();
    },
    lines: 2,
  });
  private readonly dynamics = loadedRecord(this, { load: () => getDynamics(this.id) });
  private readonly related = relatedTab(this, this.id);
  private readonly trading = loadedRecord(this, { load: () => this.loadTrading() });

  override refresh(): void {
    void this.customer.load();
  }

  view(): TemplateResult {
    const customer = this.customer.value;
    const more = { icon: "more", label: "更多操作", onClick: () => this.openMenu() };
    return html`
      ${navbar({ title: "客户详情", right: isRetailerTemplate(customer?.templateCode) ? [more] : [] })}
      ${content([
        this.customer.view((loaded) => this.head(loaded)),
        tabStrip<Tab>([...TABS], this.tab, (tab) => this.showTab(tab), "customer-tabs"),
        this.pane(customer),
      ])}`;
  }

  private head({ record }: TemplatedCustomer): Part {
    const lastVisit = record.lastvisit_date === "null" ? "" : datetimefmt(record.lastvisit_date);
    return headCard(record, {
      line: `最近拜访：${orNone(lastVisit)}`,
      onAddress: () =>
        showPosition(record, { fromPageUrl: this.page.url, customerId: this.id, type: this.opening.type }),
    });
  }

  private pane(customer?: TemplatedCustomer): Part {
    if (this.tab === "dynamics")
      return this.dynamics.view((found) => dynamicsView(found, { url: this.page.url, customerId: this.id }));
    if (this.tab === "related") return this.related.view(this.hasSalesReports);
    if (!customer) return "";
    if (this.tab === "deals") return this.trading.view(tradingView);
    return isRetailerTemplate(customer.templateCode)
      ? retailerInfo(customer.record)
      : [generalInfo(customer.record), relations(customer.record)];
  }

  private get hasSalesReports(): boolean {
    return isRetailerTemplate(this.customer.value?.record.channelTypeCode);
  }

  private async loadTrading() {
    const erpId = asText(this.customer.value?.record.kqcustomer_id).trim();
    return erpId ? getTrading(erpId) : [];
  }

  private showTab(tab: Tab): void {
    this.tab = tab;
    if (tab === "dynamics") void this.dynamics.load();
    if (tab === "related") this.related.load(this.hasSalesReports);
    if (tab === "deals" && this.customer.value) void this.trading.load();
    this.render();
  }

  private async openMenu(): Promise<void> {
    if (!(await askMenu({ edit: "编辑" }))) return;
    await this.customer.withLatest(async ({ record, templateCode }) => {
      const templates = await channelTemplates({ fresh: true });
      if (templates.length === 0) return void toast("请稍等或者重新进入该页面", "tips");
      const code = templateCodeOf(templates, record.channelTypeId) ?? templateCode;
      await editCustomer(record, code, { type: this.opening.type });
    });
  }

  override backRule(): BackRule {
    const { isFastAdd, isFilter, fromPageTag, fromPageUrl = "", type, scheduleId } = this.opening;
    if (String(isFastAdd) === "true" && fromPageUrl) {
      const query = { customerId: this.id, scheduleId };
      return { action: () => goBack({ url: unchecked(fromPageUrl), force: true, query }) };
    }
    if (fromPageTag || isFilter) return {};
    const url = fromPageUrl.includes("clienteleRetail") ? "pages/clienteleRetail" : "pages/clientele";
    return { action: () => goBack({ url, force: true, query: { type } }) };
  }
}
