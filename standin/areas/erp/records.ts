/** How the ERP system stores what the three forms send: keys get their names, rows are flattened. */
import { FloatCalc } from "#core/numbers";
import type { BillType } from "#standin/areas/erp/flow";
import type { Row, Tables } from "#standin/engine";

const nameOf = (rows: Row[], field: string, value: unknown): string | undefined =>
  rows.find((row) => row[field] === value)?.["name"];

export const goodsOf = ({ goods }: Tables, code: string): Row =>
  goods.find((one) => one["code"] === code) ?? {};

/** Stored as it was sent: amounts and dates stay in its one row. */
function credit({ items: [item], ...head }: Row, tables: Tables): Row {
  return {
    ...head,
    climittypeid: item.climittypeid,
    items: [{ ...item, climittypename: nameOf(tables.pickerOptions, "id", item.climittypeid) }],
    billOrTranstype: "4320-Cxx-01",
    cust_code: head["ccustid"],
    cust_name: nameOf(tables.customers, "code", head["ccustid"]),
    ctrantypename: nameOf(tables.pickerOptions, "id", head["ctrantypeid"]),
    org_name: nameOf(tables.pickerOptions, "ext01", head["pk_org"]),
  };
}

function price({ items: [item], ...head }: Row, tables: Tables): Row {
  const goods = goodsOf(tables, item.pk_material);
  return {
    ...head,
    ...item,
    ctrantypecode: head["vtrantypecode"],
    trantype_name: nameOf(tables.pickerOptions, "id", head["trantypeid"]) ?? "普通调价",
    customer_code: head["pk_customer"],
    customer_name: nameOf(tables.customers, "code", head["pk_customer"]),
    ...{ material_code: goods["code"], material_name: goods["name"], material_spec: goods["specification"] },
    ...{ material_type: goods["model"], material_unit: goods["basicUnitName"] },
    sendtype_name: nameOf(tables.pickerOptions, "ext01", item.pk_sendtype),
    sendplace_name: nameOf(tables.pickerOptions, "pk_defdoc", item.sendplace),
    pricepolicy_name: nameOf(tables.pickerOptions, "ext01", item.pricepolicy),
  };
}

function promotion({ bvos, ...head }: Row, tables: Tables): Row {
  const subjects = tables.pickerOptions.filter(({ list }) => list === "incomeExpense");
  const row = (sent: Row) => {
    const goods = goodsOf(tables, sent["cmaterialid"]);
    return {
      ...sent,
      ccostsubjname:
        nameOf(subjects, "code", sent["ccostsubjid"]) ?? nameOf(subjects, "id", sent["ccostsubjid"]),
      csendstockorgname:
        nameOf(tables.organizations, "code", sent["csendstockorgid"]) ??
        nameOf(tables.organizations, "id", sent["csendstockorgid"]),
      ...{
        cmaterialcode: goods["code"],
        cmaterialname: goods["name"],
        cmaterialspec: goods["specification"],
      },
      ...{ cmaterialtype: goods["model"], cmaterialunit: goods["basicUnitName"] },
    };
  };
  const total = (bvos as Row[]).reduce((sum, one) => FloatCalc.add(sum, one["nmaterialorigmny"] ?? 0), 0);
  return {
    ...head,
    vtrantypecode: "4642-Cxx-01",
    cfeecustomercode: head["cfeecustomerid"],
    cfeecustomername: nameOf(tables.customers, "code", head["cfeecustomerid"]),
    budgetname: nameOf(tables.pickerOptions, "ext01", head["vdef4"]),
    ntotalorigmny: total,
    bvos: bvos.map(row),
  };
}

export const RECORDS: Record<BillType, (head: Row, tables: Tables) => Row> = {
  "4320": credit,
  "4313": price,
  "4642": promotion,
};
