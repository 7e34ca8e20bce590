/**
 * The editor of all ten cards. A card's page is one line:
 *
 *     export default cardEditor("terminal", "SUMMARY", "scheduleVisitAddSummary");
 *
 * What tells the cards apart stands in `#areas/visits/cards`.
 */

import { html, nothing, type TemplateResult } from "lit-html";
import { CardPage } from "#areas/visits/cardPage";
import {
  cardToEdit,
  createCard,
  storedCard,
  updateCard,
  type VisitCardRecord,
} from "#areas/visits/cardRecord";
import { CARD_TITLES, type CardCode, visitCards } from "#areas/visits/cards";
import { type Side, VISIT_PAGES } from "#areas/visits/visit";
import { dayOf } from "#blocks/form/record";
import type { TemplateFormValue } from "#blocks/form/values";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import { eightOnDay } from "#core/dates";
import { Saving } from "#core/saving";
import { reportFailure, ServiceError } from "#core/service";
import { toast } from "#screen/dialogs";
import { icon } from "#screen/icons";
import { leavePage } from "#screen/leave";
import type { BackRule } from "#screen/page";
import { goBack } from "#screen/stack";
import { bottomBar, content, emptytip, navbar } from "#screen/views";

export const cardEditor = (side: Side, code: CardCode, pageName: string) =>
  class extends CardEditorPage {
    static override pageName = pageName;
    static override side = side;
    static override code = code;
  };

class CardEditorPage extends CardPage {
  private readonly form = this.createForm("mob-edit");
  private readonly card: LoadedRecord<VisitCardRecord> = loadedRecord(this, {
    load: () => cardToEdit(this.settings, this.query),
    onLoad: (card) => this.form.show(this.isFirstInventory ? { ...card, details: unstored(card) } : card),
    empty: { action: { text: "重新加载", onClick: () => this.card.load() } },
  });
  private readonly saving = new Saving<VisitCardRecord>({
    read: () => cardToEdit(this.settings, this.query),
    find: () => storedCard(this.settings, this.query),
  });

  /* ---------- Saving ---------- */

  private async save(): Promise<void> {
    const values = this.form.read();
    if (!values || !this.isInOrder()) return;
    try {
      await this.send(this.merged(values));
    } catch (failure) {
      this.tell(failure);
      return;
    }
    this.form.saved();
    toast("保存成功", "success");
    const query = { scheduleId: this.query.recordId };
    await goBack({ url: VISIT_PAGES[this.kind.side].live, force: true, query });
  }

  private async send(card: VisitCardRecord): Promise<void> {
    const { settings, query } = this;
    const { isStored = ({ id }) => Boolean(id) } = settings;
    // The service may prepare a new card under an id, which doesn't make it a stored one.
    const known = isStored(this.card.value!, query.ids) ? card : { ...card, id: null };
    await this.saving.send(known, (body) =>
      body.id ? updateCard(settings, body) : createCard(settings, card),
    );
  }

  /** The card's date may not precede the previous visit's. Texts such as "未拜访" are not compared. */
  private isInOrder(): boolean {
    const { busiObject, days = [] } = this.settings;
    const head = this.form.record(busiObject)?.values ?? {};
    const [noted = "", earlier = ""] = days.map((day) => (head[day] ?? "").slice(0, 10));
    if (![noted, earlier].every((day) => /^\d{4}-\d\d-\d\d$/.test(day)) || earlier <= noted) return true;
    const [label, earlierLabel] = days.map((day) => this.form.label(busiObject, day));
    toast(`${label}不能小于${earlierLabel}`, "tips");
    return false;
  }

  private merged(values: TemplateFormValue): VisitCardRecord {
    const { settings, query, kind } = this;
    const card: VisitCardRecord = this.form.merge(values, this.base);
    card.recordId = query.recordId;
    const isInventory = kind.code === "MONTHLY_CHECK";
    if (isInventory) card["isEnable"] = 1;
    const head = this.form.record(settings.busiObject)?.values ?? {};
    // Inventories send their days as times, purchase reports as the texts shown. The form may lack a field for them.
    for (const day of settings.days ?? [])
      card[day] = isInventory ? eightOnDay(dayOf(card[day])) || null : (head[day] ?? card[day]);
    return card;
  }

  /** What the form is written into. An outlet's first inventory takes its rows from the form alone. */
  private get base(): VisitCardRecord {
    return this.isFirstInventory ? { ...this.card.value, details: [] } : this.card.value!;
  }

  private get isFirstInventory(): boolean {
    const isNew = !this.query.ids && !this.card.value?.id;
    return isNew && this.settings === visitCards.terminal.MONTHLY_CHECK;
  }

  private tell(failure: unknown): void {
    if (failure instanceof ServiceError && failure.kind === "timeout")
      toast("当前网络不给力，请检查网络，稍后重试", "tips");
    else reportFailure(failure);
  }

  /* ---------- The view ---------- */

  override backRule(): BackRule {
    return { button: { caution: true } };
  }

  view(): TemplateResult {
    const { hint } = this.settings;
    const isReady = this.card.value && this.form.state === "ready";
    return html`
      ${navbar({
        title: this.query.thisTitle || CARD_TITLES[this.kind.code],
        back: this.kind.code !== "SUMMARY",
      })}
      ${content(html`
        ${hint && hint.templateId === this.form.template?.templateId ? html`<p class="card-hint">${icon("warning")}${hint.text}</p>` : nothing}
        ${this.query.recordId ? this.card.view(() => this.form.view()) : emptytip({ text: "请先安排拜访，再填写" })}`)}
      ${bottomBar([
        { text: "取消", kind: "plain", onClick: () => leavePage() },
        { text: "保存", hidden: !isReady, onClick: () => this.write(() => this.save()) },
      ])}`;
  }
}

/** The service may prepare rows under ids of their own. They are new all the same. */
const unstored = ({ details }: VisitCardRecord): object[] =>
  ((details as object[] | null) ?? []).map((row) => ({ ...row, id: "", persistStatus: "new" }));
