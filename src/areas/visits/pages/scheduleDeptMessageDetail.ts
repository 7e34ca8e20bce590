/** A subordinate's terminal visit. A manager only reads it: nothing here edits or voids. */
import { html, type TemplateResult } from "lit-html";
import { showWayInMaps } from "#areas/terminals/way";
import { visitHead } from "#areas/visits/head";
import { getVisitBySubject } from "#areas/visits/heldVisit";
import { cardsToRead, visitFacts } from "#areas/visits/readPage";
import { hasSignIn, signCard } from "#areas/visits/steps";
import { hostPlace, type LoadedVisit } from "#areas/visits/visit";
import { loadedRecord } from "#blocks/loadedRecord";
import { Page } from "#screen/page";
import { content, navbar, type Part } from "#screen/views";

export default class ScheduleDeptMessageDetailPage extends Page<{
  scheduleId: string;
  detailsType?: string;
}> {
  private readonly visit = loadedRecord(this, {
    load: async () =>
      this.query.detailsType === "visitList"
        ? getVisitBySubject("terminal", this.query.scheduleId)
        : undefined,
    lines: 6,
  });

  view(): TemplateResult {
    return html`${navbar({ title: "下属拜访详情" })}${content(this.visit.view((visit) => visitView(visit, this.visit.partFailure(visit.cardsFailure))))}`;
  }
}

function visitView(visit: LoadedVisit, cardsFailure: Part): Part {
  const { record } = visit;
  const cards = visit.cards ?? [];
  const head = visitHead({
    record,
    navigate: () => showWayInMaps(hostPlace("terminal", record), record.terminalAddress ?? ""),
    rows: visitFacts(record, !signCard(cards) || hasSignIn(cards)),
  });
  return [head, cardsToRead("terminal", visit, cardsFailure)];
}
