/** Plans a visit to a customer on one screen: whom, what for, when, and a remark. */
import { html, type TemplateResult } from "lit-html";
import { type CustomerPlan, createCustomerPlan, customersNear } from "#areas/schedule/customerPlan";
import { plannedDayRow } from "#areas/schedule/plannedDayRow";
import { openDay } from "#areas/schedule/planPage";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm } from "#blocks/pickerForm/pickerForm";
import { type DateInput, toDate } from "#core/dates";
import { readJSON } from "#core/storage";
import { currentOrganization, department, type PlatformLoginData, person, userMarketArea } from "#core/user";
import type { Point } from "#phone/map/point";
import { getUserLocation } from "#phone/position";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { bottomBar, content, navbar } from "#screen/views";

const newPlan = (plannedTime?: DateInput): CustomerPlan => ({
  ...{ customerId: "", customerCode: "", customerName: "", subjectId: "", subjectName: "", remark: "" },
  plannedTime: toDate(plannedTime ?? "").getTime() || Date.now(),
  personId: person().id,
  personCode: person().code,
  personName: person().name,
  orgId: currentOrganization().organizationId,
  departmentId: department().id,
  marketId: userMarketArea().id ?? "",
  marketName: userMarketArea().name ?? "",
  userId: readJSON<PlatformLoginData>("userInfoStr")?.userId,
});

export default class ScheduleVisitDetailPage extends Page<{ plannedTime?: DateInput }> {
  static override pageName = "ScheduleVisitDetail";

  private readonly form: PickerForm<CustomerPlan> = new PickerForm<CustomerPlan>(this, {
    defaults: newPlan(this.query.plannedTime),
    sections: (row, plan) => [
      [
        row.picker("customerId", "客户", {
          required: "客户不能为空",
          name: "customerName",
          // Each customer has its own subjects.
          clears: plan.customerId ? ["subjectId", "subjectName"] : [],
          pick: () => pick("corpPages/newAgentGoodOptions", { type: "getCustomersList" }),
          onPick: ({ code }) => this.form.assign({ customerCode: code }),
        }),
        row.picker("subjectId", "拜访主题", {
          required: "主题不能为空",
          name: "subjectName",
          pick: () => this.pickSubjects(plan),
        }),
        plannedDayRow(row, plan),
        row.textarea("remark", "备注", { asksPermission: false }),
      ],
    ],
    checks: ({ customerId, subjectId, plannedTime }) => [
      [!customerId && "客户不能为空", !subjectId && "主题不能为空", !plannedTime && "时间不能为空"]
        .filter(Boolean)
        .join("<br>"),
    ],
  });

  private pickSubjects({ userId, personId, customerId, orgId }: CustomerPlan) {
    return pick("corpPages/newAgentGoodOptionsPost", {
      type: "getSubject",
      selectValue: { customerId },
      mulit: true,
      searchParams: { userId, personId, customerId, organizationId: orgId },
    });
  }

  protected locate(): Promise<Point> {
    return getUserLocation();
  }

  /** A single customer nearby is taken without asking. */
  private async takeNearby(): Promise<void> {
    const here = await this.locate().catch(() => undefined);
    if (!here) return void toast("定位失败，请开启定位后重试", "error");
    const near = await customersNear(here);
    const customer =
      near.length === 1
        ? near[0]
        : await pick("corpPages/newAgentGoodOptions", { type: "getNearcust", selectValue: here });
    if (!customer?.id) return;
    const customerName = "text" in customer ? customer.text : customer.name;
    const { customerId } = this.form.record;
    const isAnother = Boolean(customerId) && customerId !== customer.id;
    this.form.assign({
      ...{ customerId: customer.id, customerCode: customer.code, customerName },
      ...(isAnother && { subjectId: "", subjectName: "" }),
    });
  }

  private save(): Promise<void> {
    return this.form.save(async (plan) => {
      await createCustomerPlan(plan);
      toast("已保存", "success");
      await openDay(plan.plannedTime!);
    });
  }

  view(): TemplateResult {
    const nearby = { text: "附近客户", onClick: () => this.write(() => this.takeNearby()) };
    return html`
      ${navbar({ title: "拜访计划", right: [nearby] })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }
}
