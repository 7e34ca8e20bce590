/** The applications that the demo accounts start with, in every status, and their tiles. */
import { addBill } from "#standin/areas/erp/bills";
import { advance, type BillType, decide, KINDS } from "#standin/areas/erp/flow";
import { available, optionsOf, POLICIES, priceRange, referencePrice } from "#standin/areas/erp/lookups";
import { isDealer } from "#standin/data/customers";
import { Chance, dateTime, dayMs } from "#standin/data/random";
import type { Row, Tables } from "#standin/engine";
import { provide } from "#standin/provide";

const chance = new Chance(4320);
const BUDGETS = "64755532-e293-47da-8cb0-d83d313c56c2";

function headOf(type: BillType, tables: Tables, days: number): Row {
  const unit = tables.organizations[0]!;
  const any = (list: string) => chance.pick(optionsOf(tables, list).slice(0, 3));
  const dealers = tables.customers.filter(isDealer);
  const customer = chance.pick(dealers)["code"];
  const goods = () =>
    chance.pick(tables.goods.filter(({ ispromotion }) => ispromotion === Number(type === "4642")));

  if (type === "4320") {
    const grade = any("creditGrade");
    const period = { dfromdate: dateTime(dayMs(days, 9)), dtodate: dateTime(dayMs(days + 91) - 1000) };
    const amounts = { norglimitmny: chance.whole(0, 20) * 10_000, currentapply: chance.whole(2, 30) * 5000 };
    return {
      ...{ pk_org: unit["creditcontrolext01"], ccustid: customer, ctrantypeid: "creditType01" },
      ...{ climitlevel: grade["id"], climitlevelName: grade["name"] },
      vnote: chance.pick(["旺季备货，申请临时提额", "新开两家分销网点", "回款良好，建议提高额度"]),
      vdef11: `/standin/picture/${chance.whole(0, 30)}/${encodeURIComponent("营业执照")}.svg`,
      items: [{ climittypeid: any("quotaType")["id"], ...amounts, ...period }],
    };
  }
  if (type === "4313") {
    const one = goods();
    const terms = { pk_sendtype: any("transportMode")["ext01"], pricepolicy: any(POLICIES)["ext01"] };
    const prices = {
      nbaseprice: one["price"],
      differprice: priceRange(one),
      npriceadd: -Math.ceil(one["price"] / 20),
    };
    const item = {
      pk_material: one["code"],
      sendplace: any("deliveryPlace")["pk_defdoc"],
      ...terms,
      ...prices,
    };
    return {
      ...{ pk_customer: customer, pk_tariffdef: `tariff${one["code"]}` },
      ...{ trantypeid: "0001AK10000000004H93", vtrantypecode: "4313-01" },
      vnote: chance.pick(["婚宴团购，一次性提货", "应对竞品促销", "单位福利采购"]),
      items: [{ ...item, nsinglelimitnum: chance.whole(5, 60) * 12 }],
    };
  }
  const row = ({ code }: Row) => {
    const [nnum, norigprice] = [chance.whole(1, 10) * 10, referencePrice(code)];
    return {
      ...{ ccostsubjid: any("incomeExpense")["code"], csendstockorgid: unit["code"], cmaterialid: code },
      ...{
        natpnum: available(code),
        nnum,
        norigprice,
        nmaterialorigmny: Math.round(nnum * norigprice),
        vdef2: 12_600,
      },
    };
  };
  return {
    ...{ cfeecustomerid: customer, vdef4: any(BUDGETS)["ext01"], vdef3: "Y" },
    vnote: chance.pick(["品鉴会用品", "新店开业陈列", "宴席活动赠品"]),
    bvos: [row(goods()), row(goods())],
  };
}

/** Owner, days ago, and the decisions so far; a free bill has none. The oldest first. */
const HISTORY: [login: string, days: number, decisions?: string][] = [
  ["branch", 30, "Y"],
  ["sales", 26, "YY"],
  ["sales", 19, "YY"],
  ["sales", 12, "R"],
  ["sales", 6, "Y"],
  ["branch", 3, ""],
  ["sales", 2, ""],
  ["sales", 0],
];

function seed(tables: Tables): void {
  for (const [login, daysAgo, decisions] of HISTORY)
    for (const type of Object.keys(KINDS) as BillType[]) {
      const usercode = tables.accounts.find((account) => account["login"] === login)?.["person"].code;
      const entry = addBill(
        tables,
        type,
        { ...headOf(type, tables, -daysAgo), usercode },
        dayMs(-daysAgo, 8),
      );
      if (decisions !== undefined) advance(entry, tables, dayMs(-daysAgo, 9));
      for (const [step, result] of [...(decisions ?? "")].entries())
        decide(
          entry,
          tables,
          result,
          result === "Y" ? "同意" : "理由不充分，请补充说明",
          dayMs(step - daysAgo, 15),
        );
    }
}

const tile = (id: string, name: string, icon: string, url: string, salesman: string, manager?: string) => ({
  ...{ id, name, icon: `icon-workbench_${icon}`, url },
  sections: { salesman, manager },
});
const [BILLS, QUERIES] = ["申请与查询", "其他"];

provide({
  afterLoad: seed,
  tiles: [
    tile("413", "信用申请", "credit", "pages/indentCredit", BILLS),
    tile("412", "价格申请", "price", "pages/indentPrice", BILLS),
    tile("414", "助促销品申请", "promotion", "pages/indentPromotionApply", BILLS, "申请单据"),
    tile("310", "商品库存", "stock", "pages/goodsListquery?type=goods", BILLS),
    tile("311", "助促销品库存", "goods", "pages/goodsListquery?type=promotion", BILLS, QUERIES),
    tile("313", "商品分类", "module", "pages/goodsinquiry?type=goods", BILLS),
    tile("314", "助促销品分类", "promotion", "pages/promotioninquiry", BILLS),
    tile("315", "商品筛选", "inspect", "pages/selectGoodsInSinglePage?type=goods&from=list", BILLS),
    tile("312", "区域价格", "zoneprice", "pages/zonepriceSelect?from=home", BILLS, QUERIES),
  ],
});
