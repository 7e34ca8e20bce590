/** One goods row of the promotional-goods form, with the values that the ERP system fills in. */
import { pickGoods, pickOption } from "#areas/erp/form";
import { amountOf, type PromotionDraft } from "#areas/erp/promotion/draft";
import { getAvailable, getReferencePrice, getYearAmount } from "#areas/erp/promotion/promotion";
import { textOf } from "#areas/erp/values";
import type { PickerForm, Rows, Section } from "#blocks/pickerForm/pickerForm";
import { removeRowButton } from "#blocks/pickerForm/rowButtons";
import type { Maybe } from "#core/nullable";
import { isDecimal, type Numeric } from "#core/numbers";
import { reportFailure } from "#core/service";
import { choiceText, orNone, regs } from "#core/texts";
import { toast } from "#screen/dialogs";
import { plainYuan } from "#screen/helpers/amounts";

type Form = PickerForm<PromotionDraft>;
type LookedUp = "natpnum" | "norigprice" | "vdef2";
type RowPath = `rows.${string}.${LookedUp}`;

const NONE = "无";
const NOT_POSITIVE = "主数量必须为正数!";
const isPositive = (quantity: Maybe<Numeric>) => regs.positive.test(textOf(quantity));
const money = (value: Maybe<Numeric>) => (value === NONE ? NONE : plainYuan(value));

export class RowLookups {
  constructor(
    private readonly form: Form,
    private readonly key: string,
  ) {}

  available(): void {
    const load = (goods: string) => getAvailable(textOf(this.row.csendstockorgid), goods);
    this.form.optionalLookup(...this.lookupOf("natpnum", load), () => {});
  }

  /**
   * A missing price would be saved as 0, so a failure stops the save. An activity may name no organisation for its
   * goods: then the one that the row shows sends them.
   */
  price(organization?: Maybe<string>): void {
    const orgid = textOf(organization) || textOf(this.row.csendstockorgid);
    this.row.nmaterialorigmny = null;
    this.form.lookup(...this.lookupOf("norigprice", (goods) => getReferencePrice(orgid, goods)));
  }

  yearAmount(): void {
    this.form.optionalLookup(...this.lookupOf("vdef2", getYearAmount), reportFailure);
  }

  private get row() {
    return this.form.record.rows[this.key]!;
  }

  private lookupOf(
    field: LookedUp,
    load: (goods: string) => Promise<Maybe<Numeric>>,
  ): [paths: RowPath[], load: () => Promise<Partial<Record<RowPath, Numeric>> | undefined>] {
    const path = `rows.${this.key}.${field}` as const;
    const ask = async () => {
      const goods = this.row.cmaterialcode;
      if (goods && this.form.record.shown.includes(this.key)) return { [path]: (await load(goods)) ?? NONE };
      return undefined;
    };
    return [[path], ask];
  }
}

export function rowSection(form: Form, row: Rows<PromotionDraft>, key: string, index: number): Section {
  const draft = form.record;
  const item = draft.rows[key]!;
  const at = `rows.${key}` as const;
  const lookUp = new RowLookups(form, key);
  const title = `物料明细 ${index + 1}`;
  const remove = () => form.assign({ shown: draft.shown.filter((one) => one !== key) });
  const hasGoods = Boolean(item.cmaterialcode);

  return {
    title,
    after: removeRowButton(`删除${title}`, remove),
    keyPrefix: key,
    rows: [
      row.picker(`${at}.ccostsubjid`, "收支项目", {
        required: true,
        name: `${at}.ccostsubjname`,
        pick: () => pickOption("ccostsubjid", { code: item.ccostsubjid }),
        value: ({ code }) => code,
      }),
      row.picker(`${at}.csendstockorgid`, "发货库存组织", {
        required: true,
        name: `${at}.csendstockorgname`,
        pick: () => pickOption("csendstockorgid", { code: item.csendstockorgid }),
        value: ({ code }) => code,
        onChange: () => {
          lookUp.available();
          lookUp.price();
        },
      }),
      row.picker(`${at}.cmaterialcode`, "物料", {
        required: true,
        text: choiceText(item.cmaterialcode, item.cmaterialname),
        pick: () => pickGoods("indentPromotionAdded"),
        onPick: (goods) => {
          item.cmaterialname = goods.fullname;
          item.cmaterialspec = goods.specification;
          item.cmaterialtype = goods.model;
          item.cmaterialunit = goods.basicUnitName;
          lookUp.available();
          lookUp.price();
          lookUp.yearAmount();
        },
      }),
      hasGoods && row.readOnly("物料编码", item.cmaterialcode),
      hasGoods && row.readOnly("规格", orNone(item.cmaterialspec)),
      hasGoods && row.readOnly("型号", orNone(item.cmaterialtype)),
      hasGoods && row.readOnly("主单位", orNone(item.cmaterialunit)),
      hasGoods && row.readOnly("可用量", textOf(item.natpnum)),
      row.number(`${at}.nnum`, "主数量", {
        required: true,
        error: !isPositive(item.nnum) && NOT_POSITIVE,
        // Without a price the amount can't be calculated again.
        clears: isDecimal(item.norigprice) ? [`${at}.nmaterialorigmny`] : [],
        onCommit: () => isPositive(item.nnum) || toast(NOT_POSITIVE, "tips"),
      }),
      hasGoods && row.readOnly("参考单价", money(item.norigprice)),
      hasGoods && row.readOnly("价税合计", plainYuan(amountOf(item))),
      hasGoods && row.readOnly("本年已领用", money(item.vdef2)),
    ],
  };
}
