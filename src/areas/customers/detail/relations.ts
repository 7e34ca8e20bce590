/** Links to a customer's contacts and to the business relations between him and the company. */
import type { Customer } from "#areas/customers/customer";
import { openPage } from "#screen/stack";
import { listRow, type Part, rows, section } from "#screen/views";

export function relations({ customerContacts, customerManagerRelations }: Customer): Part {
  const link = (
    title: string,
    list: Customer["customerContacts" | "customerManagerRelations"],
    onClick: () => void,
  ) => (list?.length ? [listRow({ title, after: list.length, onClick })] : []);
  const found = [
    ...link("联系人", customerContacts, () => openPage("pages/varnholt/contactPerson", { customerContacts })),
    ...link("业务关系", customerManagerRelations, () =>
      openPage("pages/varnholt/clienteleBusiness", { customerManagerRelations }),
    ),
  ];
  return found.length ? section("", rows(found)) : "";
}
