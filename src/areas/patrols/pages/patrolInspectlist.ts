/** The sign-ups of one terminal or named object, each leading to its execution bill. */
import { html, type TemplateResult } from "lit-html";
import {
  conditionFor,
  contextOf,
  type Enrolled,
  executionDay,
  listSignUps,
  nameOf,
  type SignUp,
  stateTag,
} from "#areas/patrols/signUp";
import { otherName } from "#areas/schedule/bill";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { pagedList } from "#blocks/list/pagedList";
import { dotted } from "#core/texts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, navbar } from "#screen/views";

export default class PatrolInspectListPage extends Page<Enrolled & { fromPageUrl?: string }> {
  private readonly condition = conditionFor(this.query);
  private readonly list = pagedList<SignUp>(this, {
    load: () => this.condition && listSignUps(this.condition),
    row: (signUp) => ({
      title: signUp.merTopic,
      after: stateTag(signUp),
      lines: [dotted(nameOf(signUp), otherName(nameOf(signUp), signUp)), executionDay(signUp)],
      onClick: signUp.sumInspectBaseId ? () => this.openInspectionDetail(signUp) : undefined,
    }),
    before: () => emptytip(),
    end: "loaded",
  });

  view(): TemplateResult {
    return html`${navbar({ title: "活动记录" })}${content(this.list.view())}`;
  }

  private openInspectionDetail(signUp: SignUp): Promise<void> {
    const {
      id,
      applySeniorTypeCode,
      applyBaseId,
      terminalStoreId,
      sumInspectBaseId,
      sumPotrolBaseId,
      applyObject,
    } = signUp;
    storeTerminalContext({ ...contextOf(signUp), terminalStoreId });
    return openPage("pages/activityVisitInspectionDetail", {
      id,
      applySeniorTypeCode,
      applyBaseId,
      terminalStoreId,
      sumInspectBaseId,
      sumPotrolBaseId,
      applyObject,
      pagefromurl: this.page.url,
    });
  }
}
