/** One activity, with the ways to its sign-ups, its programme and its closing report. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  CLASS_NAMES,
  getActivity,
  STATUS,
  TERMINAL,
  takesSignUps,
  VISIT_FACTORY,
} from "#areas/execution/activity";
import { isFromPatrolList, openNewSignUp } from "#areas/execution/signUp";
import { heading, statusTag } from "#areas/execution/views";
import type { Activity } from "#areas/patrols/activity";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { isPatrol } from "#core/user";
import { toast } from "#screen/dialogs";
import { grouped, yuan } from "#screen/helpers/amounts";
import { period } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, knownFacts, listRow, navbar, type Part, rows, section } from "#screen/views";

interface Query {
  /** The activity's id, under either name. */
  applyId?: Maybe<string>;
  activityId?: Maybe<string>;
  activityCode?: Maybe<string>;
  fromPageUrl?: string;
  junpPath?: Maybe<string>;
}

export default class VHActivityDetailPage extends Page<Query> {
  static override pageName = "VHActivityDetailController";

  private readonly activityId = this.query.applyId || this.query.activityId;
  private readonly activity = loadedRecord(this, { load: () => getActivity(this.activityId), lines: 6 });

  override refresh(): void {
    void this.activity.load();
  }

  /** Some openers pass no code, or the code of an application type. */
  private get classCode(): string {
    const code = this.query.activityCode ?? "";
    const isClass = code in CLASS_NAMES || code === VISIT_FACTORY;
    return isClass ? code : (this.activity.value?.applySeniorTypeCode ?? "");
  }

  /** Factory visits have neither sign-ups nor a report, and the patrol's list opens the activity only to read it. */
  private get hasActions(): boolean {
    return this.classCode in CLASS_NAMES && !isFromPatrolList(this.query);
  }

  view(): TemplateResult {
    const { value } = this.activity;
    return html`
      ${navbar({ title: `${CLASS_NAMES[this.classCode] ?? "活动"}详情` })}
      ${content(this.activity.view((activity) => this.details(activity)))}
      ${value && this.hasActions ? this.actions(value) : nothing}`;
  }

  private details(activity: Activity): Part {
    const { programContent } = activity;
    const list = listRow({
      title: `${this.classCode === TERMINAL ? "终端明细" : "参与名单"}(${activity.applyAttendrCount ?? 0})`,
      onClick: () => this.openSignUps(activity),
    });
    const programme = listRow({
      title: "活动方案",
      onClick: () => openPage("pages/vhactivityprotocol", { programContent }),
    });
    return [
      heading(activity.merTopic, activity.billCode, statusTag(activity)),
      section("", rows([isFromPatrolList(this.query) ? nothing : list, programme])),
      section(
        "基本信息",
        knownFacts({
          活动类型: activity.applyTypeName,
          活动时间: period(activity.beginDate, activity.endDate),
          活动目标: activity.merTarget,
          区域: activity.saleMarketName,
          客户: activity.masterCustomerName,
          产品线: activity.productLineName,
          预计费用: yuan(activity.estimatePrice),
          投放数量: grouped(activity.launchNumber),
          申请人: activity.applyStaffName,
          备注: activity.remark,
        }),
      ),
    ];
  }

  private actions(activity: Activity): Part {
    const isConcluded = activity.applyBillStatusCode === STATUS.concluded;
    const query = { activityId: this.activityId, activityTypeCode: this.classCode };
    return bottomBar([
      {
        text: "结案报告",
        kind: isConcluded ? "main" : "plain",
        onClick: () => (isConcluded ? openPage("pages/vhsummaryreport", query) : toast("未结案，无结案报告")),
      },
      {
        text: "报名",
        hidden: isPatrol() || !takesSignUps(activity),
        onClick: () => openNewSignUp(activity, this.classCode, this.page.url),
      },
    ]);
  }

  private openSignUps(activity: Activity): Promise<void> {
    storeTerminalContext({ actScheme: activity.applyTypeId });
    return openPage("pages/vhactivityposdetail", {
      activityCode: this.classCode,
      activityId: this.activityId,
      fromPageUrl: this.page.url,
      isAllowApply: isPatrol() || takesSignUps(activity),
    });
  }
}
