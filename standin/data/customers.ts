/** Dealers, retailers and a customer or two of every other channel. */
import { channelTypes } from "#standin/data/channels";
import { brands, productLines } from "#standin/data/goods";
import { marketAreas, organizations, persons } from "#standin/data/organization";
import { Chance, dayMs } from "#standin/data/random";
import { degrees, place, TOWN_CENTRE } from "#standin/data/town";
import { HOSTILE_NAMES, personName, shopName } from "#standin/data/words";
import { hostile } from "#standin/demo";

const DEALER_KINDS = ["酒业有限公司", "商贸有限公司", "糖酒副食经营部", "供应链管理（山东）有限公司"];
const RETAIL_KINDS = ["烟酒店", "副食超市", "酒行", "便利店"];

/** The unit's customers in the town, numbered from `first`. */
function customersOf(unit: (typeof organizations)[number], first: number, chance: Chance) {
  const salespeople = persons.filter(
    ({ postName, departmentName, organizationId }) =>
      postName === "业务员" && departmentName === "济南办事处" && organizationId === unit.id,
  );
  return Array.from({ length: 40 }, (_, index) => {
    // One of every channel first, then dealers and retailers by turns.
    const channel = channelTypes[index < 10 ? index : index % 2]!;
    const isRetailer = channel.code === "02";
    const { market, fields } = place(chance);
    const area = marketAreas.find(({ code }) => code === unit.code + market)!;
    const owner = chance.pick(salespeople);
    const person = personName(chance);
    const code = `KH${first + index}`;
    const level = chance.whole(1, 5);
    return {
      id: `customer${first + index}`,
      code,
      name:
        hostile(HOSTILE_NAMES[first + index - 10035], undefined) ??
        shopName(chance, isRetailer ? RETAIL_KINDS : DEALER_KINDS, fields.detailAddr),
      channelTypeId: channel.id,
      channelTypeCode: channel.code,
      channelTypeName: channel.name,
      custBasetype: channel.id,
      organizationId: unit.id,
      marketAreaId: area.id,
      marketAreaCode: area.code,
      marketAreaName: area.name,
      ownerId: owner.id,
      ownerName: owner.name,
      // Retailers buy from the first general agent.
      saleCustomerId: isRetailer ? `customer${first}` : null,
      parentCustomerId: null,
      customerLevelId: `0${level}`,
      customerLevelCode: `0${level}`,
      customerLevelName: `${level}星客户`,
      customerLevelStar: level,
      isEnable: index === 30 ? 2 : 1,
      isFrozen: index === 31 ? 1 : 0,
      state: 2,
      ispotential: 0,
      isdistributor: isRetailer ? 0 : 1,
      countryId: "CN",
      countryName: "中国",
      ...fields,
      detailAddr: index % 9 === 8 ? null : fields.detailAddr,
      linkman: person,
      mobile: chance.phone(),
      phone: `0531-8${chance.whole(1000000, 9999999)}`,
      legalPerson: person,
      taxRegNo: `91370100MA3${chance.whole(1000000, 9999999)}`,
      bank: "中国工商银行济南泉城支行",
      bankAccount: `16020010${chance.whole(10000000, 99999999)}`,
      bankaddress: fields.detailAddr,
      workmoney: String(chance.whole(10, 500)),
      kqcustomer_id: `1001AK${code}`,
      lastvisit_date: chance.happens(80) ? dayMs(-chance.whole(1, 60), chance.whole(8, 18)) : null,
      customerAttachs: [],
      customerAreas: isRetailer
        ? []
        : [
            {
              id: `scope${index}`,
              brandId: brands[0]!.id,
              brandName: brands[0]!.name,
              brandCode: brands[0]!.code,
              prodlineId: productLines[0]!.id,
              prodlineName: productLines[0]!.name,
              prodlineCode: productLines[0]!.code,
              staffUserId: owner.id,
              staffUserName: owner.name,
            },
          ],
      creator: owner.name,
      creationTime: dayMs(-400 + index * 9, 10),
      ts: dayMs(-index, 9),
    };
  });
}

const [moravin, sundrel, kestrin] = organizations;

export const customers = customersOf(moravin!, 10001, new Chance(40));
/** Some 300 m from the phone, as a newcomer visits the first one and has to sign in there. */
Object.assign(customers[0]!, {
  latitude: degrees(TOWN_CENTRE.latitude + 0.002),
  longitude: degrees(TOWN_CENTRE.longitude + 0.002),
});

/** Those of the units in which no salesperson has a demo account. */
export const otherCustomers = [
  ...customersOf(sundrel!, 11001, new Chance(41)),
  ...customersOf(kestrin!, 12001, new Chance(42)),
];

/** A customer of the dealer channel that is enabled. */
export const isDealer = ({ channelTypeCode, isEnable }: Record<string, unknown>): boolean =>
  channelTypeCode === "01" && isEnable === 1;
