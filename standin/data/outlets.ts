/** The points of sale around the town. */

import { canalTypes, terminalGrades, terminalTypes } from "#standin/data/channels";
import { customers, isDealer, otherCustomers } from "#standin/data/customers";
import { goodsCategories } from "#standin/data/goods";
import { pickerOptions } from "#standin/data/options";
import { marketAreas, persons } from "#standin/data/organization";
import { attachGroups, filesOf } from "#standin/data/outletPapers";
import { Chance, dateTime, dayMs } from "#standin/data/random";
import { place } from "#standin/data/town";
import { HOSTILE_NAMES, personName, shopName } from "#standin/data/words";
import { hostile } from "#standin/demo";
import { pictureUrl } from "#standin/pictures";
import type { Row } from "#standin/query";

/** What the signs of each terminal type read. */
const SIGNS: Record<string, string[]> = {
  名烟名酒店: ["烟酒店", "名烟名酒"],
  便利店: ["便利店"],
  批发部: ["副食批发部"],
  酒店: ["大酒店"],
  中餐馆: ["家常菜馆"],
  火锅烧烤: ["火锅城", "烧烤"],
  小吃快餐: ["把子肉"],
  大卖场: ["生活广场", "购物中心"],
  连锁超市: ["连锁超市"],
  社区超市: ["超市"],
  酒吧: ["酒吧", "音乐餐吧"],
  KTV: ["KTV"],
  团购联盟商: ["集团有限公司工会", "商会", "企业服务中心"],
};

const chains = pickerOptions.filter(({ list }) => list === "chain");

/** The outlets that these customers supply, numbered from `first`. */
function outletsOf(firms: typeof customers, count: number, first: number) {
  const chance = new Chance(first - 9801);
  /** A separate generator, so that the other seed values don't shift. */
  const more = new Chance(first - 9800);
  const dealers = firms.filter(isDealer);
  return Array.from({ length: count }, (_, index) => {
    const canal = canalTypes[chance.happens(45) ? 0 : chance.whole(1, canalTypes.length - 1)]!;
    const type = chance.pick(terminalTypes.filter(({ canalTypeId }) => canalTypeId === canal.id));
    const grade = chance.pick(terminalGrades.filter(({ canalTypeId }) => canalTypeId === canal.id));
    const dealer = chance.pick(dealers);
    const { market, fields } = place(chance);
    const { organizationId } = dealer;
    const area = marketAreas.find(
      (one) => one.organizationId === organizationId && one.code.endsWith(market),
    )!;
    const salesperson = persons.find(({ id }) => id === dealer.ownerId)!;
    const category = chance.pick(goodsCategories);
    const others = dealers.filter((one) => one.organizationId === organizationId && one !== dealer);
    const suppliers = [dealer, ...(others.length && more.happens(35) ? [more.pick(others)] : [])];
    const id = `outlet${first + index}`;
    const name =
      hostile(HOSTILE_NAMES[first + index - 10011], undefined) ??
      shopName(chance, SIGNS[type.name]!, fields.detailAddr);
    const isEnable = index % 25 === 24 ? 2 : 1;
    const chain = canal.name === "商超" ? chains[index % chains.length] : undefined;
    return {
      id,
      code: `ZD${first + index}`,
      name,
      ...fields,
      address: fields.detailAddr,
      canalTypeId: canal.id,
      canalTypeName: canal.name,
      seniorTerminalTypeId: type.id,
      seniorTerminalTypeName: type.name,
      secondaryTerminalTypeId: null,
      terminalGradeId: grade.id,
      terminalGradeName: grade.name,
      cityMarketId: area.id,
      cityMarketName: area.name,
      parentId: chain?.id ?? null,
      parentCode: chain?.code ?? null,
      parentName: chain?.name ?? null,
      contictsPerson: personName(chance),
      contictsPhone: chance.phone(),
      businessName: name,
      socioCreditCode: `92370102MA${chance.whole(10000000, 99999999)}`,
      remark: "",
      headPhoto: chance.happens(70) ? pictureUrl(index, name.replace(/（.*|\P{L}/gu, "")) : null,
      organizationId,
      personId: salesperson.id,
      personName: salesperson.name,
      isEnable,
      state: 0,
      baseId: `base${id}`,
      lastVisitTime: chance.happens(85) ? dateTime(dayMs(-chance.whole(1, 45), chance.whole(8, 18))) : null,
      terminalBases: [
        {
          id: `base${id}`,
          organizationId,
          isEnable,
          state: 0,
          seniorTerminalTypeId: type.id,
          terminalGradeId: grade.id,
        },
      ],
      terminalSuppliers: suppliers.map((supplier, place) => ({
        id: `supplier${id}${place || ""}`,
        customerId: supplier.id,
        customerCode: supplier.code,
        customerName: supplier.name,
        seniorCustomerId: null,
        productCategoryId: category.id,
        productCategoryName: category.name,
        organizationId,
        personId: salesperson.id,
        personName: salesperson.name,
      })),
      terminalMarkets: [
        {
          id: `market${id}`,
          cityMarketId: area.id,
          cityMarketCode: area.code,
          cityMarketName: area.name,
          organizationId,
          terminalStoreId: id,
        },
      ],
      terminalPersons: [
        {
          id: `principal${id}`,
          personId: salesperson.id,
          personCode: salesperson.code,
          personName: salesperson.name,
        },
      ],
      terminalScaleApplys: [] as Row[],
      terminalAttachGroupDtos: attachGroups.map((group) => ({ ...group, ...filesOf(more, group, id) })),
      creationTime: dayMs(-500 + index, 10),
      ts: dayMs(-index / 4, 9),
    };
  });
}

export const outlets = outletsOf(customers, 200, 10001);

/** Those of the units in which no salesperson has a demo account. */
export const otherOutlets = ["org0215", "org0216"].flatMap((unit, index) =>
  outletsOf(
    otherCustomers.filter(({ organizationId }) => organizationId === unit),
    160 - 30 * index,
    11001 + 1000 * index,
  ),
);

/** An application to disable the outlet has got so far. */
export function settleDisabling(outlet: Row, state: number): void {
  const isPassed = state === 2;
  for (const one of [outlet, ...outlet["terminalBases"]]) {
    one.state = state;
    if (isPassed) one.isEnable = 2;
  }
}
