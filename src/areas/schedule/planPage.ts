/** What the plan forms for terminals and dealers share: the day, rows that plan by one tap, and the ways out. */
import { html, type TemplateResult } from "lit-html";
import { firstDay, type PlanQuery } from "#areas/schedule/planQuery";
import { isToday, SCHEDULE, type Side, VISIT_PAGES } from "#areas/visits/visit";
import type { PagedListSettings } from "#blocks/list/pagedList";
import { tick } from "#blocks/list/row";
import { type DateInput, eightOnDay, format } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { type FailureKind, ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { pickDay } from "#screen/pickers";
import { goBack } from "#screen/stack";
import { formRow, type RowOptions } from "#screen/views";

type Choice = Nullable<{ name: string }>;

export abstract class PlanPage<Q extends Pick<PlanQuery, "plannedTime" | "homePageUrl">> extends Page<Q> {
  protected abstract readonly side: Side;
  protected date = firstDay(this.query.plannedTime);
  private chosen?: Choice;

  protected onDayChange?(): void;

  protected plannedAt(): number {
    return eightOnDay(this.date);
  }

  /** A visit that is only being changed keeps its day, `fixed`. */
  protected dayRow(fixed?: Maybe<DateInput>): TemplateResult {
    return formRow({
      label: "计划日期",
      field: html`<span class="num">${fixed ? format(fixed, "yyyy-MM-dd") : this.date}</span>`,
      onClick: fixed ? undefined : () => void this.chooseDay(),
    });
  }

  private async chooseDay(): Promise<void> {
    const day = await pickDay({ title: "计划日期", value: this.date });
    if (!day || firstDay(day) === this.date) return;
    this.date = firstDay(day);
    this.onDayChange?.();
    this.render();
  }

  protected listSettings(text: string): Pick<PagedListSettings<Choice>, "rowsDependOn" | "pull" | "empty"> {
    return { rowsDependOn: () => [this.chosen], pull: false, empty: { text } };
  }

  protected row(choice: Choice & Nullable<{ id: string }>, plan: () => Promise<void>): RowOptions {
    const onClick = () =>
      this.write(() => {
        if (!choice.id) return toast("主题不能为空", "tips");
        this.chosen = choice;
        // Midnight may have passed since the form was opened.
        this.date = firstDay(this.date);
        return plan();
      });
    return { title: choice.name, select: tick(choice === this.chosen), arrow: false, onClick };
  }

  /** Today's visit opens at once; any other waits on the schedule of its day. */
  protected async showSaved(id: Maybe<string>, visitDate: DateInput): Promise<void> {
    await toast("保存成功", "success");
    await (id && isToday(visitDate) ? this.openVisit(id, visitDate) : openDay(visitDate));
  }

  protected async openVisit(scheduleId: string, plannedTime: DateInput): Promise<void> {
    const { homePageUrl } = this.query;
    const query = { plannedTime, scheduleId, homePageUrl, visitAddpageUrl: this.page.url };
    await goBack({ url: VISIT_PAGES[this.side].live, force: true, query });
  }
}

export const openDay = (selectedDayId: DateInput): Promise<boolean> =>
  goBack({ url: SCHEDULE, force: true, query: { selectedDayId } });

/** Replaces the service's message with the form's own, for one kind of failure or for all. */
export const saying =
  (msg: string, only?: FailureKind) =>
  (failure: unknown): never => {
    const isMeant =
      failure instanceof ServiceError && (only ? failure.kind === only : failure.kind !== "session");
    throw isMeant ? new ServiceError("business", { msg }) : failure;
  };
