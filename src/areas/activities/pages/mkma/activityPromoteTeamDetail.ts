/** One member of a promotion team. */
import { html, type TemplateResult } from "lit-html";
import { isFreeBill } from "#areas/activities/activity";
import {
  type ComponentQuery,
  componentQuery,
  isApplication,
  returnTo,
} from "#areas/activities/componentPages";
import {
  getSummaryMember,
  listApplicationTeam,
  type PromoteTeamMember,
} from "#areas/activities/team/teamMember";
import { stageOf } from "#areas/activities/team/teamView";
import { loadedRecord } from "#blocks/loadedRecord";
import { yuan } from "#screen/helpers/amounts";
import { type BackRule, Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, facts, navbar, type Part, section } from "#screen/views";

type Query = ComponentQuery & {
  id?: string;
  /** The member; an application's members have no detail service. */
  activityProList?: PromoteTeamMember;
};

export default class ActivityPromoteTeamDetail extends Page<Query> {
  private readonly member = loadedRecord<PromoteTeamMember>(this, {
    // A summary's member is requested by id, even if the opener passed one along; only an
    // application uses the given member.
    load: async () => (isApplication(this.query) ? this.plannedMember() : getSummaryMember(this.query.id)),
  });
  /** What the opener has loaded. It is shown once; later loads ask the service. */
  private given = this.query.activityProList;

  /**
   * The first load may have used up the given member, so in an application a refresh looks the
   * member up in the team again.
   */
  override refresh(): void {
    void this.member.load();
  }

  private async plannedMember(): Promise<PromoteTeamMember | undefined> {
    const { given, query } = this;
    // Cleared before it is returned, so that the next load can't show the same outdated copy.
    this.given = undefined;
    if (given) return given;
    // Ids are compared as text because the query's may be a string where the service sends a
    // number: 12 and "12" match. Without a match the result is undefined.
    return (await listApplicationTeam(query.applyId)).find(
      (member) => String(member.id) === String(query.id),
    );
  }

  view(): TemplateResult {
    // The button waits for the member, which the edit page needs, and stays hidden for a bill that
    // isn't free.
    const edit = {
      text: "编辑",
      hidden: !this.member.value || !isFreeBill(this.query),
      onClick: () => this.edit(),
    };
    return html`
      ${navbar({ title: "推广人员详情", right: [edit] })}
      ${content(this.member.view((member) => this.sections(member)))}`;
  }

  /**
   * Back leads to the team list and not to the previous page, which matters after a save, when the
   * edit page has led here.
   */
  override backRule(): BackRule {
    return {
      button: { action: () => returnTo("pages/mkma/activityPromoteTeamList", componentQuery(this.query)) },
    };
  }

  /**
   * The edit page takes the presence of teamData as the sign that a member is being edited and not
   * added.
   */
  private edit(): Promise<void> {
    return this.member.withLatest((teamData) =>
      openPage("pages/mkma/activityPromoteTeamEdit", { ...componentQuery(this.query), teamData }),
    );
  }

  /**
   * Both stages read the same two fields, actualClassHour and actualPrice; only their labels
   * change with the stage.
   */
  private sections(member: PromoteTeamMember): Part {
    const stage = stageOf(this.query);
    const person = facts({
      人员编码: member.personCode,
      联系电话: member.personPhone,
      身份: member.identityName,
      所属组织: member.orgName,
      客户类型: member.channelTypeName,
    });
    const lessons = facts({
      课时单价: yuan(member.lessionPrice),
      [`${stage}课时`]: member.actualClassHour,
      [`${stage}费用`]: yuan(member.actualPrice),
      备注: member.remark,
    });
    return [section(member.personName, person), section("课时费用", lessons)];
  }
}
