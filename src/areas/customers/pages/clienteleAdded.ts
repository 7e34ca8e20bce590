/** Adds or edits a retailer, or converts a prospect into one. Retailers need no approval. */
import type { TemplateResult } from "lit-html";
import { type CustomerRecord, createCustomer, getCustomer, updateCustomer } from "#areas/customers/customer";
import { hasRequiredPictures } from "#areas/customers/customerPhotos";
import {
  type CustomerDraft,
  type CustomerFormQuery,
  editedDraft,
  newDraft,
  toRecord,
} from "#areas/customers/forms/draft";
import { CustomerRows } from "#areas/customers/forms/rows";
import { formPageView } from "#areas/customers/forms/view";
import { refreshList } from "#areas/customers/lists";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Rows, type Section } from "#blocks/pickerForm/pickerForm";
import { checkSavedId } from "#core/saveReply";
import { Saving } from "#core/saving";
import { currentOrganization } from "#core/user";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { goBack, reloadPage } from "#screen/stack";

interface RetailerFormQuery extends CustomerFormQuery {
  /** "true" for the schedule's quick add. */
  isFastAdd?: string;
  customerDetail?: CustomerRecord;
}

export default class ClienteleAddedPage extends Page<RetailerFormQuery> {
  private readonly edited = editedDraft(this.query, this.query.customerDetail, "");

  private readonly form: PickerForm<CustomerDraft> = new PickerForm(this, {
    record: this.edited,
    defaults: {
      ispesticides: 0,
      isdistributor: 0,
      ...(!this.edited && {
        ...newDraft(this.query, ["years", "storeper", "workmoney", "yearsales"], []),
        pk_org: currentOrganization().organizationId,
      }),
    },
    sections: (row, record) => retailerSections(row, new CustomerRows(this, this.form, row), record),
  });

  private readonly saving = new Saving<CustomerRecord>({ read: getCustomer });

  view(): TemplateResult {
    return formPageView({
      title: this.form.isNew ? "新增零售商" : "编辑零售商",
      form: this.form,
      save: { text: "保存", onClick: () => this.form.save((draft) => this.save(toRecord(draft))) },
    });
  }

  private save(record: CustomerRecord): Promise<unknown> {
    if (this.edited) return this.query.isapply ? this.convert(record) : this.update(record);
    return this.query.isFastAdd === "true" ? this.quickAdd(record) : this.create(record);
  }

  private async create(record: CustomerRecord): Promise<void> {
    await createCustomer(record);
    void toast("保存成功", "success");
    await this.showRetailers();
  }

  /** The detail takes the form's place, so that back can't lead to a second save. */
  private async quickAdd(record: CustomerRecord): Promise<void> {
    const { id } = checkSavedId(await createCustomer(record));
    void toast("保存成功", "success");
    const query = { ...this.listContext, customerId: id, fromPageUrl: "pages/clientele", isFastAdd: true };
    await reloadPage("pages/clienteleMessage", query);
  }

  private async update(record: CustomerRecord): Promise<void> {
    await this.saving.send({ ...record, persistStatus: "upd" }, updateCustomer);
    void toast("修改成功", "success");
    await goBack({
      url: "pages/clienteleMessage",
      force: true,
      query: { ...this.listContext, customerId: record.id },
    });
  }

  private async convert(record: CustomerRecord): Promise<void> {
    const { ispotential = 0, channelId } = this.query;
    const converted = { persistStatus: "upd", ispotential, state: 2, channelTypeId: channelId };
    await this.saving.send({ ...record, ...converted }, updateCustomer);
    void toast("修改成功", "success");
    refreshList("pages/clienteleProspective");
    await this.showRetailers();
  }

  private get listContext() {
    return { type: this.query.type, protype: this.query.protype };
  }

  private showRetailers(): Promise<boolean> {
    return goBack({
      url: "pages/clienteleRetail?listType=retailClientType",
      force: true,
      query: this.listContext,
    });
  }

  override backRule(): BackRule {
    const isFromList = samePage(this.query.fromPageUrl, "pages/clientele");
    return isFromList
      ? { action: () => goBack({ url: "pages/clientele", force: true, query: this.listContext }) }
      : {};
  }
}

const required = true;

/** The rows stand in the order of their checks. */
const retailerSections = (
  row: Rows<CustomerDraft>,
  shared: CustomerRows,
  record: CustomerDraft,
): Section[] => [
  {
    title: "基本信息",
    rows: [
      shared.name(),
      shared.reference("saleCustomerId", "上级总经销", { required }),
      shared.marketArea(),
      row.text("linkman", "联系人", { required }),
      row.text("mobile", "联系电话", { required, keyboard: "tel" }),
      shared.region(),
      shared.address("经营详细地址"),
      row.text("ext01", "代理区域", { required }),
    ],
  },
  {
    title: "更多信息",
    rows: [
      ...shared.figures(),
      row.picker("brand", "销售品牌", {
        pick: () => pick("corpPages/newAgentOptions", { type: "brandId" }),
        value: ({ text }) => text,
      }),
      ...shared.retailSwitches(),
      shared.photos("附件门店外景", "commonClientType", {
        required,
        error: !hasRequiredPictures(record.customerAttachs, "commonClientType") && "附件门店外景不能为空!",
      }),
    ],
  },
];
