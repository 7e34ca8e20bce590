/** The rows that the application, retailer and prospect forms share. */
import {
  type CustomerPhotoKind,
  CustomerPhotos,
  toAttachments,
  toPictures,
} from "#areas/customers/customerPhotos";
import { ageProblem, digitsProblem } from "#areas/customers/forms/checks";
import type { CustomerDraft } from "#areas/customers/forms/draft";
import { getCompany, type RegistryCompany } from "#areas/customers/registry";
import type { ReferPickerResult } from "#blocks/optionPicker/answer";
import { pick } from "#blocks/optionPicker/pick";
import type { RowSettings } from "#blocks/pickerForm/field";
import type { PickerForm, Row, Rows } from "#blocks/pickerForm/pickerForm";
import { isMissing } from "#core/texts";
import { toast } from "#screen/dialogs";
import type { Page } from "#screen/page";

type Settings = RowSettings<CustomerDraft>;

/** Each reference field with the field that holds its name. */
const NAME_FIELDS = {
  custBasetype: "custBasetypeName",
  taxtypeId: "taxtypeName",
  parentCustomerId: "parentCustomerName",
  saleCustomerId: "saleCustomerName",
} as const;

interface ReferenceSettings extends Settings {
  /** The option picker's kind, where it isn't the field's name. */
  type?: string;
  onPick?: (answer: ReferPickerResult) => void;
}

interface NameSettings {
  /** The fields that a registered company fills; only the name by default. */
  fill?: (company: RegistryCompany) => CustomerDraft;
  /** Refuses to search for an empty name. */
  needsName?: boolean;
}

export class CustomerRows {
  constructor(
    private readonly page: Page<object>,
    private readonly form: PickerForm<CustomerDraft>,
    private readonly row: Rows<CustomerDraft>,
  ) {}

  private get record(): CustomerDraft {
    return this.form.record;
  }

  name(settings: NameSettings = {}): Row {
    const button = { icon: "search", label: "工商信息查询", onClick: () => this.lookUp(settings) };
    return this.row.text("name", "客户名称", { required: true, button });
  }

  private async lookUp({
    fill = ({ corpname }) => ({ name: corpname }),
    needsName,
  }: NameSettings): Promise<void> {
    const name = this.record.name ?? "";
    if (needsName && isMissing(name)) return void toast("请输入正确的客户信息", "error");
    const answer = await pick("pages/clienteNameDetail", { name });
    if (!answer) return;
    await this.form.fill(async () => fill((await getCompany(answer.params)) ?? {}));
  }

  reference(
    field: keyof typeof NAME_FIELDS,
    label: string,
    { type = field, ...settings }: ReferenceSettings = {},
  ): Row {
    const name = NAME_FIELDS[field];
    const id = this.record[field];
    return this.row.picker(field, label, {
      name,
      clears: field === "saleCustomerId" ? ["saleCustomerCode"] : [],
      pick: () => pick("corpPages/newAgentOptions", { type, selectValue: id ? { id } : undefined }),
      ...settings,
    });
  }

  marketArea(): Row {
    const { marketAreaId } = this.record;
    const originId = this.form.isNew ? undefined : marketAreaId;
    return this.row.picker("marketAreaId", "区域市场", {
      required: true,
      name: "marketAreaName",
      clears: ["marketAreaCode"],
      pick: async () => (await pick("pages/regionalmarket", { originId }))?.params,
    });
  }

  region(): Row {
    return this.row.picker("addr", "省市区", {
      required: true,
      pick: () => pick("corpPages/selectAddress", {}),
      value: ({ fullName }) => fullName,
      onPick: ({ value: [provinceId, cityId, countyId, townId], fullName }) => {
        const [provinceName, cityName, countyName, townName = ""] = fullName.split(" ");
        // Only the compact build's picker offers towns. Without a new town the stored one is cleared, as it may lie in
        // another county.
        const town = { townId: townId ?? (this.record.townId ? null : undefined), townName };
        const ids = { provinceId, cityId, countyId: countyId ?? null };
        this.form.assign({ ...ids, provinceName, cityName, countyName, ...town });
      },
    });
  }

  address(label: string): Row {
    const button = { icon: "place", label: "在地图上选择", onClick: () => this.locate() };
    return this.row.text("detailAddr", label, { required: true, grows: true, button });
  }

  private async locate(): Promise<void> {
    const place = await pick("pages/adjustposition", { fromPageUrl: this.page.page.url, isAdjust: true });
    if (!place) return;
    const { lng: longitude, lat: latitude, address: detailAddr } = place;
    await this.form.fill(async () => ({ longitude, latitude, detailAddr }));
  }

  photos(label: string, customerType: CustomerPhotoKind, settings: Settings = {}): Row {
    const { count } = new CustomerPhotos(toPictures(this.record.customerAttachs), customerType);
    return this.row.picker("customerAttachs", label, {
      placeholder: "请上传",
      text: count ? `${count} 张` : "",
      pick: () =>
        pick("corpPages/uploadPic", { files: toPictures(this.record.customerAttachs), customerType }),
      value: ({ files }) => toAttachments(files),
      ...settings,
    });
  }

  /** The figures of a retailer or a prospect, none of them required. */
  figures(): Row[] {
    const digits = (field: "storeper" | "workmoney" | "yearsales", label: string) =>
      this.row.number(field, label, { error: digitsProblem(this.record[field], label) });
    return [
      this.row.number("years", "年龄", { error: ageProblem(this.record.years) }),
      digits("storeper", "店员人数"),
      digits("workmoney", "流动资金"),
      digits("yearsales", "年销量"),
    ];
  }

  retailSwitches(): Row[] {
    return [this.row.switch("ispesticides", "是否经营农药"), this.row.switch("isdistributor", "是否配送")];
  }
}
