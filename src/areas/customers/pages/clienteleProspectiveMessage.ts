/** A prospect with its visits and changes. From here it is edited, deleted or converted into a customer. */
import { html, type TemplateResult } from "lit-html";
import { conversionTargets } from "#areas/customers/channel";
import { type CustomerRecord, deleteCustomer, getCustomer } from "#areas/customers/customer";
import { getDynamics } from "#areas/customers/dealings";
import { dynamicsView } from "#areas/customers/detail/dynamics";
import { prospectInfo } from "#areas/customers/detail/info";
import { loadCustomer, showPosition } from "#areas/customers/detail/load";
import { rememberedQuery } from "#areas/customers/detail/remembered";
import { headCard } from "#areas/customers/detail/views";
import { convertProspect, editCustomer } from "#areas/customers/forms/open";
import { isProspectiveRetailerTemplate, loadTemplateCode } from "#areas/customers/lookupTables";
import { loadedRecord } from "#blocks/loadedRecord";
import { ask, toast } from "#screen/dialogs";
import { askMenu } from "#screen/menus";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar, type Part, tabStrip } from "#screen/views";

interface ProspectQuery {
  customerId?: string;
  code?: string;
  protype?: string;
  /** "customerMap" when a map opened the page. */
  fromPageTag?: string;
  isFilter?: boolean;
  isEdit?: boolean;
}

const LIST = "pages/clienteleProspective";
const TABS = [
  { key: "info", text: "基本信息" },
  { key: "dynamics", text: "动态", reloads: true },
];

export default class ClienteleProspectiveMessagePage extends Page<ProspectQuery> {
  private readonly opening = rememberedQuery("clientPro", this.query, ["protype", "fromPageTag"]);
  private readonly id = this.opening.customerId;
  private tab = "info";

  private readonly prospect = loadedRecord(this, { load: () => loadCustomer(this.id), lines: 2 });
  private readonly dynamics = loadedRecord(this, { load: () => getDynamics(this.id) });

  override pageInit(): void {
    void this.dynamics.load();
  }

  override refresh(): void {
    void this.prospect.load();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "潜在客户详情", right: [{ icon: "more", label: "更多操作", onClick: () => this.openMenu() }] })}
      ${content([
        this.prospect.view((loaded) => this.head(loaded.record)),
        tabStrip(TABS, this.tab, (tab) => this.showTab(tab), "customer-tabs"),
        this.pane(),
      ])}
      ${this.prospect.value && bottomBar([{ text: "转为客户", onClick: () => this.convert() }])}`;
  }

  private head(record: CustomerRecord): Part {
    return headCard(record, {
      onAddress: () => showPosition(record, { fromPageUrl: this.page.url, customerId: this.id }),
    });
  }

  private pane(): Part {
    const opener = { url: this.page.url, customerId: this.id, protype: this.opening.protype };
    if (this.tab === "dynamics") return this.dynamics.view((found) => dynamicsView(found, opener));
    const prospect = this.prospect.value;
    return prospect && prospectInfo(prospect.record, isProspectiveRetailerTemplate(prospect.templateCode));
  }

  private showTab(tab: string): void {
    this.tab = tab;
    if (tab === "dynamics") void this.dynamics.load();
    this.render();
  }

  private async convert(): Promise<void> {
    const targets = await conversionTargets();
    if (targets.length === 0) return void toast("暂无可转化的客户类型", "tips");
    const chosen = await askMenu(
      targets.map(({ id, name }) => [id, name] as const),
      "转为",
    );
    const target = targets.find(({ id }) => id === chosen);
    if (!target) return;
    const { protype } = this.opening;
    await this.prospect.withLatest((prospect) => convertProspect(prospect, target, { protype }));
  }

  private async openMenu(): Promise<void> {
    const chosen = await askMenu({ edit: "编辑", delete: "删除" });
    if (chosen === "edit") await this.edit();
    if (chosen === "delete") await this.delete();
  }

  private async edit(): Promise<void> {
    if (!this.prospect.value) return void toast("请重新获取客户信息", "tips");
    await this.prospect.withLatest(async ({ record }) => {
      const code = await loadTemplateCode(record.channelTypeId, record.channelTypeCode);
      await editCustomer(record, code, { protype: this.opening.protype });
    });
  }

  private async delete(): Promise<void> {
    if (!(await ask("确认删除此单据？", "", "删除"))) return;
    await this.write(async () => {
      // A colleague may have converted it: under the same id, it is a customer or an application now.
      const latest = await getCustomer(this.id);
      if (latest && Number(latest.ispotential) !== 1)
        return void toast("该潜在客户已被转换，不能删除", "error");
      await deleteCustomer(this.id);
      void toast("删除成功", "success");
      await goBack({ url: `${LIST}?listType=potentialClientType`, force: true });
    });
  }

  override backRule(): BackRule {
    const isPlain = this.opening.fromPageTag === "customerMap" || this.opening.isFilter;
    return isPlain ? {} : { action: () => goBack({ url: LIST, force: true }) };
  }
}
