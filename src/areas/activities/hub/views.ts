/** What the hubs show alike: the head, links, and the facts of the first tab. */

import { html, nothing } from "lit-html";
import { type Activity, VISIT_OPTIONS, type VisitOption } from "#areas/activities/activity";
import { showActivityQrCode } from "#areas/activities/hub/qrCode";
import type { PromoteTeamMember } from "#areas/activities/team/teamMember";
import { sumOf } from "#blocks/rowEditor/amounts";
import { isOn } from "#core/nullable";
import { grouped, yuan } from "#screen/helpers/amounts";
import { period } from "#screen/helpers/dates";
import { fact, knownFacts, type Part, section, type Tone, tag } from "#screen/views";

const STATUSES: Partial<Record<string, [text: string, tone: Tone]>> = {
  0: ["自由态", "grey"],
  1: ["审批中", "orange"],
  2: ["审批通过", "green"],
  3: ["审批不通过", "red"],
};

export function statusTag({ approveStatus }: Activity): Part {
  const status = STATUSES[String(approveStatus)];
  return status ? tag(...status) : nothing;
}

export const linkButton = (text: string, onClick: () => unknown): Part =>
  html`<button type="button" class="hub-link" @click=${onClick}>${text}</button>`;

export function hubHead(record: Activity): Part {
  const { merTopic, billCode, qrCode } = record;
  return html`
    <div class="hub-head">
      <div>
        <h2>${merTopic}</h2>
        <p>${statusTag(record)}<span class="num">${billCode}</span></p>
      </div>
      ${
        qrCode
          ? html`<button type="button" class="hub-qr-button" @click=${() => showActivityQrCode(merTopic, qrCode)}>
              <img alt="" src="data:image/png;base64,${qrCode}" />签到码
            </button>`
          : nothing
      }
    </div>`;
}

export const teamFigures = (members: PromoteTeamMember[]) => ({
  人数: members.length,
  费用: yuan(sumOf(members, "actualPrice")),
});

interface BasicInfoOptions {
  isVisit: boolean;
  /** A summary's attendance is the actual one. */
  isSummary?: boolean;
  edit: false | (() => unknown);
}

/** The basic information of an application or a summary. */
export function basicInfo(record: Activity, { isVisit, isSummary, edit }: BasicInfoOptions): Part {
  const attendance = { [isSummary ? "实际人数" : "预计人数"]: grouped(record.estimateAttendCount) };
  const general = knownFacts({
    活动日期: period(record.beginDate, record.endDate),
    活动政策: record.merPolicyId && (record.merPolicyName || record.merPolicyTopic),
    活动目标: record.merTarget,
    主办客户: record.masterCustomerName,
    ...(isVisit ? { 客户类型: record.channelTypeName } : { 地点类型: record.placeTypeName }),
    活动地点: record.place,
    ...attendance,
    ...(!isVisit && { 人均标准: yuan(record.feePerPerson), 赞助额度: yuan(record.sponsorLimit) }),
    预计费用: yuan(record.estimateCost),
    实际费用: isSummary ? yuan(record.actualCost) : "",
    品牌: record.brandNames,
    产品线: record.productLineNames,
    销量跟踪: period(record.trackBeginDate, record.trackEndDate),
    备注: record.remark,
  });
  return [
    section("活动信息", general, edit ? linkButton("编辑", edit) : nothing),
    isVisit ? section("参观安排", visitFacts(record)) : nothing,
  ];
}

function visitFacts(record: Activity): Part {
  const options = Object.entries(VISIT_OPTIONS).map(([field, label]) =>
    fact(label, isOn(record[field as VisitOption]) ? "是" : "否"),
  );
  const demands = knownFacts({
    培训内容: record.trainContent,
    少数民族: record.minority,
    合影数量: record.photoDemand,
    餐饮需求: record.cateringDemand,
    住宿需求: record.accommodationDemand,
    会议需求: record.conferenceDemand,
  });
  return [options, demands];
}
