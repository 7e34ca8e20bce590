/** How the order is paid, shipped and settled: a row for each way that the order has. */
import type { TemplateResult } from "lit-html";
import { getOrderWays, type Way } from "#areas/ordering/order/sectionCalls";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import { type Ways, wayFields } from "#areas/ordering/order/sections";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { isOn } from "#core/nullable";
import { pickOne } from "#screen/pickers";
import { emptytip } from "#screen/views";

/** `key` is the field that identifies a way, `name` the one that its row shows. */
const KINDS = [
  { kind: "payway", isShown: "isShowPayway", key: "paywayCode", name: "paywayName", label: "支付方式" },
  {
    kind: "shipping",
    isShown: "isShowShipping",
    key: "shippingCode",
    name: "shippingName",
    label: "发运方式",
  },
  {
    kind: "settlement",
    isShown: "isShowSettlement",
    key: "settlementuid",
    name: "settlementName",
    label: "结算方式",
  },
] as const;

type Kind = (typeof KINDS)[number];

export default class OrderPaymentPage extends SectionPage<Ways, { paymentData: Ways }> {
  static override pageName = "payment";

  private readonly ways = loadedRecord(this, { load: getOrderWays });

  protected readonly form = new PickerForm<Ways>(this, {
    record: this.query,
    sections: (row, record) => [
      KINDS.map(
        (kind) =>
          record[kind.isShown] &&
          row.picker(kind.key, kind.label, {
            text: record[kind.name],
            readOnly: kind.kind === "payway" && Boolean(record.AGENTMAINTAIN),
            blocked: this.choicesOf(kind).length === 0 && `暂无可选的${kind.label}`,
            pick: () => this.pickWay(kind, record),
            value: (way) => wayFields(kind.kind, way)[kind.key],
            onPick: (way) => Object.assign(record, wayFields(kind.kind, way)),
          }),
      ),
    ],
  });

  private choicesOf({ kind, key }: Kind): Way[] {
    return rowsOf(this.ways.value?.[kind]).filter(
      (way) => wayFields(kind, way)[key] && (kind !== "settlement" || isOn(way.bFinalLevel)),
    );
  }

  private pickWay(kind: Kind, record: Ways): Promise<Way | undefined> {
    const options = this.choicesOf(kind).map((value) => ({ value, text: this.pathOf(value) }));
    const chosen = options.find(({ value }) => wayFields(kind.kind, value)[kind.key] === record[kind.key]);
    return pickOne(options, { title: kind.label, value: chosen?.value });
  }

  /** A settlement way's name after those of its parents. */
  private pathOf({ iParentId, cName }: Way): string {
    const parent = iParentId && rowsOf(this.ways.value?.settlement).find(({ id }) => id === iParentId);
    return [parent && this.pathOf(parent), cName || "—"].filter(Boolean).join(" / ");
  }

  protected answerOf(paymentData: Ways) {
    return { paymentData };
  }

  view(): TemplateResult {
    const hasWays = KINDS.some(({ isShown }) => this.query[isShown]);
    const body = hasWays
      ? this.ways.view(() => this.form.view())
      : emptytip({ text: "该订单没有支付与配送方式" });
    return this.formView("支付与配送", body, hasWays && Boolean(this.ways.value));
  }
}
