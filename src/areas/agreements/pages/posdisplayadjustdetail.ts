/** One display agreement. */
import { html, type TemplateResult } from "lit-html";
import { type DisplayAgreement, getDisplayAgreement, PAY_OPTIONS } from "#areas/agreements/displayAgreement";
import { recordSection } from "#areas/terminals/terminalView";
import { loadedRecord } from "#blocks/loadedRecord";
import { samePage } from "#screen/address";
import { standdatefmt } from "#screen/helpers";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage, previousPage } from "#screen/stack";
import { content, fact, navbar, type Part, section } from "#screen/views";

const LIST = "pages/posdisplayadjustlist";

export default class POSDisplayAdjustDetailPage extends Page<{ storeAdjustId?: string | null }> {
  static override pageName = "POSDisplayAdjustDetail";

  private readonly agreement = loadedRecord(this, {
    load: () => getDisplayAgreement(this.query.storeAdjustId),
  });

  override refresh(): void {
    void this.agreement.load();
  }

  view(): TemplateResult {
    const openForm = (storeEditDTO: DisplayAgreement) =>
      openPage("pages/posterminaldisplayadjust", {
        storeEditDTO,
        formPageUrl: "pages/posdisplayadjustdetail",
      });
    const edit = {
      text: "编辑",
      hidden: !this.agreement.value,
      onClick: () => this.agreement.withLatest(openForm),
    };
    return html`
      ${navbar({ title: "陈列协议详情", right: [edit] })}
      ${content(this.agreement.view(agreementView))}`;
  }

  override backRule(): BackRule {
    const isOverList = samePage(previousPage()?.url, LIST);
    return isOverList ? {} : { action: () => goBack({ url: LIST, force: true }) };
  }
}

const agreementView = (agreement: DisplayAgreement): Part => [
  section(
    agreement.terminalname,
    [
      fact("终端编码", agreement.terminalcode),
      fact("上级机构", agreement.parentName),
      fact("经销商", agreement.customerName),
      fact("协议开始日期", standdatefmt(agreement.protocolBegindate)),
      fact("协议结束日期", standdatefmt(agreement.protocolEnddate)),
      fact("是否付费陈列", PAY_OPTIONS.find(({ value }) => value === String(agreement.isPayfee))?.text),
    ],
    undefined,
    "terminal-facts",
  ),
  recordSection("协议品项", agreement.storeAgreeItems, ({ itemname, displayNum }) => ({
    title: itemname,
    after: html`陈列面 <span class="num">${displayNum}</span>`,
  })),
];
