/** What filling in an execution bill and a patrol bill share: creating it on opening, the two saves and voiding. */
import { type Bill, canBeVoided, createBill, findBill, storeBill, voidBill } from "#areas/execution/bill";
import type { BillKind } from "#areas/execution/billKinds";
import { type OpenBill, TemplateBillPage } from "#areas/execution/templateBillPage";
import { type ActivityBill, findNewBill } from "#areas/schedule/bill";
import { changeState } from "#blocks/approval/changeState";
import type { DateInput } from "#core/dates";
import type { Maybe, Nullable } from "#core/nullable";
import { savedRecord } from "#core/saveReply";
import { Saving } from "#core/saving";
import { ask, toast } from "#screen/dialogs";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";
import type { ActionButton } from "#screen/views";

/** The lists open all four bill pages with the same fields. */
export type BillQuery = Partial<
  Nullable<{
    sumInspectBaseId: string;
    sumPotrolBaseId: string;
    /** The sign-up. */
    id: string;
    summaryId: string;
    applyBaseId: string;
    applySeniorTypeCode: string;
    /** Who takes part: a terminal, or else a named object. */
    terminalStoreId: string;
    applyObject: string;
    plannedTime: DateInput;
    sumInspectMarrkDate: DateInput;
    isActivityPotrol: boolean;
    organzationId: string;
    fromPageUrl: string;
    pagefromurl: string;
    /** From a daily patrol's start. */
    terminalCode: string;
    terminalName: string;
    address: string;
    url: string;
    search: boolean;
  }>
>;

const toSchedule = () => goBack({ url: "pages/scheduleVisitIndex", force: true });

export abstract class BillEditPage extends TemplateBillPage<BillQuery, Bill> {
  static override writesOnOpening = true;
  protected abstract override readonly kind: BillKind;
  /** The opener's, or the id of the bill that this page has created. */
  protected abstract billId: Maybe<string>;

  /** The fields of a new bill, without its participant. */
  protected abstract newBill(): Bill;
  /**
   * Opening the page creates the bill. If that got no answer, the next try looks for the new bill first: the user hasn't
   * saved anything, so a question about saving twice would puzzle him.
   */
  private readonly creating = new Saving<ActivityBill>({
    find: async (bill) => findNewBill(bill, await this.listDay(bill)),
  });
  protected saving!: Saving<Bill>;

  /** All bills of the day that the new one is for. */
  protected abstract listDay(bill: Bill): Promise<readonly ActivityBill[]>;
  protected abstract askToVoid(): Promise<boolean>;
  protected abstract saveTemporarily(bill: OpenBill<Bill>): Promise<void>;
  /** Runs before each save; false stops it. */
  protected mayWrite?(bill: Bill): Promise<boolean>;

  override backRule(): BackRule {
    return { action: toSchedule };
  }

  protected async load(): Promise<Bill | undefined> {
    const bill = (await findBill(this.kind, this.billId)) ?? (await this.create());
    this.billId = bill?.id;
    return bill;
  }

  private async create(): Promise<Bill | undefined> {
    const { id: applyAttendrId, terminalStoreId, applyObject } = this.query;
    if (!terminalStoreId && !applyObject) return undefined;
    const participant = terminalStoreId ? { terminalStoreId } : { applyObject };
    const bill: Bill = { ...this.newBill(), ...participant, applyAttendrId };
    const created = await this.creating.send(bill, async ({ id }) =>
      id ? { id } : createBill(this.kind, bill),
    );
    // Read only now: if that fails, the next try has to know the bill.
    return savedRecord(created, (id) => findBill(this.kind, id));
  }

  /** After a temporary save the form shows the stored bill with the ids of its rows, so the next save needs no others. */
  protected override show(bill: Bill): Promise<void> {
    this.saving = new Saving({ read: (id) => findBill(this.kind, id) });
    return super.show(bill);
  }

  protected override bottomButtons(bill: OpenBill<Bill>): ActionButton[] {
    const cancel = async () => (await this.askToVoid()) && this.cancel(bill, "作废成功！");
    return [
      { text: "作废", kind: "danger", hidden: !canBeVoided(bill.record), onClick: cancel },
      { text: "暂存", kind: "plain", onClick: () => this.send(() => this.saveTemporarily(bill)) },
      { text: "保存", onClick: () => this.send(() => this.save(bill)) },
    ];
  }

  protected override menu(bill: OpenBill<Bill>): Record<string, () => unknown> {
    const cancel = async () => (await ask("是否作废？")) && this.cancel(bill, "删除成功！");
    return canBeVoided(bill.record) ? { 作废: cancel } : {};
  }

  /** Sends the form merged into the loaded bill. Resolves with the reply, or with false if nothing was sent. */
  protected async store(bill: OpenBill<Bill>, temporary: boolean): Promise<Bill | false> {
    const { record, form } = bill;
    const values = form.read({ temporary });
    if (!values) return false;
    if ((await this.mayWrite?.(record)) === false) return false;
    const { saveTemporarily, save } = this.kind.services;
    const service = temporary ? saveTemporarily : save;
    const stored = await this.saving.send(form.merge(values, record), (sent) => storeBill(service, sent));
    form.saved();
    return stored ?? {};
  }

  private async save(bill: OpenBill<Bill>): Promise<void> {
    if (!(await this.store(bill, false))) return;
    void toast("保存成功", "success");
    await toSchedule();
  }

  private cancel({ record }: OpenBill<Bill>, done: string): Promise<void> {
    const { kind } = this;
    let { billStatus } = record;
    const readState = async () => {
      billStatus = (await findBill(kind, record.id))?.billStatus;
    };
    return this.send(async () => {
      await changeState(
        () => voidBill(kind, record),
        readState,
        () => billStatus,
      );
      void toast(done, "success");
      await toSchedule();
    });
  }
}
