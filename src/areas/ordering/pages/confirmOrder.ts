/** The order that a cart or "buy now" has just generated: look it over, complete it, and save or submit it. */
import { html, nothing, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { PromotionHints } from "#areas/ordering/catalogue/promotionViews";
import { canChooseGift, rebateCaps, rebateTip, totalsOf } from "#areas/ordering/order/figures";
import {
  type LoadedOrder,
  linesOf,
  type NewOrder,
  type OrderAttachment,
  type RebateUse,
} from "#areas/ordering/order/order";
import {
  type Action,
  computePromotion,
  getNewOrder,
  getUsableRebate,
  mayUseRebate,
} from "#areas/ordering/order/orderCalls";
import { productList, SECTION_ROWS, statistics } from "#areas/ordering/order/orderViews";
import { maySave, maySubmit, Placing } from "#areas/ordering/order/placing";
import { getContacts, getShipToAddresses } from "#areas/ordering/order/sectionCalls";
import { addressOf, type SectionKey, type Sections, sectionsOf } from "#areas/ordering/order/sections";
import { type Additions, createParamsforSubmit, type Remark } from "#areas/ordering/order/submission";
import { shopYuan } from "#areas/ordering/prices";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { isOff, isOn } from "#core/nullable";
import { reportFailure } from "#core/service";
import { isMasked, shop } from "#core/shop";
import { isMissing } from "#core/texts";
import { chooseFile } from "#phone/photos/take";
import { uploadPaper } from "#phone/uploadPaper";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import {
  bottomBar,
  content,
  formRow,
  listRow,
  navbar,
  type Part,
  type RowOptions,
  rows,
  section,
} from "#screen/views";

const LONGEST_MESSAGE = 255;

/** A choice that changes what the order comes to. */
interface Choice {
  resultArray?: RebateUse[];
  order?: NewOrder;
}

/** What the pages behind this one hand back. */
interface Answers {
  addressData?: Sections["address"];
  baseInfoData?: Sections["baseInfo"];
  invoiceData?: Sections["invoice"];
  paymentData?: Sections["paywayandshipping"];
  remark?: Remark[];
  files?: OrderAttachment[];
}

export default class ConfirmOrderController extends Page {
  private readonly loaded = loadedRecord(this, { load: getNewOrder, onLoad: (loaded) => this.begin(loaded) });
  private readonly hints = new PromotionHints(this);
  private readonly additions: Additions = {
    sections: sectionsOf({}),
    message: "",
    papers: [],
    remarkList: [],
  };
  private readonly shipTo = loadedRecord(this, {
    load: getShipToAddresses,
    onLoad: ([first]) => {
      if (first) this.additions.sections.address = addressOf(first);
    },
  });
  /** A dealer's only contact replaces the order's. */
  private readonly contacts = loadedRecord(this, {
    load: getContacts,
    onLoad: ([only, ...others]) => {
      if (!only || others.length) return;
      const contact = { cReceiveContacter: only.cFullName, cReceiveContacterPhone: only.cMobile };
      Object.assign(this.additions.sections.baseInfo, contact);
    },
    onFailure: reportFailure,
  });
  private readonly caps = loadedRecord(this, {
    load: async () => {
      const order = this.loaded.value?.cloneOrder ?? {};
      const usable = await getUsableRebate(order);
      return usable && rebateCaps(usable, order.fMaxRebateRuleMoney);
    },
  });
  private opener?: string;
  private showsAllSections = true;
  private offersGifts = false;
  /** Choices whose recomputation failed. Their pages show them again, and a save or submit first repeats it. */
  private untaken?: Choice;
  private isChanged = false;
  private readonly placing = new Placing(this.page);

  override pageInit(): void {
    this.opener = this.page.fromPage?.name;
  }

  private begin({ order }: LoadedOrder): void {
    this.additions.sections = sectionsOf(order);
    this.offersGifts = canChooseGift(order);
    void this.contacts.load();
    if (!order.cReceiver) void this.shipTo.load();
    if (isOn(order.isCanUsedRebate) && !linesOf(order).some((line) => isMasked(line.fSalePrice)))
      void this.caps.load();
  }

  /* ---------- Other pages and their answers ---------- */

  private openSection(key: SectionKey, order: NewOrder): unknown {
    const { address, baseInfo, invoice, paywayandshipping } = this.additions.sections;
    if (key === "baseInfo") return this.take(pick("pages/orderBaseInfo", baseInfo));
    if (key === "invoice")
      return isOn(order.isEditInvoice)
        ? this.take(pick("pages/orderInvoice", invoice))
        : toast("企业端禁止修改发票", "error");
    if (key === "paywayandshipping") {
      const { AGENTMAINTAIN } = shop.FunctionOptions;
      const clientPaywayCode = order.oPayWayCode?.cCode;
      return this.take(pick("pages/orderPayment", { ...paywayandshipping, AGENTMAINTAIN, clientPaywayCode }));
    }
    if (this.shipTo.value?.length === 0 && !address.cReceiver)
      return this.take(pick("pages/addr-new", { newAddress: "true", backUrl: "pages/confirmOrder" }));
    return this.take(pick("pages/addrList", address));
  }

  private openRemarks(order: NewOrder): unknown {
    const { remarkList } = this.additions;
    return this.take(pick("pages/viewRemarks", { lines: linesOf(order), remarkList }));
  }

  private async chooseRebate(order: NewOrder): Promise<void> {
    if (!this.caps.value) return;
    const { fMaxRebateMoney, fMaxRebateRuleMoney, fPayMoney, iAgentId } = order;
    const answer = await pick("pages/rebate", {
      type: "select",
      ...this.caps.value,
      fMaxRebateMoney,
      fMaxRebateRuleMoney,
      fPayMoney,
      iAgentId,
      productids: linesOf(order).map((line) => line.iProductId),
      skuids: linesOf(order).map((line) => line.iSKUId),
      resultArray: this.untaken?.resultArray ?? this.additions.rebateAmount,
    });
    if (answer) this.choose({ resultArray: answer.rebateData.resultArray });
  }

  private async chooseGift(order: NewOrder): Promise<void> {
    const orderInfo = structuredClone(this.untaken?.order ?? order);
    const answer = await pick("pages/fareGift", { cOrderNo: order.cOrderNo, orderInfo });
    if (answer) this.choose({ order: answer.order });
  }

  /** Takes a page's answer. There is none if the user left it by back. */
  private async take(answer: Promise<Answers | undefined>): Promise<void> {
    const answers = await answer;
    if (!answers) return;
    this.isChanged = true;
    const { addressData, baseInfoData, invoiceData, paymentData, remark, files } = answers;
    const { sections } = this.additions;
    // `set` drops a reply that is still under way: it must not replace what the user has chosen.
    if (addressData) {
      sections.address = addressData;
      this.shipTo.set([]);
    }
    if (baseInfoData) {
      sections.baseInfo = { ...baseInfoData, isHideSendData: shop.FunctionOptions.SHOWHOPERERECEIVEDATE };
      this.contacts.set([]);
    }
    if (invoiceData) sections.invoice = invoiceData;
    if (paymentData) sections.paywayandshipping = paymentData;
    if (remark) this.additions.remarkList = rowsOf(remark);
    if (files) this.additions.papers = rowsOf(files);
    this.render();
  }

  /** Asks before leaving: what was typed or chosen for the order would be lost. */
  override backRule(): BackRule {
    return { ask: this.isChanged && !this.placing.outcome };
  }

  /** Shows the success screen again, which a page opened by a push message has closed. */
  override afterFromPageBack(): void {
    this.placing.outcome?.();
  }

  /** Recomputes the order with the choice. It is a write, so no submit can overtake it. */
  private choose(choice: Choice): void {
    this.untaken = { ...this.untaken, ...choice };
    this.isChanged = true;
    void this.write(() => this.recompute());
  }

  /** A rebate or gift choice counts only with the recomputed order. */
  private async recompute(): Promise<void> {
    const loaded = this.loaded.value;
    if (!loaded || !this.untaken) return;
    const { order = loaded.cloneOrder, resultArray = this.additions.rebateAmount } = this.untaken;
    Object.assign(loaded, await computePromotion({ ...order, oRebates: resultArray ?? order.oRebates }));
    this.additions.rebateAmount = resultArray;
    this.untaken = undefined;
    this.render();
  }

  private async upload(): Promise<void> {
    const file = await chooseFile();
    if (!file) return;
    await this.write(async () => {
      const paper = await uploadPaper("mf/uploadAttachments", file);
      if (!paper) return;
      this.additions.papers = [...this.additions.papers, paper];
      this.isChanged = true;
      void toast("上传成功", "success");
    });
  }

  /* ---------- Saving and submitting ---------- */

  private async place(action: Action, loaded: LoadedOrder): Promise<void> {
    await this.recompute();
    const complete = () => createParamsforSubmit(loaded.cloneOrder, this.additions);
    await this.placing.place(action, loaded, complete, this.opener);
  }

  /* ---------- The view ---------- */

  view(): TemplateResult {
    const loaded = this.loaded.value;
    const total = loaded && totalsOf(loaded.order, this.additions.rebateAmount ?? []);
    return html`
      ${navbar({ title: "确认订单" })}
      ${content(
        this.loaded.view(({ order, cloneOrder }) => [
          this.sections(order),
          productList(order, this.hints, {
            remarkList: this.additions.remarkList,
            below: rows(listRow({ title: "商品备注", onClick: () => this.openRemarks(order) })),
          }),
          this.choices(cloneOrder, total?.totalRebate),
          total && statistics(total),
          this.notes(),
        ]),
      )}
      ${loaded && !this.placing.outcome ? this.bar(loaded, total?.payMoney) : nothing}`;
  }

  private sections(order: NewOrder): Part {
    const keys = Object.keys(SECTION_ROWS) as SectionKey[];
    const row = (key: SectionKey) =>
      listRow({
        ...SECTION_ROWS[key](this.additions.sections[key]),
        onClick: () => this.openSection(key, order),
      });
    const toggle = () => {
      this.showsAllSections = !this.showsAllSections;
      this.render();
    };
    return section("", [
      this.shipTo.failureLine(),
      rows((this.showsAllSections ? keys : keys.slice(0, 1)).map(row)),
      html`<button type="button" class="shop-more" @click=${toggle}>${this.showsAllSections ? "收起更多" : "展开更多"}</button>`,
    ]);
  }

  private choices(order: NewOrder, totalRebate = ""): Part {
    const rebate = mayUseRebate() ? this.rebateRow(order, totalRebate) : undefined;
    if (!rebate && !this.offersGifts) return nothing;
    return section("", [
      rows([
        this.offersGifts
          ? listRow({
              title: "选择赠品",
              after: this.untaken?.order && "未生效",
              onClick: () => this.chooseGift(order),
            })
          : nothing,
        rebate && listRow(rebate),
      ]),
      rebate && this.caps.failureLine(),
    ]);
  }

  /** None for an order that doesn't say whether it may use a rebate. */
  private rebateRow(order: NewOrder, totalRebate: string): RowOptions | undefined {
    const { isCanUsedRebate, fMiniRebateRuleMoney: minimum } = order;
    // A chosen rebate must be removable even if the recomputed order may not use one any more.
    if (isOn(isCanUsedRebate) || this.additions.rebateAmount?.length)
      return {
        title: "使用返利",
        after: this.untaken?.resultArray ? "未生效" : shopYuan(totalRebate),
        lines: [this.caps.value && rebateTip(this.caps.value)],
        onClick: () => this.chooseRebate(order),
      };
    if (!isOff(isCanUsedRebate)) return undefined;
    const reason = isMissing(minimum) ? "本订单" : `订单金额未达到${minimum}元，`;
    return { title: "返利", lines: [`${reason}不可使用返利`] };
  }

  private notes(): Part {
    const { message, papers } = this.additions;
    const type = ({ target }: Event) => {
      this.additions.message = (target as HTMLTextAreaElement).value.slice(0, LONGEST_MESSAGE);
      this.isChanged = true;
      this.render();
    };
    const attachments = listRow({
      title: `附件(${papers.length})${papers.length ? "/修改" : ""}`,
      lines: papers.map((paper) => paper.cOriginalName),
      onClick: () =>
        papers.length ? this.take(pick("pages/enclosureListModify", { papers })) : this.upload(),
      button: { text: "上传", onClick: () => this.upload() },
    });
    return section(
      "",
      [
        formRow({
          label: "留言",
          wide: true,
          field: html`<textarea rows="2" placeholder="给企业留言" .value=${live(message)} @input=${type}></textarea>`,
          hint: `还可输入 ${LONGEST_MESSAGE - message.length} 字`,
        }),
        rows(attachments),
      ],
      undefined,
      "order-message",
    );
  }

  private bar(loaded: LoadedOrder, payMoney = ""): Part {
    const place = (action: Action) => () => this.write(() => this.place(action, loaded));
    return bottomBar(
      [
        { text: "保存", kind: "plain", hidden: !maySave(), onClick: place("SAVE") },
        { text: "提交订单", hidden: !maySubmit(), onClick: place("SUBMIT") },
      ],
      html`<p class="shop-total num"><small>应付金额</small><b class="shop-price">${shopYuan(payMoney)}</b></p>`,
      "shop-bar",
    );
  }
}
