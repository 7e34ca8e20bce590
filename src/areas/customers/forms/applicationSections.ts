/** The fixed rows of the application form, the same for every channel, and the order of their checks. */
import { hasRequiredPictures } from "#areas/customers/customerPhotos";
import { capitalProblem, isSpecialInvoiceType } from "#areas/customers/forms/checks";
import type { CustomerDraft } from "#areas/customers/forms/draft";
import type { CustomerRows } from "#areas/customers/forms/rows";
import type { RegistryCompany } from "#areas/customers/registry";
import type { Rows, Section } from "#blocks/pickerForm/pickerForm";

/** The rows that are checked first. The others follow in the page's order. */
export const CHECK_ORDER =
  "name marketAreaId taxtypeId bankaddress legalPerson taxRegNo addr bank bankAccount linkman mobile detailAddr".split(
    " ",
  );

const fill = ({ corpname, proxyer, taxNumber, phone }: RegistryCompany): CustomerDraft => ({
  name: corpname,
  legalPerson: proxyer,
  taxRegNo: taxNumber,
  phone,
});

const required = true;

export const applicationSections = (
  row: Rows<CustomerDraft>,
  shared: CustomerRows,
  record: CustomerDraft,
  /** Follows the tax class that was picked last. */
  invoice: { isSpecial: boolean },
): Section[] => [
  {
    title: "基本信息",
    rows: [
      shared.name({ fill, needsName: true }),
      shared.marketArea(),
      shared.reference("custBasetype", "客户基本分类"),
      shared.reference("parentCustomerId", "上级客户"),
    ],
  },
  {
    title: "开票信息",
    rows: [
      shared.reference("taxtypeId", "客户税类", {
        required,
        onPick: (taxType) => {
          invoice.isSpecial = isSpecialInvoiceType(taxType);
        },
      }),
      row.text("bankaddress", "开票地址", { required, grows: true }),
      row.text("legalPerson", "法人", { required }),
      row.text("taxRegNo", "纳税人识别号", { required }),
      row.text("phone", "总机电话", { keyboard: "tel" }),
      row.text("bank", "开票银行名称", { required: invoice.isSpecial }),
      row.text("bankAccount", "开票银行账号", { required: invoice.isSpecial, keyboard: "numeric" }),
    ],
  },
  {
    title: "联系方式",
    rows: [
      row.text("linkman", "联系人", { required }),
      row.text("mobile", "联系人电话", { required, keyboard: "tel" }),
      shared.region(),
      shared.address("经营详细地址"),
    ],
  },
  {
    title: "经营情况",
    rows: [
      row.text("ext01", "代理区域", { required }),
      row.text("workmoney", "注册资金", { required, error: capitalProblem(record.workmoney) }),
      row.text("storeper", "业务员人数", { required }),
      row.text("vehicle", "配送能力", { required }),
      row.text("brand", "代理竞品品牌", { required }),
      row.text("dotnum", "网点数量", { required }),
      row.text("warehouse", "仓储能力", { required }),
      shared.photos("附件", "applyClientType", {
        required,
        error: !hasRequiredPictures(record.customerAttachs, "applyClientType") && "附件上传不完整!",
      }),
    ],
  },
];
