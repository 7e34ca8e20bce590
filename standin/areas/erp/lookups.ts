/** What the forms and the inquiries look up: grades, quotas, price lists, stock. */
import { entriesOf, KINDS } from "#standin/areas/erp/flow";
import { erpMethod, erpPage, erpReply, isAmong } from "#standin/areas/erp/gateway";
import { goodsOf } from "#standin/areas/erp/records";
import { type Call, type Row, service, type Tables } from "#standin/engine";
import { provide } from "#standin/provide";
import { totalOf } from "#standin/totals";

export const POLICIES = "64733332-e293-47da-8cb0-d83d313c56c2";
export const optionsOf = ({ pickerOptions }: Tables, name: string): Row[] =>
  pickerOptions.filter(({ list }) => list === name);

/** A steady figure below `limit` for a code. */
const figure = (code: string, limit: number): number => (Number(code.replace(/\D/g, "")) * 7919) % limit;

export const referencePrice = (code: string): number => (50 + figure(code, 800)) / 10;
export const available = (code: string): number => 200 + figure(code, 3000);
export const priceRange = ({ price }: Row): number => Math.round(price / 2) / 10;

const passedOf = (tables: Tables, type: keyof typeof KINDS): Row[] =>
  entriesOf(tables, type)
    .map(({ bill }) => bill)
    .filter(({ fstatusflag }) => fstatusflag === KINDS[type].passed);

/** Dear spirits prescribe their price policy. */
function priceList(data: Row, { tables }: Call): Row[] {
  const { price, code } = goodsOf(tables, data["pk_material"]);
  const [policy] = price > 1000 ? optionsOf(tables, POLICIES) : [];
  const prescribed = { pricepolicy_name: policy?.["name"], vbdef9: policy?.["ext01"] };
  return price ? [{ pk_tariffdef: `tariff${code}`, nbaseprice: price, ...prescribed }] : [];
}

function stockOf(goods: Row, unit: Row): Row {
  const all = available(goods["code"]);
  const stores = { 济南中心仓: all, 淄博分仓: figure(goods["code"], 400), 一车间在产品库: 96 };
  const datas = Object.entries(stores).map(([stordoc_name, nonhandnum]) => ({
    stordoc_name,
    nonhandnum,
    orgname: unit["name"],
  }));
  return {
    ...{ pk_material: goods["id"], material_code: goods["code"], material_name: goods["name"] },
    ...{
      material_spec: goods["specification"],
      material_type: goods["model"],
      material_unit: goods["basicUnitName"],
    },
    items: {
      onhands: [{ datas }],
      atps: [{ natpnum: all, orgid: unit["id"], orgcode: unit["code"], orgname: unit["name"] }],
    },
  };
}

function stock({ body: { data }, tables }: Call) {
  const unit = tables.organizations.find(({ code }) => code === data.orgid) ?? {};
  const goods = tables.goods.filter(({ code }) => isAmong(code, data.pk_materials));
  return erpReply({ results: erpPage(goods, data, 0).map((one) => stockOf(one, unit)) });
}

function zonePrices(data: Row, { tables }: Call) {
  const chosen = (list: string, id: unknown) => optionsOf(tables, list).find((one) => isAmong(one["id"], id));
  const area = tables.marketAreas.find(({ erp_code }) =>
    isAmong(erp_code, data["office_code"] || data["area_code"]),
  );
  const goods = tables.goods.filter(({ code, price }) => price && isAmong(code, data["pk_materials"]));
  const results = erpPage(goods, data, 0).map(({ code, name, specification, price }) => ({
    ...{ id: code, material_name: name, material_spec: specification, price, area_name: area?.["name"] },
    customer_name: tables.customers.find((one) => one["code"] === data["customer_code"])?.["name"],
    transport_name: chosen("transportMode", data["pk_transporttype"])?.["name"],
    address_name: chosen("deliveryPlace", data["cdevaddrid"])?.["name"],
    pricepolicy_name: chosen(POLICIES, data["cpricepolicyid"])?.["name"],
  }));
  return { results };
}

provide({
  services: [
    erpMethod("creditlevelquery", ({ ccustid }, { tables }) => {
      const { id, name } = optionsOf(tables, "creditGrade")[figure(ccustid, 5)]!;
      return { climitlevel: id, climitlevelName: name };
    }),
    erpMethod("nolmnyqry", ({ ccustomerid, climittypeid }, { tables }) => {
      const granted = passedOf(tables, "4320")
        .filter((bill) => bill["cust_code"] === ccustomerid && bill["climittypeid"] === climittypeid)
        .flatMap(({ items }) => items);
      return [{ norglimitmny: figure(ccustomerid, 20) * 10_000 + totalOf(granted, "currentapply") }];
    }),
    erpMethod("differquery", ({ pk_material }, { tables }) => [
      { differPrice: priceRange(goodsOf(tables, pk_material)) },
    ]),
    erpMethod("tariffquery", priceList),
    erpMethod("usenumquery", ({ pk_materials }) => [{ natpnum: available(pk_materials[0]) }]),
    erpMethod("refpricequery", ({ pk_material }) => [{ refprice: referencePrice(pk_material) }]),
    erpMethod("nyearpricequery", (_, { tables, user }) => {
      const own = passedOf(tables, "4642").filter(({ usercode }) => usercode === user["person"].code);
      return [{ nyearprice: totalOf(own, "ntotalorigmny") }];
    }),
    erpMethod("pricequery", zonePrices),
    service("POST reze-cooperation-trade/trade/avashows/disHints", stock),
  ],
});
