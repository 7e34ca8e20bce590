/** The sign-ups of the company's activities, for the patrol to work through. */
import { html, type TemplateResult } from "lit-html";
import { signUpFilter } from "#areas/patrols/filters";
import { openSignDialog } from "#areas/patrols/signDialog";
import {
  addressOf,
  cancelSignUp,
  contextOf,
  executionDay,
  listSignUps,
  nameOf,
  patrolBillOf,
  type SignUp,
  stateTag,
} from "#areas/patrols/signUp";
import { type ActivityBill, otherName } from "#areas/schedule/bill";
import { listFilter } from "#blocks/filter/filter";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { type PagedList, pagedList } from "#blocks/list/pagedList";
import { listSearch } from "#blocks/search/listSearch";
import { whenShown } from "#core/owner";
import { askMenu } from "#screen/menus";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, emptytip, navbar, type RowOptions, tag } from "#screen/views";

export default class ActivityPatrolPage extends Page {
  private readonly from = { fromPageUrl: this.page.url };
  private readonly filter = listFilter(this, signUpFilter, () => this.list.reloadFromTop());
  private readonly search = listSearch(this, { placeholder: "请输入报名对象名称", on: "key" }, () =>
    this.list.reloadFromTop(),
  );
  private readonly list: PagedList<SignUp> = pagedList(this, {
    load: () => listSignUps({ ...this.filter.getFilterData(), search_LIKE_applyObject: this.search.pattern }),
    row: (signUp) => this.row(signUp),
    start: "asked",
    before: () =>
      emptytip({ text: "请先筛选或搜索", action: { text: "去筛选", onClick: () => this.filter.show() } }),
    end: "loaded",
  });

  override pageInit(): void {
    void whenShown(() => this.filter.show());
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "活动巡查" })}
      ${this.search.bar({ filter: this.filter, count: this.list.countText("条报名") })}
      ${content(this.list.view())}`;
  }

  private row(signUp: SignUp): RowOptions {
    const title = nameOf(signUp);
    return {
      title,
      lines: [otherName(title, signUp), signUp.merTopic, addressOf(signUp), executionDay(signUp)],
      footer: [stateTag(signUp), signUp.sumPotrolTypeId && tag("已有巡查单")],
      onClick: () => this.openPatrolSignDialog(signUp),
      button: { text: "更多", onClick: () => this.offerActions(signUp) },
    };
  }

  private async offerActions(signUp: SignUp): Promise<void> {
    const { terminalStoreId, applyObject, applySeniorTypeCode, applyBaseId } = signUp;
    const enrolled = { terminalId: terminalStoreId, applyObject, applySeniorType: applySeniorTypeCode };
    const actions: Record<string, () => unknown> = {
      新增巡查: () => this.openPatrolSignDialog(signUp),
      ...(signUp.sumPotrolTypeId && { 查看巡查单: () => this.openPatrolBillDetail(signUp) }),
      活动记录: () => openPage("pages/patrolInspectlist", { ...enrolled, ...this.from }),
      报名详情: () => this.openAttendeeDetail(signUp),
      ...(terminalStoreId && {
        终端详情: () => openPage("pages/posterminaldetail", { posId: terminalStoreId, ...this.from }),
      }),
      活动详情: () => openPage("pages/vhactivityDetail", { applyId: applyBaseId, ...this.from }),
      取消报名: () => this.write(() => cancelSignUp(signUp, () => this.list.reload())),
    };
    const chosen = await askMenu(
      Object.keys(actions).map((text) => [text, text] as const),
      nameOf(signUp) ?? "",
    );
    if (chosen) await actions[chosen]?.();
  }

  private openPatrolSignDialog(signUp: SignUp): void {
    const createBill = patrolBillOf(signUp);
    const start = async () => {
      const patrolled = this.withBill(signUp, await createBill());
      const { terminalStoreId } = signUp;
      await openPage("pages/vhactivitypatroladd", { ...this.prepareBill(patrolled), terminalStoreId });
    };
    openSignDialog({ kind: "activity", name: nameOf(signUp), topic: signUp.merTopic, start });
  }

  private withBill(signUp: SignUp, { id, sumPotrolTypeId }: ActivityBill): SignUp {
    const patrolled = { ...signUp, sumPotrolBaseId: id, sumPotrolTypeId };
    this.list.replace(signUp, patrolled);
    return patrolled;
  }

  private openPatrolBillDetail(signUp: SignUp): Promise<void> {
    return openPage("pages/vhactivitypatroldetail", this.prepareBill(signUp));
  }

  /** Stores the context that picks the bill's template, and gives the query of its pages. */
  private prepareBill(signUp: SignUp) {
    const { id, applyBaseId, applySeniorTypeCode, sumPotrolBaseId, sumPotrolTypeId } = signUp;
    storeTerminalContext({
      ...contextOf(signUp),
      applyBaseId,
      applySeniorTypeCode,
      inspectType: sumPotrolTypeId,
    });
    return { summaryId: id, isActivityPotrol: true, sumPotrolBaseId, ...this.from };
  }

  private openAttendeeDetail({ id, actTypeId }: SignUp): Promise<void> {
    storeTerminalContext({ actScheme: actTypeId });
    return openPage("pages/vhspecialactivityapplyDetail", { applyattendr: id, ...this.from });
  }
}
