/** The supplier rows of the terminal form, a section each. */
import { categoryRefusal, isLive } from "#areas/terminals/form/categories";
import { newSupplier, type TerminalDraft } from "#areas/terminals/form/draft";
import type { Terminal, TerminalSupplier } from "#areas/terminals/terminal";
import { pick } from "#blocks/optionPicker/pick";
import type { Rows, Section } from "#blocks/pickerForm/pickerForm";
import { addRowButton, removeRowButton } from "#blocks/pickerForm/rowButtons";
import { alert, toast } from "#screen/dialogs";

export function supplierSections(row: Rows<Terminal>, draft: TerminalDraft, render: () => void): Section[] {
  const live = draft.suppliers.filter(isLive);
  const change = (rows: TerminalSupplier[]) => {
    draft.fields.terminalSuppliers = rows;
    render();
  };
  // The service has to be told that a stored row is gone.
  const remove = (supplier: TerminalSupplier) =>
    change(
      draft.suppliers.flatMap((one) =>
        one !== supplier ? one : one.id ? { ...one, persistStatus: "fdel" } : [],
      ),
    );
  const add = addRowButton("添加供货商", () => change([...draft.suppliers, newSupplier()]));
  return [
    ...live.map((supplier, index) => ({
      title: `供货商 ${index + 1}`,
      after: removeRowButton(`删除供货商 ${index + 1}`, () => remove(supplier)),
      rows: supplierRows(row, draft, supplier, index + 1),
    })),
    { rows: [row.custom("", add, { error: live.length === 0 && "供货商不能为空!" })] },
  ];
}

function supplierRows(
  row: Rows<Terminal>,
  draft: TerminalDraft,
  supplier: TerminalSupplier,
  number: number,
): Section["rows"] {
  const path = `terminalSuppliers.${draft.suppliers.indexOf(supplier)}` as const;
  const wholesaler = [`${path}.seniorCustomerId`, `${path}.seniorCustomerName`] as const;
  const { customerId, seniorCustomerId, productCategoryId } = supplier;
  const noCategory = `第${number}行进店品相不能为空!`;
  return [
    row.picker(`${path}.customerId`, "经销商", {
      required: productCategoryId ? `第${number}行供货商不能为空!` : noCategory,
      name: `${path}.customerName`,
      // A row whose dealer the user has chosen belongs to the user's own business unit, whichever it was before. The first
      // row may start with the user's own wholesaler, before any dealer.
      clears: [`${path}.organizationId`, ...(customerId ? wholesaler : [])],
      pick: () =>
        pick("corpPages/newAgentOptions", {
          type: "customerId",
          filterData: "",
          selectValue: { id: customerId },
        }),
    }),
    row.picker(`${path}.seniorCustomerId`, "二批商", {
      name: `${path}.seniorCustomerName`,
      blocked: !customerId && "请选择经销商!",
      pick: () =>
        pick("corpPages/newAgentOptions", {
          type: "seniorCustomerId",
          filterData: customerId ?? "",
          selectValue: { id: seniorCustomerId },
        }),
    }),
    row.picker(`${path}.productCategoryId`, "进店品项", {
      required: noCategory,
      name: `${path}.productCategoryName`,
      pick: () => pickCategories(draft, supplier),
    }),
  ];
}

async function pickCategories(draft: TerminalDraft, supplier: TerminalSupplier) {
  const query = { type: "productCategoryId", mulit: true, selectValue: supplier.productCategoryId ?? "" };
  const answer = await pick("corpPages/newAgentGoodOptions", query);
  const refusal = answer && categoryRefusal(draft, supplier, answer.data ?? [answer]);
  if (refusal?.toast) void toast(refusal.toast, "tips");
  if (refusal?.alert) alert(refusal.alert);
  return refusal ? undefined : answer;
}
