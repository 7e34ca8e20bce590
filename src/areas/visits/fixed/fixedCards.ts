/** The four fixed cards on an older visit page: what each holds, and the ways to its read view and its editor. */
import { html, nothing } from "lit-html";
import { monthOf, type VisitSalesReport } from "#areas/customers/salesReport";
import { CardPhotos } from "#areas/visits/fixed/cardPhotos";
import {
  type FixedCardType,
  getCardsDetail,
  type VisitCardsDetail,
  type VisitKey,
} from "#areas/visits/fixed/cardsDetail";
import { DISTRIBUTION, type Distribution, distributionView } from "#areas/visits/fixed/distribution";
import type { Card, CardVisit } from "#areas/visits/fixed/photoCard";
import {
  PUBLICITY,
  type PublicityMaterial,
  publicityPreview,
  publicityWithStrips,
} from "#areas/visits/fixed/publicity";
import { reportView } from "#areas/visits/fixed/salesReport";
import { openSummaryEditor, SUMMARY, summaryView, type VisitSummaryForm } from "#areas/visits/fixed/summary";
import { addSaleReport, openSaleReportList } from "#areas/visits/moreEntries";
import { type LoadedRecord, loadedRecord } from "#blocks/loadedRecord";
import type { Nullable } from "#core/nullable";
import { whileWaiting } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { parseAddress } from "#screen/address";
import type { UncheckedUrl } from "#screen/links";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";
import { fact, type Part, section } from "#screen/views";

type SummaryRecord = Nullable<{ summary: string; intention: string; contents: string }>;

interface CardArea {
  title: string;
  /** Nothing while the card has no record. */
  preview?: Part;
  read(): unknown;
  edit(): unknown;
  readText?: string;
  editText?: string;
}

const CARD_PAGES = [
  "pages/scheduleVisitSummaryDetail",
  "pages/scheduleVisitAddSummary",
  "pages/scheduleVisitPropagandaDetail",
  "pages/scheduleVisitAddPropaganda",
  "pages/scheduleVisitShopDetail",
  "pages/scheduleVisitAddShop",
  "pages/scheduleVisitAddSale",
];

export class FixedCards {
  readonly loaded: LoadedRecord<VisitCardsDetail>;
  /** The cards couldn't be read again after a change. */
  private isOutdated = false;
  private readonly publicityPhotos: CardPhotos;
  private readonly distributionPhotos: CardPhotos;

  constructor(
    private readonly host: Host & { page: { url: UncheckedUrl } },
    private readonly key: () => VisitKey,
    private readonly settings: { editsPhotos?: boolean; isVoid?: () => boolean } = {},
  ) {
    this.loaded = loadedRecord(host, { load: () => getCardsDetail(key()) });
    this.publicityPhotos = new CardPhotos(host, {
      endpoint: "HTTP_VISIT_PUBLICITYMATERIAL",
      title: PUBLICITY,
      card: () => this.latest("PUBLICITY_MATERIALS"),
    });
    this.distributionPhotos = new CardPhotos(host, {
      endpoint: "HTTP_VISIT_DISTRIBUTION",
      title: DISTRIBUTION,
      required: true,
      card: () => this.latest("DISTRIBUTION"),
    });
  }

  get detail(): VisitCardsDetail | undefined {
    return this.loaded.value;
  }

  get isMySchedule(): boolean {
    return String(this.detail?.custInfo.userid) === getValueFromLocalStorage("userId");
  }

  get mayEdit(): boolean {
    return this.isMySchedule && !this.settings.isVoid?.();
  }

  get hasUnsavedPhotos(): boolean {
    return this.publicityPhotos.isUnsaved || this.distributionPhotos.isUnsaved;
  }

  private get editsPhotos(): boolean {
    return Boolean(this.settings.editsPhotos) && this.mayEdit;
  }

  /** Reads the visit with all its cards again. After a failure the page keeps what it showed. */
  async readAgain(): Promise<void> {
    this.isOutdated = true;
    this.loaded.set(await getCardsDetail(this.key()));
    this.isOutdated = false;
  }

  /** For the return from a card's page. */
  async updateAfter(fromUrl = ""): Promise<void> {
    if (CARD_PAGES.includes(parseAddress(fromUrl).path)) await this.readAgain();
  }

