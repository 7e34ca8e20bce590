/** The promotion team of an application or a summary. */
import { html, nothing, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import { type ComponentQuery, componentQuery, isApplication } from "#areas/activities/componentPages";
import {
  deleteMember,
  listApplicationTeam,
  listSummaryTeam,
  type PromoteTeamMember,
} from "#areas/activities/team/teamMember";
import { memberRow } from "#areas/activities/team/teamView";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { sumOf } from "#blocks/rowEditor/amounts";
import { totalLine } from "#blocks/rowEditor/rowEditor";
import { confirmCaution } from "#screen/dialogs";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, navbar, type Part } from "#screen/views";

/**
 * One test of where a member comes from governs both changes to the list: it takes the delete
 * action from that row and the add button from the whole page.
 */
export default class ActivityPromoteTeamList extends Page<ComponentQuery> {
  private readonly list = pagedList<PromoteTeamMember>(this, {
    // The service returns the team in one piece, so the totals below cover all of it and not just
    // a first page.
    load: () => unpaged(() => this.members()),
    row: (member) => ({ ...memberRow(member), onClick: () => this.open(member) }),
    actions: (member) =>
      this.isFromElsewhere(member)
        ? []
        : [{ text: "删除", kind: "danger", onClick: () => this.delete(member) }],
  });

  view(): TemplateResult {
    // A single member from elsewhere is enough to hide the button. With two rows from "APP" and
    // one from another source nobody can be added, though the two can still be deleted.
    const add = {
      text: "添加",
      hidden: !isFreeBill(this.query) || this.list.rows.some((member) => this.isFromElsewhere(member)),
      onClick: () => openPage("pages/mkma/activityPromoteTeamEdit", componentQuery(this.query)),
    };
    return html`${navbar({ title: "推广团队", right: [add] })}${content(this.list.view())}${this.totals()}`;
  }

  /**
   * A summary's team is looked up by both the application's and the summary's id, an application's
   * by applyId alone.
   */
  private members(): Promise<PromoteTeamMember[]> {
    const { applyId, sumApplyId } = this.query;
    return isApplication(this.query) ? listApplicationTeam(applyId) : listSummaryTeam(applyId, sumApplyId);
  }

  /** A summary's team that was begun on another platform is maintained there. */
  private isFromElsewhere(member: PromoteTeamMember): boolean {
    // A summary's member without any sourcePlat also counts as coming from elsewhere. In an
    // application the source isn't looked at.
    return !isApplication(this.query) && member.sourcePlat !== "APP";
  }

  /**
   * An empty team gets no bar. Two members with 2 and 3 hours at costs of 200 and 300 give 2
   * people, 5 hours and a cost of 500.
   */
  private totals(): Part {
    const { rows } = this.list;
    if (rows.length === 0) return nothing;
    const [hours, price] = [sumOf(rows, "actualClassHour"), sumOf(rows, "actualPrice")];
    return bottomBar([], totalLine({ 人数: rows.length, 课时合计: hours, 费用合计: yuan(price) }));
  }

  /**
   * Both the id and the member are passed because the detail page uses the member in an
   * application and requests it by id in a summary.
   */
  private open(member: PromoteTeamMember): void {
    void openPage("pages/mkma/activityPromoteTeamDetail", {
      ...componentQuery(this.query),
      id: member.id,
      activityProList: member,
    });
  }

  private async delete(member: PromoteTeamMember): Promise<void> {
    // The question comes before the write begins, so cancelling sends nothing.
    if (!(await confirmCaution("确认删除？"))) return;
    await this.write(async () => {
      await deleteMember(member, isApplication(this.query));
      // Reloading only after the deletion has succeeded keeps the removed member from being
      // fetched again. It isn't awaited, so the write ends without waiting for the new rows.
      void this.list.reload();
    });
  }
}
