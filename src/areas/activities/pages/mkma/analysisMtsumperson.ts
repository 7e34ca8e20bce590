/** Enrols persons in an activity. */
import { html, type TemplateResult } from "lit-html";
import type { ComponentQuery } from "#areas/activities/componentPages";
import { confirmBar } from "#areas/activities/participants/confirmBar";
import {
  addParticipants,
  findPersons,
  type ParticipantPerson,
} from "#areas/activities/participants/participant";
import { pagedList } from "#blocks/list/pagedList";
import { listSearch } from "#blocks/search/listSearch";
import { Page } from "#screen/page";
import { goBack, refreshPage } from "#screen/stack";
import { content, navbar } from "#screen/views";

const SENT_FIELDS = [
  "personId",
  "personCode",
  "personName",
  "personPhone",
  "departmentId",
  "departmentCode",
  "departmentName",
] as const;

export default class AnalysisMtpersonController extends Page<ComponentQuery> {
  static override pageName = "AnalysisMtperson";

  private readonly search = listSearch(this, { placeholder: "请输入人员名称", clearSearches: false }, () =>
    this.list.reloadFromTop(),
  );

  private readonly list = pagedList<ParticipantPerson>(this, {
    load: () => findPersons({ channelTypeId: "", inputStr: this.search.keyword }),
    key: (person) => person.personId ?? person,
    row: (person) => ({
      title: person.personName,
      after: person.personPhone,
      lines: [person.departmentName],
    }),
    selecting: true,
    end: "loaded",
  });

  /** Loading the list again would lose the ticks. */
  override refresh(): void {}

  view(): TemplateResult {
    return html`
      ${navbar({ title: "选择人员" })}
      ${this.search.view()}
      ${content(this.list.view())}
      ${confirmBar(this.list, this.enrol)}`;
  }

  private enrol = (chosen: ParticipantPerson[]) =>
    this.write(async () => {
      const participants = chosen.map((person) => ({
        ...Object.fromEntries(SENT_FIELDS.map((field) => [field, person[field] ?? ""])),
        applyId: this.query.applyId,
      }));
      await addParticipants(participants);
      refreshPage("pages/mkma/activityParticipant");
      await goBack();
    });
}
