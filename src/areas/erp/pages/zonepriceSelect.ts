/** Puts together what zone prices are asked for. Without a chosen market area, all the user's areas count. */
import { html } from "lit-html";
import type { ZonePriceQuery } from "#areas/erp/inquiries/zonePrice";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { marketAreas } from "#core/user";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

type Option = "customers" | "transport_modes" | "address" | "cust_doc_defs";
type Criterion = Option | "market_areas" | "goods";
/** Each criterion as it is sent, with the chosen record's id and name. */
type Choices = Partial<Record<Criterion | `${Criterion}_${"id" | "name"}`, string>>;

export default class ZonepriceSelectController extends Page<{ from?: string }> {
  private readonly form = new PickerForm<Choices>(this, {
    sections: (row, choices) => {
      const option = (type: Option, label: string, sent: "id" | "code" = "id") =>
        row.picker(type, label, {
          name: `${type}_name`,
          pick: () =>
            pick("corpPages/newAgentGoodOptions", {
              type,
              selectValue: choices[`${type}_id`],
              mulit: false,
              goods_categorys: "",
            }),
          value: (answer) => answer[sent],
          onPick: ({ id }) => {
            choices[`${type}_id`] = id;
          },
        });
      return [
        [
          row.picker("market_areas", "市场区域", {
            name: "market_areas_name",
            placeholder: "我的全部区域",
            pick: pickArea,
            value: ({ kqcode }) => kqcode,
          }),
          row.picker("goods", "商品", { name: "goods_name", pick: pickGoods }),
          option("customers", "客户", "code"),
          option("transport_modes", "运输方式"),
          option("address", "发货地点"),
          option("cust_doc_defs", "价格政策"),
        ],
      ];
    },
  });

  private reset(): void {
    this.form.assign(Object.fromEntries(Object.keys(this.form.record).map((key) => [key, undefined])));
  }

  private submit(): void {
    const {
      market_areas,
      goods = "",
      customers = "",
      transport_modes = "",
      address = "",
      cust_doc_defs = "",
    } = this.form.record;
    const criteria: ZonePriceQuery = {
      market_areas:
        market_areas ||
        marketAreas()
          .map(({ erp_code }) => erp_code)
          .join(),
      pk_materials: goods,
      customers,
      transport_modes,
      address,
      cust_doc_defs,
    };
    const fixed = { pk_marbascls: "", material_spec: "", areaSelectedFlag: String(!market_areas) };
    if (Object.values(criteria).some(Boolean)) void openPage("pages/zoneprice", { ...criteria, ...fixed });
    else void toast("请至少填写一项进行查询", "error");
  }

  override backRule(): BackRule {
    const url = this.query.from === "home" ? "pages/home" : "pages/moreWorkModule";
    return { ask: false, action: () => goBack({ url, force: true }) };
  }

  view() {
    return html`
      ${navbar({ title: "区域价格查询" })}
      ${content(this.form.view())}
      ${bottomBar([
        { text: "重置", kind: "plain", onClick: () => this.reset() },
        { text: "查询", onClick: () => this.submit() },
      ])}`;
  }
}

async function pickArea() {
  const area = (await pick("pages/regionalmarket", { isMultiple: true }))?.params;
  if (!area?.name) return undefined;
  if (area.kqcode) return area;
  void toast("该市场区域没有ERP编码，无法查询价格", "tips");
  return undefined;
}

async function pickGoods() {
  const chosen = (await pick("pages/goodsListquery", { type: "zonepriceSelect" }))?.chosen;
  return (
    chosen && { id: chosen.map(({ id }) => id).join(), name: chosen.map(({ fullname }) => fullname).join() }
  );
}
