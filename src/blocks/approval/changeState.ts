/**
 * Submits, withdraws or releases the record that a page shows. Without an answer that may have worked, so the record is
 * loaded again: either its state has changed, or the failure is thrown on and the page offers what fits the state.
 *
 *     await changeState(() => submitPlan(plan), () => this.plan.load(), () => this.plan.value?.state);
 */
import { mayHaveArrived } from "#core/saveReply";

export async function changeState(
  send: () => Promise<unknown>,
  reload: () => unknown,
  state: () => unknown,
): Promise<void> {
  const before = String(state());
  try {
    await send();
  } catch (failure) {
    if (!mayHaveArrived(failure)) throw failure;
    await reload();
    // Undefined if the record couldn't be loaded.
    if (state() === undefined || String(state()) === before) throw failure;
  }
}
