/** The promotions that apply to a product, put into words. */
import { shopYuan } from "#areas/ordering/prices";
import type { Id, ProductRecord } from "#areas/ordering/product";
import { rowsOf } from "#blocks/list/source";
import { isOn, type Maybe, type Nullable } from "#core/nullable";
import { datetimefmt } from "#screen/helpers";

type GiftGroup = Nullable<{
  /** 2: more of the promoted product. */
  iGiveawayType: number;
  iGiveawayNum: number;
  iGiveawayMoney: number;
  /** Alternatives. */
  lsGiveaways: { oProduct: ProductRecord; bOriginal: boolean }[];
}>;

type Step = Nullable<{
  /** The threshold, in money or in the product's unit. */
  consumerSpending: number;
  /** The discount, the reduction or the fixed price. */
  fPreferentialValue: number; // ours
  lsGiveawayGroups: GiftGroup[];
  /** True where the gift is repeated without limit. */
  isCapping: boolean;
}>;

type Rule = Nullable<{
  pType: number;
  /** 2: thresholds are money. */
  iCalculateRule: number;
  /** 2: gifts are counted, not valued. */
  iGiveawayRule: number;
  pStartDate: string;
  pEndDate: string;
}>;

type Members = { oProduct: ProductRecord }[]; // ours

export type ProductPromotions = Nullable<{
  pricepre: (Rule & { pricePreferentialItem: Step[] })[];
  productpre: { oProductPreferential: Rule; lsPreferentialSteps: Step[] }[];
  productclasspre: (Rule & { lsClassProGroups: { lsProductClassSteps: Step[] }[] })[];
  productgrouppre: {
    pName: string;
    lsProductPreGroups: { lsGroupSteps: { lsPreProes: Members; lsPreGiveaways: Members }[] }[];
  }[];
}>;

/** A piece of a text: plain, or a product's name that leads to it if it has a `pid`. */
export type Words = string | { text: string; pid?: Maybe<Id> };

export interface Promotion {
  type: Maybe<number>;
  words: Words[];
  period?: string;
}

export interface Promoted {
  id: Maybe<Id>;
  name?: Maybe<string>;
  unit: string;
}

const GIFT = 3;

/** Codes may come as text. */
const is = (code: unknown, value: number): boolean => Number(code) === value;

const joined = (pieces: Words[][], separator: string): Words[] =>
  pieces.flatMap((piece, index) => (index ? [separator, ...piece] : piece));

function giftWords(step: Step, { iGiveawayRule: rule }: Rule, product: Promoted, isClass: boolean): Words[] {
  const groupWords = (group: GiftGroup): Words[] => {
    const amount = (unit: Maybe<string>) => {
      if (is(rule, 2)) return `${group.iGiveawayNum ?? ""}${unit ?? ""}`;
      if (!isClass) return `¥${group.iGiveawayMoney ?? ""}元`;
      return is(rule, 1) ? `${group.iGiveawayMoney ?? ""}元赠品` : "";
    };
    if (is(group.iGiveawayType, 2)) {
      if (!isClass) return [{ text: "原品" }, amount(product.unit)];
      return is(rule, 1) || is(rule, 2) ? ["原品", amount(product.unit)] : [];
    }
    const gifts = rowsOf(group.lsGiveaways).map(({ oProduct, bOriginal }): Words[] => {
      if (isClass && isOn(bOriginal))
        return [{ text: product.name ?? "原品", pid: product.id }, amount(product.unit)];
      return oProduct
        ? [{ text: oProduct.cName ?? "", pid: oProduct.id }, amount(oProduct.oUnit?.cName)]
        : [];
    });
    return joined(gifts, "或");
  };
  const groups = rowsOf(step.lsGiveawayGroups).map((group) => ["(", ...groupWords(group), "）"]);
  return [...joined(groups, "和"), !isClass && isOn(step.isCapping) ? ";上不封顶" : ""];
}

function benefit({ consumerSpending, fPreferentialValue: value }: Step, rule: Rule, unit: string): string {
  const threshold = `满${consumerSpending ?? 0}${is(rule.iCalculateRule, 2) ? "元" : unit}`;
  const benefits = [`打${value}折`, `减${value}元`, "", `一口价${shopYuan(value)}`];
  return threshold + ((value && benefits[(rule.pType ?? 0) - 1]) || "享优惠");
}

const periodOf = ({ pStartDate, pEndDate }: Rule): string =>
  [pStartDate, pEndDate].map(datetimefmt).filter(Boolean).join(" 至 ");

/** One entry for each step of a whole-order or product promotion, and for each group of a class promotion. */
export function describePromotions(all: ProductPromotions, product: Promoted): Promotion[] {
  const { unit } = product;
  const words = (step: Step, rule: Rule, head: (threshold: number) => string, isClass = false): Words[] =>
    is(rule.pType, GIFT)
      ? [head(step.consumerSpending ?? 0), ...giftWords(step, rule, product, isClass)]
      : [`${benefit(step, rule, unit)} `];
  const ofSteps = (rule: Rule, steps: Maybe<Step[]>, head: (threshold: number) => string): Promotion[] =>
    rowsOf(steps).map((step) => ({
      type: rule.pType,
      words: words(step, rule, head),
      period: periodOf(rule),
    }));

  const wholeOrder = rowsOf(all.pricepre).flatMap((rule) =>
    ofSteps(rule, rule.pricePreferentialItem, (at) =>
      is(rule.iCalculateRule, 2) ? `满￥${at} 送 ` : `满${at}${unit} 送 `,
    ),
  );
  const ofProduct = rowsOf(all.productpre).flatMap(({ oProductPreferential: rule, lsPreferentialSteps }) =>
    ofSteps(rule ?? {}, lsPreferentialSteps, (at) => `满${at}${is(rule?.iCalculateRule, 1) ? unit : "元"}送`),
  );
  const ofClass = rowsOf(all.productclasspre).flatMap((rule) =>
    rowsOf(rule.lsClassProGroups).map(({ lsProductClassSteps }) => ({
      type: rule.pType,
      words: rowsOf(lsProductClassSteps).flatMap((step) =>
        words(step, rule, (at) => `满${at}${is(rule.iCalculateRule, 2) ? "元" : unit}送`, true),
      ),
    })),
  );
  return [...wholeOrder, ...ofProduct, ...ofClass.filter((promotion) => promotion.words.length)];
}

/** One entry for each step of a combination promotion's first group. */
export const combinationsOf = ({ productgrouppre }: ProductPromotions) =>
  rowsOf(productgrouppre).flatMap(({ pName, lsProductPreGroups }) =>
    rowsOf(lsProductPreGroups?.[0]?.lsGroupSteps).map((step) => ({
      pName,
      products: rowsOf(step.lsPreProes),
      gifts: rowsOf(step.lsPreGiveaways),
    })),
  );
