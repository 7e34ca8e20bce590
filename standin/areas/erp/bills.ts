/** Lists, details, saves and deletions of the credit, price and promotional-goods applications. */
import { type BillType, type Entry, entriesOf, isFree, KINDS } from "#standin/areas/erp/flow";
import { erpMethod, erpPage, erpRefusal, isAmong, isBetween } from "#standin/areas/erp/gateway";
import { RECORDS } from "#standin/areas/erp/records";
import { dateTime } from "#standin/data/random";
import type { Row, Tables } from "#standin/engine";
import { provide } from "#standin/provide";

export function addBill(tables: Tables, billType: BillType, head: Row, time = Date.now()): Entry {
  const { key, prefix, free } = KINDS[billType];
  const number = Math.max(0, ...tables.erpBills.map((entry) => entry["number"])) + 1;
  const id = `erp${billType}-${number}`;
  const made = dateTime(time);
  const vbillcode = prefix + made.slice(0, 10).replaceAll("-", "") + String(number).padStart(4, "0");
  const own = { [key]: id, vbillcode, dbilldate: made, dmakedate: made, fstatusflag: free };
  const bill = { ...RECORDS[billType](head, tables), ...own };
  const entry = { id, number, billType, owner: head["usercode"], bill, steps: [] };
  tables.erpBills.unshift(entry);
  return entry;
}

/** `fields` are the conditions that bear the name of a bill's field. */
function find(tables: Tables, type: BillType, data: Row, fields: string[] = []): Row[] {
  const { usercode, keyword = "", fstatusflag } = data;
  const [from, to] = [data["begindate"] ?? data["dbilldatefrom"], data["enddate"] ?? data["dbilldateto"]];
  const found = entriesOf(tables, type)
    .filter(({ id, owner }) => isAmong(owner, usercode) && isAmong(id, data[KINDS[type].key]))
    .map(({ bill }) => bill)
    .filter((bill) => isAmong(bill["fstatusflag"], fstatusflag) && isBetween(bill["dbilldate"], from, to))
    .filter((bill) => fields.every((field) => isAmong(bill[field], data[field])))
    .filter((bill) =>
      [bill["vbillcode"], bill["cust_name"], bill["customer_name"], bill["cfeecustomername"]]
        .join()
        .includes(keyword),
    );
  return erpPage(found, data);
}

const saveMethod = (method: string, billType: BillType, listField: string, deleteType: string) =>
  erpMethod(method, (data, { tables }) => {
    const { key, free } = KINDS[billType];
    const [head] = data[listField];
    const reply = ({ id }: Entry) => [billType === "4320" ? { credits: [{ [key]: id }] } : { [key]: id }];
    if (data["type"] === "1") return reply(addBill(tables, billType, head));

    const entry = entriesOf(tables, billType).find(({ id }) => id === head[key]);
    if (!entry || !isFree(entry)) return erpRefusal(entry ? "只有自由态的单据可以修改" : "单据不存在");
    if (data["type"] === deleteType) tables.erpBills.splice(tables.erpBills.indexOf(entry), 1);
    else Object.assign(entry.bill, RECORDS[billType](head, tables), { fstatusflag: free });
    return reply(entry);
  });

/** The filter names a place by its own id, the bill by its ERP key. */
const placeKey = ({ pickerOptions }: Tables, id: unknown) =>
  id && pickerOptions.find((option) => option["id"] === id)?.["pk_defdoc"];

provide({
  services: [
    erpMethod("creditqryparam", (data, { tables }) =>
      find(tables, "4320", data, ["pk_org", "ccustid", "ctrantypeid", "climittypeid"]),
    ),
    erpMethod("adjustquery", (data, { tables }) =>
      find(tables, "4313", { ...data, sendplace: placeKey(tables, data["sendplace"]) }, [
        "pk_customer",
        "pk_sendtype",
        "sendplace",
        "pricepolicy",
      ]),
    ),
    erpMethod("m4642query", (data, { tables }) => ({
      promos: find(tables, "4642", data, ["cfeecustomerid"]),
    })),
    erpMethod("m4642detail", (data, { tables }) => find(tables, "4642", data)[0]),
    saveMethod("creditremote", "4320", "credits", "2"),
    saveMethod("adjpromote", "4313", "adjpromote", "3"),
    saveMethod("m4642remote", "4642", "promotions", "2"),
  ],
});