  /** Editing an outdated copy would undo what was saved since, so it is read again first. */
  private async latest(type: FixedCardType): Promise<Card | undefined> {
    if (this.isOutdated) await whileWaiting(() => this.readAgain());
    return this.detail?.cards[type]?.[0] as Card | undefined;
  }

  private async open(type: FixedCardType, how: "read" | "edit"): Promise<void> {
    await this.latest(type);
    await this.areas(this.detail!)[type][how]();
  }

  view(): Part {
    return this.loaded.view((detail) =>
      Object.entries(this.areas(detail)).map(([type, area]) => this.areaView(type as FixedCardType, area)),
    );
  }

  private areas({ custInfo, cards }: VisitCardsDetail): Record<FixedCardType, CardArea> {
    const { customerName, ispotential } = custInfo;
    const customerId = custInfo.customerId ?? this.key().customerId;
    const visit = { scheduleId: this.key().scheduleId, customerId, isMySchedule: this.mayEdit };
    const named = { ...visit, customerName };
    return {
      SUMMARY: this.summary({ ...visit, ispotential }, cards.SUMMARY?.[0]),
      PUBLICITY_MATERIALS: this.publicity(
        named,
        cards.PUBLICITY_MATERIALS?.[0] as PublicityMaterial | undefined,
      ),
      DISTRIBUTION: this.distribution(named, cards.DISTRIBUTION?.[0] as Distribution | undefined),
      SALES_REPORT: this.sales(visit, cards.SALES_REPORT ?? []),
    };
  }

  private summary(visit: VisitSummaryForm, record?: SummaryRecord): CardArea {
    const { summary, intention, contents } = record ?? {};
    const form = {
      ...visit,
      visitSummary: summary ?? "",
      intention: intention ?? "",
      contents: contents ?? "",
    };
    return {
      title: SUMMARY,
      preview: record && summaryView(form),
      read: () => openPage("pages/scheduleVisitSummaryDetail", form),
      edit: () => openSummaryEditor(form, this.host.page.url),
    };
  }

  private publicity(visit: CardVisit, publicityMaterial?: PublicityMaterial): CardArea {
    const query = { ...visit, publicityMaterial };
    return {
      title: PUBLICITY,
      preview: publicityMaterial && this.publicityPreview(publicityMaterial),
      read: () => openPage("pages/scheduleVisitPropagandaDetail", query),
      edit: () => openPage("pages/scheduleVisitAddPropaganda", { ...query, fromPageUrl: this.host.page.url }),
    };
  }

  private publicityPreview(card: PublicityMaterial): Part {
    if (!this.editsPhotos) return publicityPreview(card);
    return publicityWithStrips(card, (field) => this.publicityPhotos.view(card, field));
  }

  private distribution(visit: CardVisit, distribution?: Distribution): CardArea {
    const query = { ...visit, distribution };
    return {
      title: DISTRIBUTION,
      preview: distribution && this.distributionPreview(distribution),
      read: () => openPage("pages/scheduleVisitShopDetail", query),
      edit: () => openPage("pages/scheduleVisitAddShop", { ...query, fromPageUrl: this.host.page.url }),
    };
  }

  private distributionPreview(card: Distribution): Part {
    if (!this.editsPhotos) return distributionView(card);
    return distributionView(card, this.distributionPhotos.view(card, "picUrls"));
  }

  private sales(visit: CardVisit, reports: VisitSalesReport[]): CardArea {
    const [first] = reports;
    // Filed under the page's customer, like all reports of the visit.
    const customerId = this.key().customerId ?? visit.customerId;
    const reported = { ...visit, customerId, visitUrl: this.host.page.url };
    return {
      title: "销量上报",
      preview: first && [fact("月份", monthOf(first)), reportView(first)],
      read: () => openSaleReportList(reported),
      edit: () => addSaleReport(reported),
      readText: `全部 ${reports.length} 条`,
      editText: "新增",
    };
  }

  private areaView(type: FixedCardType, { title, preview, readText = "查看", editText }: CardArea): Part {
    const action = (text: string, how: "read" | "edit") =>
      html`<button type="button" class="fixed-action" aria-label="${title} ${text}" @click=${() => this.open(type, how)}>${text}</button>`;
    const actions = html`${preview ? action(readText, "read") : nothing}
      ${this.mayEdit ? action(editText ?? (preview ? "编辑" : "填写"), "edit") : nothing}`;
    return section(title, preview ?? html`<p class="fixed-empty">尚未填写</p>`, actions, "fixed-card");
  }
}
