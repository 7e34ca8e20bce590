/** The compact build plans a visit to a customer on one screen: whom, what for, when, and a remark. */

import { html, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { createCustomerPlan } from "#areas/schedule/customerPlan";
import ScheduleVisitAddPage from "#areas/schedule/pages/scheduleVisitAdd";
import { firstDay, type PlanQuery, terminalOf } from "#areas/schedule/planQuery";
import { pick } from "#blocks/optionPicker/pick";
import { format, toDate } from "#core/dates";
import { post } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { choiceText } from "#core/texts";
import { currentOrganization, person } from "#core/user";
import { dictate } from "#phone/dictation";
import { getUserLocation } from "#phone/position";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { type BackRule, Page, type Query } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack } from "#screen/stack";
import { bottomBar, content, formRow, navbar } from "#screen/views";

interface Opening {
  plannedTime?: number;
  customerId?: string;
  customerCode?: string;
  customerName?: string;
}

interface Choice {
  id?: string;
  code?: string;
  text?: string;
}

export default class CompactScheduleVisitAddPage extends Page<Opening> {
  /** This form plans for customers. Whoever brings a terminal or an order to change needs the other one. */
  static variantFor = (query: Query & PlanQuery) =>
    query.record || terminalOf(query) ? ScheduleVisitAddPage : undefined;

  private isChanged = false;

  /** The plan as the service takes it. */
  private Schedole = {
    userId: getValueFromLocalStorage("userId"),
    personId: person().id,
    personCode: person().code,
    personName: person().name,
    orgId: currentOrganization().organizationId,
    customerId: this.query.customerId ?? "",
    customerCode: this.query.customerCode ?? "",
    customerName: this.query.customerName ?? "",
    subjectId: "",
    subjectName: "",
    plannedTime: toDate(firstDay(this.query.plannedTime)).getTime(),
    remark: "",
  };

  override async pageInit(): Promise<void> {
    if (this.Schedole.customerId) await this.findSubject();
  }

  private change(changes: Partial<CompactScheduleVisitAddPage["Schedole"]>): void {
    Object.assign(this.Schedole, changes);
    this.isChanged = true;
    this.render();
  }

  /* ---------- What the user chooses ---------- */

  private async chooseCustomer(): Promise<void> {
    await this.take(await pick("corpPages/newAgentGoodOptions", { type: "getCustomersList" }));
  }

  private async chooseNearby(): Promise<void> {
    const selectValue = await getUserLocation().catch(() => undefined);
    if (!selectValue) return void toast("定位失败，请开启定位后重试", "error");
    await this.take(await pick("corpPages/newAgentGoodOptionsPost", { type: "getNearcust", selectValue }));
  }

  private async take(customer?: Choice): Promise<void> {
    if (!customer?.id) return;
    const { id, code = "", text = "" } = customer;
    const isAnother = id !== this.Schedole.customerId;
    this.change({ customerId: id, customerCode: code, customerName: text });
    if (isAnother) this.change({ subjectId: "", subjectName: "" });
    if (!this.Schedole.subjectId) await this.findSubject();
  }

  /** The first subject of the customer is the usual one, unless the user has chosen another meanwhile. */
  private async findSubject(): Promise<void> {
    const { customerId } = this.Schedole;
    const subjects = await post<{ id: string; name: string }[]>("HTTP_VISIT_GETSUBJECT", this.about);
    const [usual] = Array.isArray(subjects) ? subjects : [];
    if (!usual?.id || customerId !== this.Schedole.customerId || this.Schedole.subjectId) return;
    // `change` would mark this as the user's input, and leaving the page would ask about it.
    Object.assign(this.Schedole, { subjectId: usual.id, subjectName: usual.name ?? "" });
    this.render();
  }

  private get about() {
    const { userId, personId, customerId, orgId } = this.Schedole;
    return { userId, personId, customerId, organizationId: orgId };
  }

  private async chooseSubject(): Promise<void> {
    const query = { type: "getSubject", searchParams: this.about } as const;
    const subject = await pick("corpPages/newAgentGoodOptionsPost", query);
    if (subject?.id) this.change({ subjectId: subject.id, subjectName: subject.text });
  }

  private async chooseDay(): Promise<void> {
    const day = await pickDay({ title: "计划日期", value: format(this.Schedole.plannedTime, "yyyy-MM-dd") });
    if (day) this.change({ plannedTime: toDate(firstDay(day)).getTime() });
  }

  private async speak(event: Event): Promise<void> {
    const box = (event.currentTarget as HTMLElement).previousElementSibling as HTMLTextAreaElement;
    const words = await dictate({ continuous: true });
    // The user may have typed while speaking, so the remark is read after the dictation.
    this.change({ remark: this.Schedole.remark + words });
    box.focus();
  }

  private async save(): Promise<void> {
    const { customerId, subjectId, plannedTime } = this.Schedole;
    const missing = [!customerId && "客户不能为空", !subjectId && "主题不能为空"].filter(Boolean);
    if (missing.length > 0) return void toast(missing.join("<br>"), "tips");
    await createCustomerPlan(this.Schedole);
    this.isChanged = false;
    await toast("保存成功", "success");
    await goBack({ url: "pages/scheduleVisitIndex", force: true, query: { selectedDayId: plannedTime } });
  }

  /* ---------- The view ---------- */

  override backRule(): BackRule {
    return { ask: this.isChanged };
  }

  view(): TemplateResult {
    const { customerId, customerName, subjectId, subjectName, plannedTime, remark } = this.Schedole;
    const typed = (event: Event) => this.change({ remark: (event.target as HTMLTextAreaElement).value });
    return html`
      ${navbar({ title: "新增拜访", right: [{ icon: "locate", label: "附近客户", onClick: () => this.chooseNearby() }] })}
      ${content(html`
        <section class="block">
          ${formRow({ label: "客户", required: true, field: choiceText(customerId, customerName), onClick: () => this.chooseCustomer() })}
          ${formRow({ label: "拜访主题", required: true, field: choiceText(subjectId, subjectName), onClick: () => this.chooseSubject() })}
          ${formRow({ label: "计划日期", field: format(plannedTime, "yyyy-MM-dd"), onClick: () => this.chooseDay() })}
          ${formRow({
            label: "备注",
            wide: true,
            field: html`<span class="form-speech">
              <textarea rows="3" aria-label="备注" placeholder="请输入" .value=${live(remark)} @input=${typed}></textarea>
              <button type="button" class="form-button" aria-label="语音输入" @click=${(event: Event) => this.speak(event)}>${icon("voice")}</button>
            </span>`,
          })}
        </section>`)}
      ${bottomBar([{ text: "保存", onClick: () => this.write(() => this.save()) }])}`;
  }
}
