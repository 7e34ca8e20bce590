/** The sign-ups of one activity. Opened from the closing report, each leads to its result instead. */

import { html, type TemplateResult } from "lit-html";
import { CLASS_NAMES, getActivity, SPECIAL, TERMINAL } from "#areas/execution/activity";
import { offerTerminalTypes, signUpFilter, TERMINAL_TYPE } from "#areas/execution/filters";
import { getSignUp, openNewSignUp, type SignUp } from "#areas/execution/signUp";
import { type SummaryRow, summaryRowOf } from "#areas/execution/summary";
import { addressOf, cancelSignUp, listActivitySignUps, nameOf, stateTag } from "#areas/patrols/signUp";
import { otherName } from "#areas/schedule/bill";
import { listFilter } from "#blocks/filter/filter";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { listSearch } from "#blocks/search/listSearch";
import type { Maybe } from "#core/nullable";
import { dotted } from "#core/texts";
import { isPatrol } from "#core/user";
import { toast } from "#screen/dialogs";
import { period } from "#screen/helpers/dates";
import { Page } from "#screen/page";
import { openPage, refreshPage } from "#screen/stack";
import { bottomBar, button, content, navbar, type Part, type RowOptions } from "#screen/views";

interface Query {
  activityId?: Maybe<string>;
  activityCode?: Maybe<string>;
  isAllowApply?: boolean;
  fromPageUrl?: string;
  formPageUrl?: string;
  /** Set by the closing report, which also passes its rows. */
  fromPageType?: string;
  summaryRows?: readonly SummaryRow[];
}

export default class VHActivityPosDetailPage extends Page<Query> {
  static override pageName = "VHActivityPosDetailController";

  private readonly isClosing = Boolean(this.query.fromPageType);
  private readonly isAllowApply = this.rememberAllowance();

  private readonly filter = listFilter(this, signUpFilter, () => this.list.reloadFromTop());
  private readonly search = listSearch(this, { placeholder: "请输入报名对象名称", cancelClears: true }, () =>
    this.list.reloadFromTop(),
  );
  private readonly list: PagedList<SignUp> = pagedList(this, {
    load: () =>
      listActivitySignUps({
        search_EQ_applyBaseId: this.query.activityId,
        search_LIKE_applyObject: this.search.keyword && this.search.pattern,
        ...this.filter.getFilterData(),
      }),
    row: (signUp) => this.row(signUp),
    end: "short",
  });

  override pageInit(): void {
    void offerTerminalTypes(this.filter, TERMINAL_TYPE, this.query.activityId);
  }

  /** The sign-up pages reload this one without `isAllowApply`. */
  private rememberAllowance(): boolean {
    const key = `isAllowApply ${this.query.activityId}`;
    this.kept[key] = this.query.isAllowApply ?? this.kept[key];
    return this.kept[key] !== false;
  }

  view(): TemplateResult {
    const { activityCode, activityId } = this.query;
    const canSignUp =
      this.isAllowApply && !this.isClosing && !isPatrol() && (activityCode ?? "") in CLASS_NAMES;
    const signUp = async () => openNewSignUp(await getActivity(activityId), activityCode, this.page.url);
    return html`
      ${navbar({ title: this.isClosing ? "结案明细" : activityCode === TERMINAL ? "终端明细" : "参与名单" })}
      ${this.search.bar({ filter: this.filter, count: this.list.countText("条报名") })}
      ${content(this.list.view())}
      ${bottomBar([{ text: "报名", hidden: !canSignUp, onClick: () => this.write(signUp) }])}`;
  }

  private row(signUp: SignUp): RowOptions {
    const isTerminal = this.query.activityCode === TERMINAL;
    const title = (!isTerminal && signUp.applyObject) || nameOf(signUp);
    const row: RowOptions = {
      title,
      after: stateTag(signUp),
      lines: [
        otherName(title, signUp),
        addressOf(signUp),
        dotted(signUp.applyPerson, signUp.phone),
        period(signUp.startDate, signUp.endDate),
      ],
    };
    if (this.isClosing) return { ...row, onClick: () => this.openResult(signUp) };
    const onClick = () => this.openSignUp("pages/vhspecialactivityapplyDetail", signUp);
    return { ...row, onClick, aside: this.actions(signUp) };
  }

  private actions(signUp: SignUp): Part {
    const { activityCode } = this.query;
    const action = (text: string, onClick: () => unknown, isShown = true) =>
      button({ text, onClick, kind: "plain", hidden: !isShown });
    const persons = () => openPage("pages/vhspecialactivityperson", { activityCode, attendrId: signUp.id });
    return html`<div class="signup-actions">
      ${action("终端", () => this.openPosTerminalDetail(signUp), Boolean(signUp.terminalStoreId))}
      ${action("执行单", () => this.openExecutionBill(signUp))}
      ${action("分配", persons, activityCode === SPECIAL)}
      ${action("编辑", () => this.openSignUp("pages/vhspecialactivityapply", signUp), !isPatrol())}
      ${action("取消报名", () => this.write(() => cancelSignUp(signUp, () => this.reload())), !isPatrol())}
    </div>`;
  }

  /** The sign-up's template depends on the activity's type, which not every row names. */
  private async typeOf({ applyTypeId, actTypeId }: SignUp): Promise<Maybe<string>> {
    return applyTypeId || actTypeId || (await getActivity(this.query.activityId)).applyTypeId;
  }

  private openSignUp(
    page: "pages/vhspecialactivityapply" | "pages/vhspecialactivityapplyDetail",
    signUp: SignUp,
  ): Promise<void> {
    const { activityId, activityCode: activityTypeCode } = this.query;
    const query = { summaryId: signUp.id, activityId, activityTypeCode, fromPageUrl: this.page.url };
    return this.write(async () => {
      // Both pages save the whole record, and the list may have been open since the morning.
      const selectedData = { ...signUp, ...(await getSignUp(signUp.id)) };
      storeTerminalContext({ actScheme: await this.typeOf(selectedData) });
      await openPage(page, { ...query, selectedData });
    });
  }

  private openExecutionBill(signUp: SignUp): Promise<void> {
    const { id, applySeniorTypeCode, applyBaseId, applyObject, sumInspectBaseId, sumPotrolBaseId } = signUp;
    const { terminalStoreId, terminalGradeId } = signUp;
    return this.write(async () => {
      storeTerminalContext({
        chanalType: signUp.chanalType ?? signUp.canalTypeId,
        seniorTerminalType: signUp.seniorTerminalType ?? signUp.terminalTypeId,
        actScheme: await this.typeOf(signUp),
        ...{ terminalGradeId, terminalStoreId },
      });
      await openPage("pages/activityVisitInspectionDetail", {
        ...{ id, applySeniorTypeCode, applyBaseId, terminalStoreId, applyObject },
        ...{ sumInspectBaseId, sumPotrolBaseId, pagefromurl: this.page.url },
      });
    });
  }

  private openPosTerminalDetail({ terminalStoreId }: SignUp): Promise<void> {
    return openPage("pages/posterminaldetail", { posId: terminalStoreId, fromPageUrl: this.page.url });
  }

  private openResult(signUp: SignUp): Promise<void> {
    const { summaryRows = [], activityCode } = this.query;
    const selectedData = summaryRowOf(signUp, summaryRows);
    if (!selectedData) return toast("暂无数据");
    return openPage("pages/vhposactivitysummary", { selectedData, activityCode, fromPageUrl: this.page.url });
  }

  private reload(): void {
    refreshPage("pages/vhactivityDetail");
    void this.list.reload();
  }
}
