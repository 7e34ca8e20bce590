/** A ranking by completion of the sales target, for one product group. The order is the server's under every period. */
import { html, nothing, type TemplateResult } from "lit-html";
import { asSent, type Figure } from "#areas/analysis/replies";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import { type Maybe, type Nullable, namedRows } from "#core/nullable";
import { get } from "#core/service";
import { rankChange, rankingImg } from "#screen/helpers";
import { titleMenu } from "#screen/menus";
import {
  type BarButton,
  content,
  emptytip,
  listRow,
  navbar,
  type Part,
  type RowOptions,
  rows,
  tabStrip,
} from "#screen/views";

export type RankingItem = Nullable<{
  marketTargetId: string;
  marketTargetName: string;
  staffName: string; // ours
  /** How many places were won or lost. */
  rank: number;
  finishRapio: Figure;
  pervRapio: Figure;
  totalRapio: Figure;
}>;

export interface RankingQuery {
  marketId?: Maybe<string>;
  dateType?: string;
  prodGroupId?: string;
}

const PERIODS = [
  ["0", "本月", "finishRapio"],
  ["1", "上月", "pervRapio"],
  ["2", "本年", "totalRapio"],
] as const;

export const listProductGroups = async () =>
  namedRows(rowsOf(await get<{ id: string; name: string }[]>("HTTP_SALESTARGETS_EXTSLPRODUCT")));

export abstract class RankingPage<Query extends object> extends DatedPage<Query> {
  protected abstract readonly title: string;
  protected dateType = "0";
  protected prodGroupId = "";

  protected abstract load(): Promise<Maybe<RankingItem[]>>;
  protected abstract row(item: RankingItem): RowOptions;

  protected buttons(): BarButton[] {
    return [];
  }

  private readonly groups = loadedRecord(this, {
    load: listProductGroups,
    onLoad: (groups) => {
      this.prodGroupId =
        (groups.find(({ id }) => String(id) === String(this.prodGroupId)) ?? groups[0])?.id ?? "";
    },
  });

  private readonly ranking = loadedRecord(this, {
    load: async () => rowsOf(await this.load()),
    skeletonOnReload: true,
  });

  private get period() {
    return PERIODS.find(([key]) => key === this.dateType) ?? PERIODS[0];
  }

  private choosePeriod(dateType: string): void {
    this.dateType = dateType;
    if (this.groups.value?.length) void this.ranking.load();
    else this.render();
  }

  private groupTabs(): Part {
    const tabs = this.groups.value?.map(({ id, name }) => ({ key: id, text: name, reloads: true }));
    if (!tabs?.length) return nothing;
    return tabStrip(tabs, this.prodGroupId, (id) => {
      this.prodGroupId = id;
      void this.ranking.load();
    });
  }

  private list(items: RankingItem[]): Part {
    if (items.length === 0) return emptytip();
    const [, periodName, ratio] = this.period;
    const row = (item: RankingItem, index: number) =>
      listRow({
        media: html`<span class="ranking-place">${rankingImg(index + 1)}</span>`,
        after: html`<b class="analysis-amount">${asSent(item[ratio])}</b><span class="ranking-change">${rankChange(item.rank)}</span>`,
        ...this.row(item),
      });
    return html`<p class="analysis-hint">${periodName}销量目标完成率与名次升降</p>${rows(items.map(row), "ranking")}`;
  }

  view(): TemplateResult {
    const [chosen, periodName] = this.period;
    const center = titleMenu<string>({
      title: `${this.title} · ${periodName}`,
      entries: PERIODS.map(([key, text]) => [key, text] as const),
      chosen,
      choose: (dateType) => this.choosePeriod(dateType),
    });
    const ranking = () => this.ranking.view((items) => this.list(items));
    // Opened for one group, the page does without the others.
    const failure = this.prodGroupId ? this.groups.failureLine() : undefined;
    return html`
      ${navbar({ title: this.title, center, right: this.buttons() })}
      ${this.groupTabs()}
      ${content(
        failure ? [failure, ranking()] : this.groups.view(({ length }) => (length ? ranking() : emptytip())),
      )}`;
  }
}
