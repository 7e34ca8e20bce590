/** Raises or edits a price-adjustment application for one customer and one article, and submits it. */
import { billSaver } from "#areas/erp/actions";
import {
  type BillFormQuery,
  backToList,
  editedBill,
  formView,
  pickGoods,
  pickOption,
  returnAfter,
  saveWithSeenPrices,
} from "#areas/erp/form";
import { priceDraft, priceHead, priceListRequest, priceSubject } from "#areas/erp/price/draft";
import {
  getDifferPrice,
  getPriceForm,
  type PriceBill,
  type PriceList,
  priceKind,
} from "#areas/erp/price/price";
import { dayOf, erpTime, sumOf, textOf } from "#areas/erp/values";
import { PickerForm, type Row, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { reportFailure, ServiceError } from "#core/service";
import { choiceText, orNone } from "#core/texts";
import { salesOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { yuan } from "#screen/helpers/amounts";
import { type BackRule, Page } from "#screen/page";

const NO_PRICE_LIST = "价目表不存在!";
/** The places on offer are those of the customer and the transport. */
const PLACE: (keyof PriceBill)[] = ["sendplace", "sendplace_name"];

export default class indentPriceAdded extends Page<BillFormQuery> {
  private readonly isNew = this.query.isNew === "true";
  private readonly edited = editedBill(priceKind, this.isNew, this.query);
  private readonly submit = billSaver(priceKind, this.edited);
  /** The date of the bill and of its prices. */
  private readonly startTime = erpTime();

  private readonly form: PickerForm<PriceBill> = new PickerForm<PriceBill>(this, {
    record: priceDraft(this.edited),
    sections: (row, draft) => [
      this.headRows(row),
      { title: "商品", rows: [...this.goodsRows(row, draft), ...this.deliveryRows(row, draft)] },
      { title: "价格", rows: priceRows(row, draft) },
      [row.textarea("vnote", "备注")],
    ],
    checks: (draft, rows) => [
      !draft.customer_code && draft.customer_name && "当前选择客户KQ中不存在!",
      rows("customer_code"),
      !textOf(draft.pk_tariffdef) && NO_PRICE_LIST,
    ],
  });

  private headRows(row: Rows<PriceBill>): Row[] {
    return [
      row.picker("trantypeid", "单据类型", {
        name: "trantype_name",
        pick: () => pickOption("trantypeid"),
        onPick: ({ code }) => this.form.assign({ ctrantypecode: code }),
      }),
      row.picker("customer_code", "客户", {
        required: true,
        clears: PLACE,
        name: "customer_name",
        pick: () => pickOption("pk_customer"),
        onPick: () => this.lookUpPrices(),
      }),
      row.readOnly("单据日期", dayOf(this.startTime)),
    ];
  }

  private goodsRows(row: Rows<PriceBill>, draft: PriceBill): Section["rows"] {
    const hasGoods = Boolean(draft.material_code);
    return [
      row.picker("material_code", "商品名称", {
        required: true,
        text: choiceText(draft.material_code, draft.material_name),
        pick: () => pickGoods("indentPriceAdded"),
        onPick: (goods) => {
          draft.material_name = goods.fullname;
          draft.material_spec = goods.specification;
          draft.material_type = goods.model;
          draft.material_unit = goods.basicUnitName;
          this.lookUpPrices();
        },
      }),
      hasGoods && row.readOnly("商品编码", draft.material_code),
      hasGoods && row.readOnly("规格", orNone(draft.material_spec)),
      hasGoods && row.readOnly("型号", orNone(draft.material_type)),
      hasGoods && row.readOnly("主单位", orNone(draft.material_unit)),
    ];
  }

  private deliveryRows(row: Rows<PriceBill>, draft: PriceBill): Row[] {
    const priced = { required: true, onPick: () => this.renderTruePrice() };
    const erpId = (answer: Record<string, unknown>) => answer["extOne"];
    const organizationCode = salesOrganization().code;
    const placeOf = {
      organizationCode,
      custCode: textOf(draft.customer_code),
      pk_transporttype: textOf(draft.pk_sendtype),
    };
    return [
      row.picker("pk_sendtype", "运输方式", {
        ...priced,
        name: "sendtype_name",
        clears: PLACE,
        pick: () => pickOption("pk_sendtype", { extOne: draft.pk_sendtype }),
        value: erpId,
      }),
      row.picker("sendplace", "发货地点", {
        ...priced,
        name: "sendplace_name",
        blocked: (!draft.customer_code && "客户不能为空！") || (!draft.pk_sendtype && "运输方式不能为空！"),
        pick: () => pickOption("sendplace", { id: draft.sendplace }, placeOf),
      }),
      row.picker("pricepolicy", "价格政策", {
        ...priced,
        name: "pricepolicy_name",
        pick: () => pickOption("pricepolicy", { extOne: draft.pricepolicy }),
        value: erpId,
      }),
    ];
  }

  private lookUpPrices(): void {
    this.renderDifferPrice();
    this.renderTruePrice();
  }

  private renderDifferPrice(): void {
    const request = priceSubject(this.form.record);
    const load = async () => request && { differprice: await getDifferPrice(request) };
    this.form.optionalLookup(["differprice"], load, reportFailure);
  }

  private renderTruePrice(): void {
    const request = priceListRequest(this.form.record, this.startTime);
    let list: PriceList | undefined;
    const load = async () => {
      list = request && (await getPriceForm(request));
      return list;
    };
    const onFilled = () => {
      if (!request) return;
      if (!list) void toast(NO_PRICE_LIST, "tips");
      else if (textOf(list.vbdef9) && textOf(list.pricepolicy_name))
        this.form.assign({ pricepolicy: list.vbdef9, pricepolicy_name: list.pricepolicy_name });
    };
    this.form.lookup(["pk_tariffdef", "nbaseprice"], load, onFilled, tellPriceListFailure);
  }

  private onSave(): Promise<void> {
    return saveWithSeenPrices(
      this.form,
      ({ pricepolicy, nbaseprice }) => [pricepolicy, nbaseprice],
      (draft) => returnAfter(this.submit(priceHead(draft, this.startTime)), priceKind),
    );
  }

  override backRule(): BackRule {
    return { action: () => backToList(priceKind) };
  }

  view() {
    const { isNew, edited } = this;
    const form = isNew || edited ? this.form : undefined;
    return formView({ name: priceKind.name, isNew, form, save: () => this.onSave() });
  }
}

function priceRows(
  row: Rows<PriceBill>,
  { nbaseprice, npriceadd, nsinglelimitnum, differprice }: PriceBill,
): Row[] {
  return [
    row.readOnly("基准价", yuan(nbaseprice)),
    row.number("npriceadd", "调价幅度", {
      hasMinus: true,
      required: true,
      placeholder: "降价请输入负数",
    }),
    row.readOnly("新价格", yuan(sumOf(nbaseprice, npriceadd))),
    row.number("nsinglelimitnum", "申请数量", {
      required: true,
      error: textOf(nsinglelimitnum).includes("-") && "申请数量不能为负数!",
    }),
    row.readOnly("差价范围", yuan(differprice)),
  ];
}

function tellPriceListFailure(failure: unknown): void {
  if (failure instanceof ServiceError && failure.text) void toast(`${failure.text}价目表`, "tips");
  else reportFailure(failure, "价目表:");
}
