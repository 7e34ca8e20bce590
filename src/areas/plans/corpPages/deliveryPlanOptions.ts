/** Chooses production bases. The kind only gives the title, except that the customer kind goes on with customers. */

import { html, type TemplateResult } from "lit-html";
import { ProductionBaseList } from "#areas/plans/level";
import { pagedList } from "#blocks/list/pagedList";
import { continuedBy, listService, unpaged } from "#blocks/list/source";
import { type ReferPickerResult, several, texts } from "#blocks/optionPicker/answer";
import type { OptionQuery } from "#blocks/optionPicker/kind";
import { PickerPage } from "#blocks/optionPicker/pick";
import type { Nullable } from "#core/nullable";
import { dotted } from "#core/texts";
import { content, navbar } from "#screen/views";

type Option = Nullable<{ id: string; code: string; name: string; channelTypeName: string; cityName: string }>;

/** They all have the id 1, so only their codes tell them apart. */
const BASES: Option[] = [{ id: "0", name: "委外" }, ...ProductionBaseList].map(({ id, name }) => ({
  id: "1",
  code: id,
  name,
}));

const FIXED_TITLES: Partial<Record<string, string>> = {
  goods: "商品",
  goods_categorys: "商品分类",
  market_areas: "营销区域",
  customers: "客户",
  transport_modes: "运输方式",
  address: "发货地点",
  cust_doc_defs: "价格政策",
  getCustomersList: "客户",
  chargeMarketQuery: "空白市场",
  producebaseName: "生产基地",
};

/** The opener's `mtitle` goes before these. */
const USUAL_TITLES: Partial<Record<string, string>> = {
  custdoc: "自定义档案",
  parentCustomerId: "上级总经销",
  custBasetype: "客户基本分类",
  infoauth: "客户信息认证",
  parentCustomerName: "上级客户",
  staffUserId: "业务员",
  taxtype: "客户税类",
  knowstore: "知识库",
  cfeecustomerid: "费用归集客户",
  vdef4: "预算属性",
  ccostsubjid: "收支项目",
  pk_org: "发货库存组织",
  cmaterialid: "物料",
  getSubject: "拜访主题",
  getNearcust: "客户",
  customerWithContactAndArea: "客户",
  personWithTelAndOrg: "人员",
};

const listCustomers = listService<Option>("HTTP_CUSTOMERS_NOAPPLYLIST", { size: 25 });
const entryOf = ({ id, code, name }: Option) => ({ id, code, text: name });

export default class DeliveryPlanOptionsPage extends PickerPage<
  OptionQuery & { mtitle?: string },
  ReferPickerResult
> {
  private readonly type = this.query.type ?? "";

  private readonly list = pagedList<Option>(this, {
    load: () => {
      const bases = unpaged(async () => BASES);
      return this.type === "getCustomersList" ? continuedBy(bases, listCustomers()) : bases;
    },
    end: "empty",
    endToast: "",
    key: ({ id, code }) => `${id},${code}`,
    row: (option) => ({
      title: option.name,
      lines: [dotted(option.channelTypeName, option.cityName)],
      arrow: false,
      onClick: () => this.answer({ ...texts(entryOf(option)), ext: "" }),
    }),
    pull: false,
    selecting: Boolean(this.query.mulit),
    keepsSelection: true,
  });

  override pageInit(): void {
    const chosen = BASES.filter(({ code }) => code === String(this.query.selectValue));
    this.list.selection.set(chosen, true);
  }

  view(): TemplateResult {
    const title = FIXED_TITLES[this.type] ?? (this.query.mtitle || USUAL_TITLES[this.type] || "请选择");
    const fields = ["id", "code", "text"];
    const confirm = () =>
      this.answer(several(this.list.chosen.map(entryOf), { each: fields, joined: fields }));
    return html`${navbar({ title })}${content(this.list.view())}${this.list.selectionBar({ text: "确定", onClick: confirm })}`;
  }

  private answer(chosen: Partial<ReferPickerResult>): void {
    this.handBack({ ...chosen, type: this.type, selectedTag: this.query.selectedTag });
  }
}
