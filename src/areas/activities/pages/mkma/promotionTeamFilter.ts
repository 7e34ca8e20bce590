/** Picks a person of the policy's promotion team. */
import { html, type TemplateResult } from "lit-html";
import { listPolicyTeam, type PolicyTeamPerson } from "#areas/activities/team/teamMember";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { PickerPage } from "#blocks/optionPicker/pick";
import { dotted } from "#core/texts";
import { yuan } from "#screen/helpers/amounts";
import { content, navbar } from "#screen/views";

export default class PromotionTeamFilterController extends PickerPage<
  { policyBaseId?: string },
  PolicyTeamPerson
> {
  static override pageName = "PromotionTeamFilter";

  private readonly list = pagedList<PolicyTeamPerson>(this, {
    load: () => unpaged(() => listPolicyTeam(this.query.policyBaseId)),
    row: (person) => ({
      title: person.personName,
      after: yuan(person.lessionPrice) && `${yuan(person.lessionPrice)}/课时`,
      lines: [dotted(person.identityName, person.orgName)],
      arrow: false,
      onClick: () => this.handBack(person),
    }),
  });

  view(): TemplateResult {
    return html`${navbar({ title: "选择推广人员" })}${content(this.list.view())}`;
  }
}
