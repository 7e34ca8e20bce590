/** Adds or edits a prospect, in the layout of a prospective retailer or of a prospective general agent. */
import type { TemplateResult } from "lit-html";
import { type CustomerRecord, createProspect, getCustomer, updateCustomer } from "#areas/customers/customer";
import {
  type CustomerDraft,
  type CustomerFormQuery,
  editedDraft,
  newDraft,
  toRecord,
} from "#areas/customers/forms/draft";
import { CustomerRows } from "#areas/customers/forms/rows";
import { formPageView } from "#areas/customers/forms/view";
import { cancelRule } from "#areas/customers/lists";
import { isProspectiveRetailerTemplate, loadTemplateCode } from "#areas/customers/lookupTables";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { Saving } from "#core/saving";
import { currentOrganization } from "#core/user";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack } from "#screen/stack";

const LIST = "pages/clienteleProspective";

export default class ClienteleProspectiveAddedPage extends Page<
  CustomerFormQuery & { customerProDetail?: CustomerRecord }
> {
  private readonly edited = editedDraft(this.query, this.query.customerProDetail, " ");
  private readonly givenCode = this.edited?.channelTypeCode ?? this.query.templateId;

  private readonly template = loadedRecord(this, {
    load: async () => ({ code: await loadTemplateCode(this.query.channelId, this.givenCode) }),
  });

  private readonly form: PickerForm<CustomerDraft> = new PickerForm(this, {
    record: this.edited,
    defaults: {
      ispesticides: 0,
      isdistributor: 0,
      ...(!this.edited && {
        ...newDraft(
          this.query,
          ["linkman", "mobile", "years", "storeper", "workmoney", "yearsales"],
          ["parentCustomerId", "saleCustomerId"],
        ),
        pk_org: currentOrganization().organizationId,
      }),
    },
    sections: (row) => prospectSections(row, new CustomerRows(this, this.form, row), this.isRetailer),
  });

  private get isRetailer(): boolean {
    return isProspectiveRetailerTemplate(this.template.value?.code ?? this.givenCode);
  }

  private readonly saving = new Saving<CustomerRecord>({ read: getCustomer });

  view(): TemplateResult {
    return formPageView({
      title: (this.form.isNew ? "新增" : "编辑") + (this.isRetailer ? "潜在零售商" : "潜在总经销"),
      needs: this.template,
      form: this.form,
      save: { text: "保存", id: "saveCustomerProspective", onClick: () => this.save() },
    });
  }

  private save(): Promise<void> {
    return this.form.save((draft) =>
      this.edited ? this.update(toRecord(draft)) : this.create(toRecord(draft)),
    );
  }

  private async create(record: CustomerRecord): Promise<void> {
    await createProspect(record);
    void toast("保存成功", "success");
    await goBack({ url: LIST, force: true, query: { protype: this.query.protype } });
  }

  private async update(record: CustomerRecord): Promise<void> {
    await this.saving.send(record, updateCustomer);
    void toast("保存成功", "success");
    const query = { isEdit: true, protype: this.query.protype, customerId: record.id };
    await goBack({ url: "pages/clienteleProspectiveMessage", force: true, query });
  }

  override backRule(): BackRule {
    return cancelRule(LIST, this.query.fromPageUrl);
  }
}

/** The rows stand in the order of their checks. */
const prospectSections = (row: Rows<CustomerDraft>, shared: CustomerRows, isRetailer: boolean): Section[] => [
  {
    title: "基本信息",
    rows: [
      shared.name(),
      isRetailer
        ? shared.reference("saleCustomerId", "潜在上级经销商", { type: "parentPotentialCusts" })
        : shared.reference("parentCustomerId", "上级客户"),
      shared.marketArea(),
      shared.region(),
      shared.address("客户详细地址"),
      row.text("linkman", "联系人"),
      row.text("mobile", "联系电话", { keyboard: "tel" }),
    ],
  },
  {
    title: "更多信息",
    rows: [
      ...shared.figures(),
      ...(isRetailer ? shared.retailSwitches() : []),
      shared.photos("附件", "potentialClientType"),
    ],
  },
];
