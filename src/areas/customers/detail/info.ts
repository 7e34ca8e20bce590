/** The tab "基本信息" of each kind of customer. */
import { type CustomerRecord, regionOf } from "#areas/customers/customer";
import { phoneLink, picturesCard } from "#areas/customers/detail/views";
import { rowsOf } from "#blocks/list/source";
import { amountText, grouped, switchCheckboxFmt } from "#screen/helpers";
import { emptytip, facts, type Part, section } from "#screen/views";

const contact = (record: CustomerRecord): Record<string, Part> => ({
  联系人: record.linkman,
  联系电话: phoneLink(record.mobile),
  省市区: regionOf(record),
  详细地址: record.detailAddr,
});

const figures = (record: CustomerRecord) => ({
  年龄: record.years,
  店员人数: grouped(record.storeper),
  流动资金: amountText(record.workmoney),
  年销量: grouped(record.yearsales),
});

const retailFlags = (record: CustomerRecord) => ({
  是否经营农药: switchCheckboxFmt(record.ispesticides),
  是否配送: switchCheckboxFmt(record.isdistributor),
});

/** Every field of the application form: approvers decide on them. */
export const generalInfo = (record: CustomerRecord): Part => [
  section(
    "",
    facts({
      客户类型: record.channelTypeName,
      区域市场: record.marketAreaName,
      客户基本分类: record.custBasetypeName,
      上级客户: record.parentCustomerName,
      ...contact(record),
    }),
  ),
  section(
    "开票信息",
    facts({
      客户税类: record.taxtypeName,
      开票地址: record.bankaddress,
      法人: record.legalPerson,
      纳税人识别号: record.taxRegNo,
      总机电话: phoneLink(record.phone),
      开票银行名称: record.bank,
      开票银行账号: record.bankAccount,
    }),
  ),
  section(
    "经营情况",
    facts({
      代理区域: record.ext01,
      注册资金: amountText(record.workmoney),
      业务员人数: grouped(record.storeper),
      配送能力: record.vehicle,
      代理竞品品牌: record.brand,
      网点数量: grouped(record.dotnum),
      仓储能力: record.warehouse,
    }),
  ),
  picturesCard(record),
];

export const retailerInfo = (record: CustomerRecord): Part => [
  section(
    "",
    facts({
      上级总经销: record.saleCustomerName,
      区域市场: record.marketAreaName,
      ...contact(record),
      代理区域: record.ext01,
    }),
  ),
  section("更多信息", facts({ ...figures(record), 销售品牌: record.brand, ...retailFlags(record) })),
  picturesCard(record),
];

export function prospectInfo(record: CustomerRecord, isRetailer: boolean): Part {
  const parent = isRetailer
    ? { 上级经销商: record.saleCustomerName }
    : { 上级客户: record.parentCustomerName };
  return [
    section("", facts({ ...parent, 区域市场: record.marketAreaName, ...contact(record) })),
    section("更多信息", facts({ ...figures(record), ...(isRetailer && retailFlags(record)) })),
    picturesCard(record),
  ];
}

export function businessScope({ customerAreas }: CustomerRecord): Part {
  const cards = rowsOf(customerAreas).map((row, index) =>
    section(
      `经营范围 ${index + 1}`,
      facts({
        经营品牌: row.brandName?.replaceAll(",", "、"),
        经营产品线: row.prodlineName?.replaceAll(",", "、"),
        业务员: row.staffUserName,
      }),
    ),
  );
  return cards.length ? cards : emptytip();
}
