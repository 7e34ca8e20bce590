/** Customer applications and prospects. */
import { settings } from "#core/config";
import { salesman } from "#standin/data/accounts";
import { channelTypes } from "#standin/data/channels";
import { customers } from "#standin/data/customers";
import { Chance } from "#standin/data/random";
import { shopName } from "#standin/data/words";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import type { Row } from "#standin/query";

/**
 * Both lists below draw from this one generator in turn, so an extra draw for the applications
 * shifts the values that the prospects get.
 */
const chance = new Chance(41);

/**
 * Maps a picture's kind to its file group. Several kinds may share a group, as 105, 112 and 117 do
 * with "5". The keys also limit which kinds may be passed to pictures.
 */
const PICTURES = {
  101: "1",
  102: "1",
  105: "5",
  108: "2",
  109: "2",
  110: "3",
  111: "4",
  112: "5",
  113: "6",
  114: "7",
  117: "5",
};

/**
 * The id joins owner and kind, so it is unique only while an owner has one picture of each kind.
 */
const pictures = (ownerId: string, kinds: (keyof typeof PICTURES)[]): Row[] =>
  kinds.map((kind) => {
    // Kinds below 110 other than 105 are labelled 证 and the rest 店: 109 gets 证, while 105 and 110
    // get 店.
    const fileUrl = pictureUrl(kind, kind < 110 && kind !== 105 ? "证" : "店");
    const names = { fileUrl, suffix: fileUrl, fileName: fileUrl };
    return {
      id: `${ownerId}-${kind}`,
      ...names,
      fileGroup: PICTURES[kind],
      fileId: String(kind),
      type: "jpg",
      persistStatus: "nrm",
    };
  });

/**
 * The code must exist among the channel types; an unknown one would throw while the module loads.
 */
const channel = (code: string) => {
  const { id, name } = channelTypes.find((one) => one.code === code)!;
  return { channelTypeId: id, channelTypeCode: code, channelTypeName: name };
};

/** What a formal customer has and a newcomer hasn't. */
const NEWCOMER = {
  kqcustomer_id: null,
  lastvisit_date: null,
  customerLevelStar: null,
  saleCustomerId: null,
  remark: "",
};

/**
 * Up to sixteen applications, each based on a copy of a customer. The order of the spreads
 * matters: NEWCOMER blanks what a customer has, and the fields after it replace id, code and name.
 * Every third one gets channel "03", and the states cycle through 0 to 3.
 */
const applications = customers.slice(8, 24).map((customer, index) => {
  const id = `application${101 + index}`;
  return {
    ...customer,
    ...NEWCOMER,
    ...channel(index % 3 === 2 ? "03" : "01"),
    id,
    code: `SQ${10101 + index}`,
    name: shopName(chance, ["酒业有限公司", "商贸有限公司"], ""),
    state: index % 4,
    creator: salesman.name,
    detailAddr: customer.detailAddr ?? customer.bankaddress,
    custBasetype: null,
    ext01: `济南市${customer.countyName}`,
    storeper: String(chance.whole(3, 20)),
    vehicle: `厢式货车 ${chance.whole(1, 6)} 辆`,
    brand: chance.pick(["无", "本地啤酒", "进口红酒"]),
    dotnum: String(chance.whole(40, 400)),
    warehouse: `${chance.whole(2, 15) * 100} 平方米`,
    customerAttachs: pictures(id, [101, 102, 108, 109, 110, 111, 112, 113, 114]),
    customerAreas: customers[0]!.customerAreas.map((scope) => ({ ...scope, id: `${id}-scope` })),
  };
});

/**
 * Overlaps the customers used above, which does no harm as each record is a new object. Odd
 * positions are retailers, and their `saleCustomerId` must follow NEWCOMER to replace its null; it
 * points to prospect101, the first entry, which isn't a retailer.
 */
const prospects = customers.slice(20, 34).map((customer, index) => {
  const id = `prospect${101 + index}`;
  const isRetailer = index % 2 === 1;
  return {
    ...customer,
    ...NEWCOMER,
    ...channel(isRetailer ? "99" : "98"),
    id,
    code: `QZ${10101 + index}`,
    name: shopName(chance, isRetailer ? ["烟酒店", "副食超市"] : ["酒业有限公司", "商贸有限公司"], ""),
    state: 0,
    ispotential: 1,
    isEnable: 1,
    isFrozen: 0,
    custBasetype: null,
    saleCustomerId: isRetailer ? "prospect101" : null,
    years: String(chance.whole(28, 60)),
    storeper: String(chance.whole(1, 12)),
    yearsales: String(chance.whole(5, 90) * 100),
    ispesticides: 0,
    customerAttachs: pictures(id, [117]),
    customerAreas: [],
  };
});

/**
 * Adds both tables to the shared type, so that `afterLoad` can take them by name.
 */
declare module "#standin/engine" {
  interface Tables {
    applications: Row[];
    prospects: Row[];
  }
}

provide({
  tables: { applications, prospects },
  // The tables come as arguments, and `customers` here hides the import of the same name. The
  // picker options aren't provided here, so this work waits until the tables are loaded.
  afterLoad({ applications, customers, pickerOptions }) {
    const taxType = (name: string) => pickerOptions.find((option) => option["name"] === name)!;
    // The setting is a comma-separated pair with `ext01` first and the id second; swapping them
    // would give the option the wrong id.
    const [ext01, id] = settings.specialInvoiceTaxTypes.split(",");
    Object.assign(taxType("增值税专用发票"), { ext01, id });
    // Applications and customers start with the ordinary invoice type; prospects aren't given one.
    for (const record of [...applications, ...customers])
      record["taxtypeId"] = taxType("增值税普通发票")["id"];
    // Only customers in channel "02" get a county in `ext01` and a shop picture.
    for (const retailer of customers.filter(({ channelTypeCode }) => channelTypeCode === "02"))
      Object.assign(retailer, {
        ext01: retailer["countyName"],
        customerAttachs: pictures(retailer["id"], [105]),
      });
  },
  tiles: [
    {
      id: "111",
      name: "客户申请",
      icon: "icon-workbench_apply",
      url: "pages/clienteleApply?listType=applyClientType",
    },
    {
      id: "112",
      name: "潜在客户",
      icon: "icon-workbench_prospect",
      url: "pages/clienteleProspective?listType=potentialClientType",
    },
    {
      id: "114",
      name: "零售商",
      icon: "icon-workbench_retailer",
      url: "pages/clienteleRetail?listType=retailClientType",
    },
    { id: "110", name: "公司客户", icon: "icon-workbench_customer1", url: "pages/varnholt/clientele" },
  ].map((tile) => ({ ...tile, sections: { salesman: "客户与活动" } })),
});
