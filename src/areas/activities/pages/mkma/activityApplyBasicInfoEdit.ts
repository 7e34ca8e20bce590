/** Creates an activity application, or edits its basic information. Policy, fee standard and brands are looked up. */
import { html, type TemplateResult } from "lit-html";
import { type Activity, isFactoryVisit, type TypeQuery } from "#areas/activities/activity";
import {
  type Application,
  listActivityTypes,
  saveApplication,
} from "#areas/activities/application/application";
import { newApplication, typeFlag } from "#areas/activities/application/newApplication";
import {
  applicantFields,
  BasicInfoRows,
  lookUpStandard,
  visitOptions,
  warnWithoutPolicy,
} from "#areas/activities/basicInfo/basicInfoRows";
import { getCustomerBrands, getPolicyOfDay } from "#areas/activities/basicInfo/standards";
import { loadedRecord } from "#blocks/loadedRecord";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { constant } from "#core/constant";
import { checkSavedId } from "#core/saveReply";
import { ServiceError } from "#core/service";
import { standdatefmt } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

export default class ActivityApplyBasicInfoEditPage extends Page<
  TypeQuery & { applyBase?: Application; junpPath?: string }
> {
  static override pageName = "ActivityApplyBasicInfoEdit";

  private type: TypeQuery = this.query;
  /** The host customer's market area, once a customer has been chosen here. */
  private marketId = "";

  private readonly form: PickerForm<Activity> = new PickerForm<Activity>(this, {
    record: this.query.applyBase,
    sections: (row, record) => this.sections(row, record),
    checks: (record, rows) => [rows("结束日期"), !record.merPolicyId && "活动政策不能为空"],
  });

  /** The form can't start without its type, so a failed lookup shows a retry in its place. */
  private readonly knownType = loadedRecord<TypeQuery>(this, {
    load: async () => (this.form.isNew && !this.query.activityTypeId ? specialActivity() : this.query),
    onLoad: (type) => {
      this.type = type;
      const start = this.form.isNew ? newApplication(type) : { persistStatus: "upd" };
      this.form.assign({ ...start, ...typeFlag(type), ...applicantFields() });
    },
  });

  private get isVisit(): boolean {
    return isFactoryVisit(this.type.activityTypeCode);
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: `${this.form.isNew ? "新增" : "编辑"}${this.type.activityTypeName ?? "活动申请"}` })}
      ${content(this.knownType.view(() => this.form.view()))}
      ${this.knownType.value && bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }

  private sections(row: Rows<Activity>, record: Activity) {
    const { isVisit } = this;
    const shared = new BasicInfoRows(row, record);
    return [
      [
        shared.day("beginDate", "开始日期", {
          required: this.form.isNew,
          onChange: () => this.lookUpPolicy(),
        }),
        shared.day("endDate", "结束日期", {
          required: "结束日期不能为空",
          error: standdatefmt(record.beginDate) > standdatefmt(record.endDate) && "开始日期不能大于结束日期",
        }),
        ...shared.policy(),
      ],
      [
        this.customerRow(row, record),
        !isVisit && shared.placeType({ required: "地点类型不能为空", onChange: () => this.lookUpStandard() }),
        row.text("place", "活动地点"),
        shared.attendance("预计人数", (typed) => (Number.isInteger(typed) ? typed : null), "0"),
        ...(isVisit ? [] : shared.sponsorship()),
        row.number("estimateCost", "预计费用", { unit: "元" }),
      ],
      [
        this.scopeRow(row, "brands", "brand", "品牌"),
        this.scopeRow(row, "productLines", "productLine", "产品线"),
      ],
      shared.tracking({ required: "跟踪开始日期或者结束日期不能为空" }),
      isVisit && shared.visit(),
      [row.textarea("remark", "备注")],
    ];
  }

  private customerRow(row: Rows<Activity>, record: Activity): Row {
    return row.picker("masterCustomerId", "主办客户", {
      required: !this.isVisit && "客户不能为空",
      name: "masterCustomerName",
      pick: () => pick("pages/mkma/activityChooseCustomer", { type: "customers" }),
      onPick: ({ code, marketAreaId }) => {
        record.masterCustomerCode = code;
        this.marketId = marketAreaId ?? "";
        this.lookUpStandard();
      },
      onChange: () =>
        this.form.lookup(["brandIds", "brandNames", "productLineIds", "productLineNames"], () =>
          getCustomerBrands(record.masterCustomerId),
        ),
    });
  }

  private scopeRow(
    row: Rows<Activity>,
    type: "brands" | "productLines",
    field: "brand" | "productLine",
    label: string,
  ): Row {
    return row.picker(`${field}Ids`, label, {
      required: `${label}不能为空`,
      name: `${field}Names`,
      pick: async () => {
        const chosen = (await pick("pages/mkma/activityBrandFilter", { type }))?.selectedJson;
        return (
          chosen && { id: chosen.map(({ id }) => id).join(), name: chosen.map(({ name }) => name).join() }
        );
      },
    });
  }

  private lookUpPolicy(): void {
    const { form } = this;
    const load = async () => {
      const policy = await getPolicyOfDay(this.type.policyTypeId, form.record.beginDate);
      return { ...policy, merPolicyId: policy.policyBaseId, merPolicyName: policy.merTopic };
    };
    form.lookup(
      ["merPolicyId", "merPolicyName", "merTopic", "merTarget", "trackBeginDate", "trackEndDate"],
      load,
      () => {
        warnWithoutPolicy(form.record);
        this.lookUpStandard();
      },
    );
    // Empties the former policy's standard while the new policy loads.
    this.lookUpStandard();
  }

  private lookUpStandard(): void {
    const key = { policyBaseId: this.form.record.merPolicyId, marketId: this.marketId };
    lookUpStandard(this.form, key, this.query.applyBase);
  }

  private save(): Promise<void> {
    return this.form.save(async (record) => {
      const application = { ...record, ...(this.isVisit && visitOptions(record)) };
      const reply = await saveApplication(application);
      const applyId = application.id || checkSavedId(reply).id;
      refreshPage("pages/mkma/activityApplyList");
      const query = { applyId, junpPath: this.query.junpPath, activityCode: this.type.activityTypeCode };
      await goBack({ url: "pages/mkma/activityApplyDetail", force: true, query });
    });
  }
}

/** The type for the schedule's shortcut, which opens the form without one. */
async function specialActivity(): Promise<TypeQuery> {
  const types = await listActivityTypes();
  const type = types.find(
    ({ activityTypeCode }) => String(activityTypeCode) === constant.ACTIVITYTYPE.THIRD_CONFERENCE,
  );
  if (!type) throw new ServiceError("business", { message: "没有可申请的活动类型" });
  return type;
}
