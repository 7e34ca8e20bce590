/** How the promotion team's pages show a member. */
import { html } from "lit-html";
import { type ComponentQuery, isApplication } from "#areas/activities/componentPages";
import type { PromoteTeamMember } from "#areas/activities/team/teamMember";
import { dotted, orDash } from "#core/texts";
import { figure, yuan } from "#screen/helpers/amounts";
import type { RowOptions } from "#screen/views";

/** An application plans the figures that a summary reports. */
export const stageOf = (query: ComponentQuery): string => (isApplication(query) ? "预计" : "实际");

export const memberRow = (member: PromoteTeamMember): RowOptions => ({
  title: member.personName,
  after: html`<b class="num">${yuan(member.actualPrice)}</b>`,
  lines: [
    dotted(member.identityName, member.channelTypeName),
    `课时 ${figure(member.actualClassHour)} · 课时单价 ${orDash(yuan(member.lessionPrice))}`,
  ],
});
