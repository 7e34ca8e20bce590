/** What the three application forms share. */
import { html, type TemplateResult } from "lit-html";
import { tellFailure } from "#areas/erp/actions";
import { type ErpBill, type ErpBillKind, keyOf } from "#areas/erp/kind";
import type { ReferenceQuery } from "#areas/pickers/kinds/reference";
import { pick } from "#blocks/optionPicker/pick";
import type { PickerForm } from "#blocks/pickerForm/pickerForm";
import type { Nullable } from "#core/nullable";
import { toast } from "#screen/dialogs";
import { goBack } from "#screen/stack";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

export interface BillFormQuery {
  /** "true" for a new bill. */
  isNew?: string;
  /** The one to edit. */
  bill?: object;
}

/** Undefined for a new bill, and when none was handed over. */
export function editedBill<Bill extends ErpBill>(
  kind: ErpBillKind<Bill>,
  isNew: boolean,
  query: BillFormQuery,
): Bill | undefined {
  const bill = query.bill as Bill | undefined;
  return !isNew && keyOf(kind, bill) ? bill : undefined;
}

/** `earlier` is what the bill holds of the earlier answer; the picker marks that option. */
export const pickOption = (
  type: string,
  earlier?: Nullable<{ id: string; code: string; extOne: string }>,
  more?: ReferenceQuery,
) => pick("corpPages/newAgentOptions", { type, selectValue: earlier, ...more });

export const pickGoods = async (type: "indentPriceAdded" | "indentPromotionAdded") =>
  (await pick("pages/goodsListquery", { type, selectMultip: "false" }))?.chosen[0];

export const backToList = ({ pages }: Pick<ErpBillKind<ErpBill>, "pages">) =>
  goBack({ url: pages.list, force: true });

export const tellSubmitted = (): Promise<unknown> => toast("提交成功!", "success");

/** Shows the list once the bill is submitted; after a failure the form stays. */
export async function returnAfter(
  submission: Promise<unknown>,
  kind: Pick<ErpBillKind<ErpBill>, "pages">,
): Promise<void> {
  try {
    await submission;
  } catch (failure) {
    return void tellFailure(failure);
  }
  void tellSubmitted();
  await backToList(kind);
}

/** A save repeats the lookup of a price that has failed. The user has to see that price before it is submitted. */
export function saveWithSeenPrices<R extends object>(
  form: PickerForm<R>,
  pricesOf: (record: R) => unknown[],
  send: (record: R) => Promise<unknown>,
): Promise<void> {
  const seen = String(pricesOf(form.record));
  return form.save(async (record) => {
    if (String(pricesOf(record)) === seen) await send(record);
    else void toast("查询结果已更新，请核对后提交", "tips");
  });
}

interface FormParts {
  name: string;
  isNew: boolean;
  /** Left out when there is no bill to edit. */
  form?: { view(): TemplateResult };
  save: () => unknown;
}

export const formView = ({ name, isNew, form, save }: FormParts): TemplateResult => html`
  ${navbar({ title: `${isNew ? "新增" : "编辑"}${name}` })}
  ${content(form ? form.view() : emptytip())}
  ${bottomBar([{ text: "保存并提交", id: "added_button", hidden: !form, onClick: save }])}`;
