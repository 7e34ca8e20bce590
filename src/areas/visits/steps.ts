/** The steps of a visit: their order, what is done of them, and the list in which the pages show them. */

import { html, nothing, type TemplateResult } from "lit-html";
import { CARD_RECORDS, CARD_TITLES, type CardCode, visitCards } from "#areas/visits/cards";
import type { Side, SubjectCard, VisitCard, VisitDetail, VisitRecord } from "#areas/visits/visit";
import { storeTerminalContext } from "#blocks/form/terminalContext";
import { isOn } from "#core/nullable";
import { setValueToLocalStorage } from "#core/storage";
import { samePage } from "#screen/address";
import { toast } from "#screen/dialogs";
import { cardEmptytip } from "#screen/helpers/empty";
import { icon } from "#screen/icons";
import { openPage } from "#screen/stack";
import { listRow, type Part, rows, section, tag } from "#screen/views";

const SIGN = "SIGN";

/** The steps to list, in their order, with the records that the visit holds. The sign-in has a place of its own. */
export const stepsOf = (visit: VisitDetail): VisitCard[] =>
  (visit.cards ?? [])
    .filter(({ code }) => code !== SIGN)
    .sort((one, other) => Number(one.sortNum ?? 0) - Number(other.sortNum ?? 0))
    .map((card) => {
      const code = card.code as CardCode;
      const record = visit[CARD_RECORDS[code]];
      return {
        ...card,
        name: card.name || CARD_TITLES[code],
        // If the visit has no record for the step, what the list of cards says counts.
        cardRecordId: record ? (record.id ?? "") : card.cardRecordId,
      };
    });

export const signCard = (cards: readonly VisitCard[]): VisitCard | undefined =>
  cards.find(({ code }) => code === SIGN);

/** Some subjects need no sign-in. */
export const hasSignIn = (cards: readonly VisitCard[]): boolean => isOn(signCard(cards)?.isEnable);

/** The steps of a subject that is only being chosen: the service knows no more than their codes. */
export const stepsOfCodes = (cards: readonly SubjectCard[]): VisitCard[] =>
  cards
    .filter(({ cardCode, isEnable }) => (cardCode ?? "") in CARD_TITLES && isOn(isEnable))
    .map(({ cardCode }) => ({ code: cardCode }));

/** What a card's page is opened with. `organzationId` is the spelling that all card pages read. */
export interface CardQuery {
  recordId: string;
  /** The record that was saved for the card, "" before the first time. */
  ids: string;
  thisTitle: string;
  organzationId?: string | null;
  terminalStoreId?: string | null;
  terminalId?: string | null;
  distributorId?: string | null;
}

export const isCardEditor = (side: Side, url?: string): boolean =>
  Object.values(visitCards[side]).some(({ editor }) => samePage(url, editor));

/** The other cards limit their pickers to what the outlet and its business unit deal in. */
const OFFERING_ALL: readonly string[] = ["MATERIALS_CHECK", "SUMMARY"] satisfies CardCode[];

/** Opens a step's card, to fill in or to read. The card finds its form by the context of the visit. */
export function openCard(
  side: Side,
  mode: "editor" | "reader",
  record: VisitRecord,
  card: VisitCard,
  ownQuery?: object,
): void {
  const settings = visitCards[side][card.code as CardCode];
  if (!settings) {
    toast("敬请期待", "tips");
    return;
  }
  // The card's photos are filed under this code.
  if (side === "terminal") setValueToLocalStorage("VisitBillCode", record.code ?? "");
  const { chanalType, seniorTerminalType, terminalGradeId, officeId, terminalId, distributorId } = record;
  const form = { chanalType, seniorTerminalType, terminalGradeId };
  const place = { organzationId: officeId, terminalStoreId: terminalId };
  storeTerminalContext(mode === "editor" ? { ...form, ...place } : form);
  const query: CardQuery = {
    recordId: record.id ?? "",
    ids: card.cardRecordId ?? "",
    thisTitle: card.name ?? "",
  };
  if (!OFFERING_ALL.includes(card.code ?? "")) {
    const organzationId = side === "dealer" ? record.organizationId : officeId;
    Object.assign(query, { ...place, organzationId, terminalId, distributorId });
  }
  void openPage(settings[mode], ownQuery ?? query);
}

export interface StepListOptions {
  steps: readonly VisitCard[];
  open: (card: VisitCard) => void;
  /** Why the steps are not open yet. */
  locked?: Part;
  /** Shown in place of steps that could not be loaded. */
  failure?: Part;
}

export function stepList({ steps, open, locked, failure }: StepListOptions): TemplateResult {
  const done = steps.filter(({ cardRecordId }) => cardRecordId).length;
  return section(
    "拜访步骤",
    html`
      <div class="visit-progress" aria-hidden="true">
        ${steps.map(({ cardRecordId }) => html`<i class=${cardRecordId ? "done" : ""}></i>`)}
      </div>
      ${locked ? html`<p class="visit-locked">${icon("lock")}${locked}</p>` : nothing}
      ${steps.length ? rows(steps.map((card, index) => step(card, index, open))) : (failure ?? cardEmptytip())}`,
    steps.length ? html`<span class="num">已完成 ${done}/${steps.length}</span>` : undefined,
    `visit-steps ${locked ? "visit-steps-locked" : ""}`,
  );
}

const step = (card: VisitCard, index: number, open: StepListOptions["open"]) =>
  listRow({
    media: html`<span class="visit-step ${card.cardRecordId ? "done" : ""}">${card.cardRecordId ? icon("done") : index + 1}</span>`,
    title: card.name,
    after: card.cardRecordId ? tag("已完成", "green") : tag("未完成", "grey"),
    onClick: () => open(card),
  });
