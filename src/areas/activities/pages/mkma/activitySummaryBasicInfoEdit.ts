/** Creates the summary of an approved application, or edits its basic information. The service does all the checking. */
import { html, type TemplateResult } from "lit-html";
import {
  type Activity,
  isFactoryVisit,
  type SummaryTypeQuery,
  type TypeQuery,
} from "#areas/activities/activity";
import type { Application } from "#areas/activities/application/application";
import {
  applicantFields,
  BasicInfoRows,
  lookUpStandard,
  visitOptions,
  warnWithoutPolicy,
} from "#areas/activities/basicInfo/basicInfoRows";
import { getPolicyOfDay } from "#areas/activities/basicInfo/standards";
import { newSummary } from "#areas/activities/summary/newSummary";
import { getSummary, type Summary, saveSummary } from "#areas/activities/summary/summary";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import { Saving } from "#core/saving";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

interface Query extends TypeQuery, SummaryTypeQuery {
  applyId?: string;
  /** With `basetype` "edit" the summary, otherwise the application that it starts from. */
  applyDetail?: Application | Summary;
  basetype?: string;
  junpPath?: string;
}

export default class ActivitySummaryBasicInfoEditPage extends Page<Query> {
  private readonly isEditing = this.query.basetype === "edit" && Boolean(this.query.applyDetail);
  private readonly isVisit = isFactoryVisit(this.query.activityTypeCode);

  private readonly summary: Summary = {
    ...(this.isEditing ? this.query.applyDetail : newSummary(this.query.applyDetail ?? {}, this.query)),
    ...applicantFields(),
    plannedTime: Date.now(),
  };

  private readonly form: PickerForm<Activity> = new PickerForm<Activity>(this, {
    record: this.summary,
    sections: (row, record) => this.sections(row, record),
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.isEditing ? "编辑活动总结" : "新增活动总结" })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }

  private sections(row: Rows<Activity>, record: Activity) {
    const { isVisit, isEditing: readOnly, summary } = this;
    const shared = new BasicInfoRows(row, record);
    const standard = { policyBaseId: summary.policyBaseId, marketId: summary.saleMarketId };
    return [
      [
        shared.day("beginDate", "开始日期", { onChange: () => this.lookUpPolicy() }),
        shared.day("endDate", "结束日期"),
        ...shared.policy(),
      ],
      [
        this.customerRow(row, record),
        !isVisit && shared.placeType({ readOnly, onChange: () => lookUpStandard(this.form, standard) }),
        row.text("place", "活动地点"),
        shared.attendance("实际人数", Math.trunc),
        ...(isVisit ? [] : shared.sponsorship()),
        row.number("actualCost", "实际费用", { unit: "元" }),
      ],
      shared.tracking(),
      isVisit && shared.visit(),
    ];
  }

  private customerRow(row: Rows<Activity>, record: Activity): Row {
    const searchParams = { "search_EQ_marketArea.id": record.saleMarketId };
    return row.picker("masterCustomerId", "主办客户", {
      readOnly: this.isEditing,
      name: "masterCustomerName",
      pick: () => pick("corpPages/newAgentGoodOptions", { type: "customers", searchParams }),
      onPick: ({ code }) => Object.assign(record, { masterCustomerCode: code }),
    });
  }

  /** The fee standard stays that of the application's policy. */
  private lookUpPolicy(): void {
    const { form } = this;
    const load = async () => {
      const policy = await getPolicyOfDay(this.query.policyTypeId, form.record.beginDate);
      return { ...policy, merPolicyId: policy.id, merPolicyName: policy.policyTopic };
    };
    form.lookup(["merPolicyId", "merPolicyName", "merTopic", "merTarget"], load, () =>
      warnWithoutPolicy(form.record),
    );
  }

  /** An application has one summary at most. */
  private readonly saving = new Saving<Summary>({
    find: () => getSummary(this.query.applyId ?? ""),
    sendsAll: true,
  });

  private save(): Promise<void> {
    const { applyId, junpPath } = this.query;
    return this.form.save(async (record) => {
      const numbers = {
        actualCost: leadingNumber(record.actualCost),
        photoDemand: leadingNumber(record.photoDemand),
      };
      const summary = { ...record, ...numbers, ...(this.isVisit && visitOptions(record)) };
      await this.saving.send(summary, saveSummary);
      void toast("保存成功!", "success");
      refreshPage("pages/mkma/activityApplyList");
      await goBack({ url: "pages/mkma/activitySummaryDetail", force: true, query: { applyId, junpPath } });
    });
  }
}
