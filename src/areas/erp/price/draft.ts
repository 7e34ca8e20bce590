/** A price application between the form and the ERP system. */
import type { PriceBill } from "#areas/erp/price/price";
import { dayOf, endOfDay, textOf } from "#areas/erp/values";
import { FloatCalc, isDecimal } from "#core/numbers";
import { salesOrganization } from "#core/user";

const ORDINARY = { trantypeid: "0001AK10000000004H93", ctrantypecode: "4313-01", trantype_name: "普通调价" };

export const priceDraft = (bill?: PriceBill): PriceBill =>
  bill ? { ...bill, vnote: textOf(bill.vnote) } : ORDINARY;

/** What both lookups ask for; undefined while a part of it is missing. */
export function priceSubject({ customer_code, material_code }: PriceBill) {
  const subject = {
    pk_customer: textOf(customer_code),
    pk_material: textOf(material_code),
    pk_org: textOf(salesOrganization().code),
  };
  return Object.values(subject).every(Boolean) ? subject : undefined;
}

export function priceListRequest(draft: PriceBill, tpricedate: string) {
  const subject = priceSubject(draft);
  return (
    subject && {
      ...subject,
      tpricedate,
      pk_sendtype: textOf(draft.pk_sendtype),
      vfree8: textOf(draft.sendplace),
      vfree9: textOf(draft.pricepolicy),
      pk_channeltype: "",
      pk_unit: "",
    }
  );
}

/** How far the adjustment, up or down, goes beyond the allowed range. */
export const differRatio = ({ npriceadd, differprice }: PriceBill): string =>
  isDecimal(npriceadd) && isDecimal(differprice)
    ? FloatCalc.sub(String(npriceadd).replace("-", ""), differprice)
    : "";

export function priceHead(draft: PriceBill, startTime: string) {
  const typed = {
    npriceadd: textOf(draft.npriceadd).trim(),
    nsinglelimitnum: textOf(draft.nsinglelimitnum).trim(),
  };
  return {
    pk_adjpromote: "",
    pk_org: salesOrganization().code,
    dadjustpricedate: startTime,
    dbegindate: startTime,
    denddate: endOfDay(dayOf(startTime)),
    pk_tariffdef: draft.pk_tariffdef,
    pk_customer: draft.customer_code,
    billsType: draft.billsType ?? "",
    trantypeid: draft.trantypeid ?? "",
    vtrantypecode: draft.ctrantypecode ?? "",
    vnote: draft.vnote ?? "",
    ...typed,
    items: [
      {
        pk_unit: "",
        pk_channeltype: "",
        pk_material: draft.material_code,
        pk_sendtype: draft.pk_sendtype,
        sendplace: draft.sendplace,
        pricepolicy: draft.pricepolicy,
        nbaseprice: textOf(draft.nbaseprice),
        differprice: textOf(draft.differprice),
        differratio: differRatio(draft),
        ...typed,
      },
    ],
  };
}
