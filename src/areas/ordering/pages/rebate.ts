/** The dealer's rebates, with the amount that the order uses of each. */
import { html, type TemplateResult } from "lit-html";
import type { RebateUse } from "#areas/ordering/order/order";
import { getRebates, mayUseRebate, type Rebate } from "#areas/ordering/order/orderCalls";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import { shopYuan } from "#areas/ordering/prices";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { type Numeric, sum } from "#core/numbers";
import { dotted } from "#core/texts";
import { standdatefmt } from "#screen/helpers";
import { fact, section } from "#screen/views";
import { allowOnly } from "#session/shop";

interface RebateQuery {
  type?: string;
  /** The most that the order may use in all, and of the rebates that are paid out. */
  orderUsableMoney?: Numeric;
  cashMaxRebateMoney?: Numeric;
  fMaxRebateMoney?: Numeric;
  fMaxRebateRuleMoney?: Numeric;
  fPayMoney?: Numeric;
  productids?: unknown[];
  skuids?: unknown[];
  iAgentId?: number;
  /** The earlier choice. */
  resultArray?: RebateUse[];
}

interface Answer {
  rebateData: { resultArray: RebateUse[] };
}

const isToCash = ({ cUseWayCode }: Rebate): boolean => cUseWayCode === "TOCASH";

const problemOf = ({ cName, fUsableMoney }: Rebate, amount: number): string | false =>
  (amount < 0 && `${cName ?? "返利"}的使用金额不能小于0`) ||
  (amount > Number(fUsableMoney) && `${cName ?? "返利"}的使用金额不能大于余额`);

export default class RebatePage extends SectionPage<RebateQuery, Answer, Record<string, string>> {
  static override pageName = "RebateListPage";

  private readonly rebates = loadedRecord(this, {
    load: async () => {
      await allowOnly(mayUseRebate);
      const found = await getRebates(this.query);
      // An earlier choice must be removable even if nothing is left.
      return found.length || this.query.resultArray?.length ? found : undefined;
    },
    empty: { text: "暂无可用返利" },
  });

  /** The amounts by rebate id. */
  protected readonly form: PickerForm<Record<string, string>> = new PickerForm<Record<string, string>>(this, {
    record: Object.fromEntries(
      (this.query.resultArray ?? []).map((use) => [String(use.id), String(use.fOrderRebateMoney ?? "")]),
    ),
    sections: (row) => [
      (this.rebates.value ?? []).map((rebate) =>
        row.number(String(rebate.id), rebate.cName ?? "返利", {
          unit: "元",
          decimals: 2,
          placeholder: "不使用",
          hint: dotted(
            `余额 ${shopYuan(rebate.fUsableMoney)}`,
            isToCash(rebate) ? "转现金" : "抵扣货款",
            rebate.dEndDate && `${standdatefmt(rebate.dEndDate)}到期`,
          ),
          error: problemOf(rebate, Number(this.form.record[String(rebate.id)])),
        }),
      ),
    ],
    checks: (_, rows) => [rows(), this.capProblem()],
  });

  private usedOf(counts: (rebate: Rebate) => boolean): number {
    const { record } = this.form;
    return sum((this.rebates.value ?? []).filter(counts).map(({ id }) => record[String(id)]));
  }

  private capProblem(): string | false {
    const { orderUsableMoney = 0, cashMaxRebateMoney = 0 } = this.query;
    if (this.usedOf(() => true) > Number(orderUsableMoney)) return `本单最多可使用返利${orderUsableMoney}元`;
    return this.usedOf(isToCash) > Number(cashMaxRebateMoney) && `本单最多可转现金${cashMaxRebateMoney}元`;
  }

  protected answerOf(amounts: Record<string, string>): Answer {
    const uses = (this.rebates.value ?? []).map((rebate) => ({
      ...rebate,
      fOrderRebateMoney: Number(amounts[String(rebate.id)] ?? 0),
    }));
    return { rebateData: { resultArray: uses.filter((use) => use.fOrderRebateMoney > 0) } };
  }

  view(): TemplateResult {
    const { orderUsableMoney, cashMaxRebateMoney } = this.query;
    const used = shopYuan(this.usedOf(() => true));
    const body = this.rebates.view(() => [
      section("", [
        fact("本单最多可用", shopYuan(orderUsableMoney)),
        fact("其中可转现金", shopYuan(cashMaxRebateMoney)),
      ]),
      html`<div class="order-rebates">${this.form.view()}</div>`,
    ]);
    const total = html`<p class="shop-total num"><small>已用返利</small><b class="shop-price">${used}</b></p>`;
    return this.formView("使用返利", body, Boolean(this.rebates.value), total);
  }
}
