/** Raises or edits a customer application, or converts a prospect into one. Saving it starts its approval too. */
import type { TemplateResult } from "lit-html";
import { customerApplicationApproval } from "#areas/customers/approval";
import {
  type CustomerRecord,
  createApplication,
  getCustomer,
  updateCustomer,
} from "#areas/customers/customer";
import { applicationSections, CHECK_ORDER } from "#areas/customers/forms/applicationSections";
import { type ScopeBlock, toScopeBlock, toScopeRow } from "#areas/customers/forms/businessScope";
import { hasSpecialInvoice } from "#areas/customers/forms/checks";
import {
  type CustomerDraft,
  type CustomerFormQuery,
  editedDraft,
  newDraft,
  toRecord,
} from "#areas/customers/forms/draft";
import { CustomerRows } from "#areas/customers/forms/rows";
import { scopeSections } from "#areas/customers/forms/scopeSections";
import { formPageView } from "#areas/customers/forms/view";
import { cancelRule, refreshList } from "#areas/customers/lists";
import { brandTable, productLineTable } from "#areas/customers/lookupTables";
import { startApproval } from "#blocks/approval/workflow";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { SaveThenSubmit } from "#blocks/saveThenSubmit";
import { isSessionEnd } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { currentOrganization, person } from "#core/user";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";

const LIST = "pages/clienteleApply";

export default class ClienteleApplyAddedPage extends Page<
  CustomerFormQuery & { customerProDetail?: CustomerRecord }
> {
  private readonly edited = editedDraft(this.query, this.query.customerProDetail, "");
  private readonly isConversion = Boolean(this.edited && this.query.isapply);
  private readonly invoice = { isSpecial: hasSpecialInvoice(this.edited ?? {}) };

  private readonly tables = loadedRecord(this, {
    load: async () => {
      const [brand, prodline] = await Promise.all([brandTable(), productLineTable()]);
      return { brand, prodline };
    },
  });

  private readonly form: PickerForm<CustomerDraft> = new PickerForm(this, {
    record: this.edited,
    defaults: this.edited
      ? { scopes: rowsOf(this.edited.customerAreas).map(toScopeBlock) }
      : {
          ...newDraft(this.query, ["phone", "bank", "bankAccount"], ["custBasetype", "parentCustomerId"]),
          customerLevelId: "99",
          scopes: [this.newBlock()],
        },
    sections: (row, record) => [
      ...applicationSections(row, new CustomerRows(this, this.form, row), record, this.invoice),
      ...scopeSections(row, { form: this.form, tables: this.tables.value!, newBlock: () => this.newBlock() }),
    ],
    checks: (_record, rows) => [rows(...CHECK_ORDER)],
  });

  private readonly saving = new SaveThenSubmit<CustomerRecord>({
    create: createApplication,
    update: updateCustomer,
    submit: ({ id, code }) => {
      const { process, startComment } = customerApplicationApproval;
      return startApproval({ process, comment: startComment, id, code });
    },
    read: getCustomer,
    onSaved: () => this.isConversion && refreshList("pages/clienteleProspective"),
    // The stored application is free; editing it submits it again.
    onSubmitFailure: (failure) => !isSessionEnd(failure) && goBack({ url: LIST, force: true }),
  });

  view(): TemplateResult {
    return formPageView({
      title: this.form.isNew ? "新增客户申请单" : "编辑客户申请单",
      needs: this.tables,
      form: this.form,
      save: { text: "保存并提交", onClick: () => this.save() },
    });
  }

  /** A new block's salesman is the user, except when a stored application is being edited. */
  private newBlock(): ScopeBlock {
    const isEdit = this.edited && !this.isConversion;
    return toScopeBlock(isEdit ? {} : { staffUserId: person().id, staffUserName: person().name });
  }

  private toApplication(draft: CustomerDraft): CustomerRecord {
    const { channelId = draft.channelTypeId, ispotential = 0 } = this.query;
    return {
      ...toRecord(draft),
      customerAreas: draft.scopes?.map((block) => toScopeRow(block, this.tables.value!)),
      organizationId: currentOrganization().organizationId,
      channelTypeId: channelId,
      countryId: "CN",
      countryName: "中国",
      ext02: getValueFromLocalStorage("usercode"),
      ...(this.isConversion && { ownerId: person().id, isapplied: 1, ispotential, state: 0 }),
    };
  }

  private save(): Promise<void> {
    return this.form.save(async (draft) => {
      const { id } = await this.saving.submit(this.toApplication(draft));
      void toast("提交成功", "success");
      if (this.form.isNew) return goBack({ url: `${LIST}?listType=applyClientType`, force: true });
      refreshList(LIST);
      return goBack({ url: `pages/clienteleApplyMessage?customerId=${encodeURIComponent(id)}`, force: true });
    });
  }

  override backRule(): BackRule {
    return cancelRule(LIST, this.query.fromPageUrl);
  }
}
