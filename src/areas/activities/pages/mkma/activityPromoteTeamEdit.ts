/** Adds a member to a promotion team, or edits one. */

import { html, type TemplateResult } from "lit-html";
import {
  type ComponentQuery,
  componentQuery,
  isApplication,
  returnTo,
} from "#areas/activities/componentPages";
import {
  newMember,
  PERSON_FIELDS,
  type PolicyTeamPerson,
  type PromoteTeamMember,
  priceOf,
  saveMember,
} from "#areas/activities/team/teamMember";
import { stageOf } from "#areas/activities/team/teamView";
import { pick } from "#blocks/optionPicker/pick";
import { PickerForm, type Row, type Rows } from "#blocks/pickerForm/pickerForm";
import { leadingNumber } from "#blocks/rowEditor/amounts";
import { checkSavedId } from "#core/saveReply";
import { yuan } from "#screen/helpers/amounts";
import { Page } from "#screen/page";
import { refreshPage } from "#screen/stack";
import { bottomBar, content, navbar } from "#screen/views";

/**
 * Picking a person and entering hours both feed the price, which the user can't type. Saving leads
 * to the member's detail page, not back to the page before.
 */
export default class ActivityPromoteTeamEdit extends Page<ComponentQuery & { teamData?: PromoteTeamMember }> {
  /**
   * Decided once, by whether a member was handed over, so the mode doesn't change while the form
   * is being filled in.
   */
  private readonly isNew = !this.query.teamData;
  private readonly inApplication = isApplication(this.query);

  /**
   * A new member starts from the defaults with the bill's ids laid over them. An existing one is
   * taken as handed over and gets no ids added.
   */
  private readonly form: PickerForm<PromoteTeamMember> = new PickerForm<PromoteTeamMember>(this, {
    record: this.query.teamData ?? { ...newMember(), ...this.billIds },
    sections: (row, member) => [
      this.personRows(row, member),
      this.lessonRows(row, member),
      [row.textarea("remark", "备注")],
    ],
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.isNew ? "添加推广人员" : "编辑推广人员" })}
      ${content(this.form.view())}
      ${bottomBar([{ text: "保存", onClick: () => this.save() }])}`;
  }

  /**
   * An application's member is tied to applyId alone, a summary's to sumApplyId and policyBaseId.
   */
  private get billIds(): PromoteTeamMember {
    const { applyId, sumApplyId, policyBaseId } = this.query;
    return isApplication(this.query) ? { applyId } : { sumApplyId, policyBaseId };
  }

  /**
   * The person can be chosen only while adding; for an existing member the row is read-only. Name,
   * phone and identity come from the chosen person and appear only when filled, so an untouched
   * new form shows just the code.
   */
  private personRows(row: Rows<PromoteTeamMember>, member: PromoteTeamMember): Row[] {
    return [
      row.picker("personCode", "人员编码", {
        required: "人员编码不能为空",
        readOnly: !this.isNew,
        pick: () => pick("pages/mkma/promotionTeamFilter", { policyBaseId: this.query.policyBaseId }),
        value: (person) => person.personCode,
        onPick: (person) => this.takePerson(person),
      }),
      ...Object.entries({ 姓名: member.personName, 联系电话: member.personPhone, 身份: member.identityName })
        .filter(([, value]) => value)
        .map(([label, value]) => row.readOnly(label, value)),
    ];
  }

  /**
   * Hours are checked twice with the same message: they must be present, and leadingNumber must
   * find a number in them. The unit price and the resulting cost are shown but can't be edited.
   * The customer type is required only in an application.
   */
  private lessonRows(row: Rows<PromoteTeamMember>, member: PromoteTeamMember): Row[] {
    const stage = stageOf(this.query);
    const noHours = `${stage}课时不能为空`;
    return [
      row.readOnly("课时单价", yuan(member.lessionPrice)),
      row.number("actualClassHour", `${stage}课时`, {
        required: noHours,
        error: leadingNumber(member.actualClassHour) === null && noHours,
        // Without a lesson price there is nothing to work the price out from.
        onChange: () => priceOf(member) && this.updatePrice(),
      }),
      row.readOnly(`${stage}费用`, yuan(member.actualPrice)),
      row.picker("channelTypeId", "客户类型", {
        required: this.inApplication && "客户类型不能为空",
        name: "channelTypeName",
        pick: () => pick("corpPages/newAgentGoodOptions", { type: "custBasetype", searchParams: {} }),
        // The picker row is bound to the type's id and name, so the code has to be stored
        // separately here.
        onPick: ({ code }) => this.form.assign({ channelTypeCode: code }),
      }),
    ];
  }

  /**
   * Fields the person lacks are set to an empty text and not skipped. If a first person has a
   * phone number and the second has none, the first one's number is cleared and doesn't stick to
   * the second. The price comes last because it is worked out from the record just changed.
   */
  private takePerson(person: PolicyTeamPerson): void {
    this.form.assign(Object.fromEntries(PERSON_FIELDS.map((field) => [field, person[field] ?? ""])));
    this.updatePrice();
  }

  /**
   * Called after a pick, this replaces the price even when none can be worked out, so the previous
   * person's price doesn't remain.
   */
  private updatePrice(): void {
    this.form.assign({ actualPrice: priceOf(this.form.record) });
  }

  private save = () =>
    this.form.save(async (member) => {
      const reply = await saveMember(member, this.inApplication);
      // An existing member keeps its id and the reply isn't checked for one. Only a new member
      // takes its id from the reply.
      const id = member.id || checkSavedId(reply).id;
      // The detail's back key shows the list without loading it again.
      refreshPage("pages/mkma/activityPromoteTeamList");
      // The saved member is handed over because an application's detail page can show it without
      // asking the service. Values from the reply win over those of the form, and the id is
      // written last so that neither can replace it.
      await returnTo("pages/mkma/activityPromoteTeamDetail", {
        ...componentQuery(this.query),
        id,
        activityProList: { ...member, ...reply, id },
      });
    });
}
