/** The detail page of an ERP application, and the pieces that the three details are laid out with. */
import { html, nothing } from "lit-html";
import { deleteBill, tellFailure } from "#areas/erp/actions";
import { type BillDetailLink, ErpApproval, type ErpApprovalSettings } from "#areas/erp/approval";
import type { ErpBill, ErpBillKind } from "#areas/erp/kind";
import { BillDetail, type DeleteSettings } from "#blocks/approval/billDetail";
import { constant } from "#core/constant";
import type { Maybe } from "#core/nullable";
import type { Numeric } from "#core/numbers";
import { authorization, currentRole, salesOrganization } from "#core/user";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import type { Page } from "#screen/page";
import { goBack, openPage, previousPage, refreshPage } from "#screen/stack";
import { facts, type Part } from "#screen/views";

interface ErpDetailSettings<Bill> extends ErpApprovalSettings {
  /** By default a deletion asks nothing. */
  delete?: Partial<DeleteSettings<Bill>>;
}

export function erpDetail<Bill extends ErpBill>(
  host: Page<BillDetailLink>,
  kind: ErpBillKind<Bill>,
  settings: ErpDetailSettings<Bill>,
): BillDetail<Bill, ErpApproval<Bill>> {
  const reload = () => {
    // The back key shows the pages below as they are, and they must not have the bill's former state.
    const opener = previousPage()?.url;
    if (opener) refreshPage(opener);
    if (!samePage(opener, kind.pages.list)) refreshPage(kind.pages.list);
    return detail.record.load();
  };
  const approval = new ErpApproval(host, kind, { ...settings, reload });
  const detail: BillDetail<Bill, ErpApproval<Bill>> = new BillDetail(
    host,
    {
      title: kind.name,
      ownerId: host.query.billId,
      // Without a key the list methods would answer somebody's first bill.
      load: async (key) => (key ? kind.load(key) : undefined),
      onLoad: (bill) => approval.show(bill),
      stateOf: (bill) => bill.fstatusflag,
      list: kind.pages.list,
      edit(bill) {
        const problem = editProblem(kind, bill);
        return problem ? toast(problem, "tips") : openPage(kind.pages.form, { isNew: "false", bill });
      },
      delete: {
        send: () => deleteBill(kind, detail.id),
        confirm: () => true,
        failed: (failure) => void tellFailure(failure, "删除失败:"),
        ...settings.delete,
      },
      ownerBack: "list",
      approverBack: "inbox",
    },
    approval,
  );
  host.addBackDefaults(() => ({ action: () => goBack(), button: { action: () => detail.back() } }));
  return detail;
}

/** Why the form can't edit a bill, if it can't. */
function editProblem<Bill extends ErpBill>(
  { indentType }: ErpBillKind<Bill>,
  bill: Bill,
): string | undefined {
  // The form of a credit application keeps the bill's own organisation, the others store the present one.
  if (indentType !== "creditApply" && isOfAnotherUnit(bill.pk_org))
    return "该单据属于其他事业部，请切换后再编辑";
  // The form holds one article, and would drop the others.
  if (indentType === "priceApply" && bill.bvos?.length) return "该单据有多个商品，请在电脑上编辑";
  return undefined;
}

/** True only if the user can switch to that business unit. */
const isOfAnotherUnit = (code: Maybe<string>): boolean =>
  Boolean(code) &&
  code !== salesOrganization().code &&
  (authorization().organizationList ?? []).some(
    ({ saleOrganizationCode, organizationCode }) => code === (saleOrganizationCode || organizationCode),
  );

/** A salesman knows the details already; those who approve need to see them. */
export const startsUnfolded = (): boolean => currentRole().roleCode !== constant.ROLECODE.SALESMAN;

export const moreFacts = (values: Record<string, Maybe<Numeric>>): Part => html`
  <details class="erp-more" open=${startsUnfolded() ? "" : nothing}>
    <summary>更多信息${icon("forward")}</summary>
    ${facts(values)}
  </details>`;
