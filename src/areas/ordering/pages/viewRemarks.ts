/** A memo for each SKU of the order. Each line of the SKU gets it. */
import type { TemplateResult } from "lit-html";
import { splitAttr } from "#areas/ordering/order/figures";
import type { OrderDetailLine } from "#areas/ordering/order/order";
import { SectionPage } from "#areas/ordering/order/sectionPage";
import { memoOf, type Remark } from "#areas/ordering/order/submission";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { dotted } from "#core/texts";

interface RemarksQuery {
  lines: readonly OrderDetailLine[];
  remarkList: readonly Remark[];
}

interface Memos {
  memos: { skuid: string; name: string; val: string }[];
}

const LONGEST_MEMO = 255;

export default class ViewRemarksPage extends SectionPage<RemarksQuery, { remark: Remark[] }, Memos> {
  protected readonly form = new PickerForm<Memos>(this, {
    record: { memos: memosOf(this.query) },
    sections: (row, { memos }) =>
      memos.map(({ name }, index) => [row.textarea(`memos.${index}.val`, name, { maxLength: LONGEST_MEMO })]),
  });

  protected answerOf({ memos }: Memos) {
    return { remark: memos.map(({ skuid, val }) => ({ skuid, val })) };
  }

  view(): TemplateResult {
    return this.formView("商品备注");
  }
}

function memosOf({ lines, remarkList }: RemarksQuery): Memos["memos"] {
  const bySku = new Map(lines.map((line) => [String(line.iSKUId), line]));
  return [...bySku].map(([skuid, line]) => ({
    skuid,
    name: dotted(line.cProductName, ...splitAttr(line.cSpecDescription)),
    val: memoOf(line, remarkList) ?? "",
  }));
}
