/** The older dealer visit page: its steps come from the subject, and only a required sign-in locks them. */
import { DealerLivePage } from "#areas/visits/dealerLivePage";
import { getVisitBySubject } from "#areas/visits/heldVisit";
import { signCard } from "#areas/visits/steps";
import { isSigned, isState, isToday, type VisitCard } from "#areas/visits/visit";
import { toast } from "#screen/dialogs";
import type { Part } from "#screen/views";

export default class ScheduleClienteleVisitMessagePage extends DealerLivePage {
  protected override readonly canChangeDay = true;

  protected override readVisit() {
    return getVisitBySubject(this.side, this.query.scheduleId);
  }

  protected override get showsSignIn(): boolean {
    return (
      !isState(this.record!, "2") && (isToday(this.query.plannedTime) || Boolean(signCard(this.visit.cards)))
    );
  }

  protected override get lock(): Part {
    return undefined;
  }

  protected override openStep(card: VisitCard): void {
    const needsSignIn = Number(signCard(this.visit.cards)?.isMust) === 1 && card.code !== "MONTHLY_CHECK";
    if (needsSignIn && !isSigned(this.record!)) toast("请先签到", "error");
    else super.openStep(card);
  }
}
