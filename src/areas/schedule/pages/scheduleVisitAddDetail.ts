/** Changes the day and the remark of a planned visit. */
import { html, type TemplateResult } from "lit-html";
import { type CustomerPlan, getCustomerPlan, updateCustomerPlan } from "#areas/schedule/customerPlan";
import { plannedDayRow } from "#areas/schedule/plannedDayRow";
import { loadedRecord } from "#blocks/loadedRecord";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { leavePage } from "#screen/leave";
import { Page } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

export default class ScheduleVisitAddDetailPage extends Page<{ scheduleId: string; customerId?: string }> {
  private readonly form = new PickerForm<CustomerPlan>(this, {
    sections: (row, plan) => [
      [
        row.readOnly("客户", plan.customerName),
        row.readOnly("拜访主题", plan.subjectName),
        plannedDayRow(row, plan),
        row.textarea("remark", "备注", { dictation: false }),
      ],
    ],
  });

  private readonly plan = loadedRecord(this, {
    load: () => getCustomerPlan(this.query.scheduleId),
    onLoad: (plan) => this.form.assign(plan),
  });

  private save(): Promise<void> {
    return this.form.save(async (plan) => {
      await updateCustomerPlan({ ...plan, remark: plan.remark ?? "" });
      const { scheduleId, customerId } = this.query;
      await goBack({ url: "pages/scheduleVisitMessage", force: true, query: { scheduleId, customerId } });
    });
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "编辑拜访计划" })}
      ${content(this.plan.view(() => this.form.view()))}
      ${bottomBar([
        { text: "取消", kind: "plain", onClick: () => leavePage() },
        { text: "保存", hidden: !this.plan.value, onClick: () => this.save() },
      ])}`;
  }
}
