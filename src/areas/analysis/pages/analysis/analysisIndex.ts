/** The analysis home: today's terminal expansion, and this year's totals, each of which leads down the organisation. */
import { html, type TemplateResult } from "lit-html";
import { isLastLevel } from "#areas/analysis/levelPairs";
import { OverviewPage } from "#areas/analysis/overviewPage";
import type { Figure } from "#areas/analysis/replies";
import { card, cardLink, figures } from "#areas/analysis/views";
import { rowsOf } from "#blocks/list/source";
import type { LoadedRecord } from "#blocks/loadedRecord";
import type { Nullable } from "#core/nullable";
import { type Endpoint, get, post } from "#core/service";
import { userMarketArea } from "#core/user";
import { openPage } from "#screen/stack";
import { content, navbar, type Part } from "#screen/views";

type Total = Nullable<{ id: string; name: string; actTypeName: string; value: Figure; unit: string }>;
type Totals = Nullable<{ analysisIndexs: Total[] }>;
type OwnLevel = Nullable<{ organizationType: number | string }>;

async function getOwnLevel(): Promise<OwnLevel> {
  const { id } = userMarketArea();
  if (!id) return {};
  const group = await get<{ personMarkets: OwnLevel[] }>("HTTP_ANALYSIS_MARKETAREAGROUP", { id });
  return group?.personMarkets?.[0] ?? {};
}

export default class AnalysisIndex extends OverviewPage {
  private readonly ownLevel = this.block(getOwnLevel);
  private readonly bottleCaps = this.totals("HTTP_ANALYSIS_TERMINALACTIVE_BOTTLEGETTOTALNUM");
  private readonly activities = this.totals("HTTP_ANALYSIS_TERMINALACT_ACTGETTOTALNUM");
  private readonly purchases = this.block(() =>
    post<Totals>("HTTP_ANALYSIS_TERMINALSALE_PUSCHARSALE", { dateRange: this.dateRanges.year }),
  );

  /** These services take the scope from the session, and want an empty one sent. */
  private totals(endpoint: Endpoint): LoadedRecord<Totals> {
    const dateRange = this.dateRanges.year;
    return this.block(() =>
      post<Totals>(endpoint, {
        manageRange: { organizationId: "" },
        dateRange,
        busiProperty: {},
        analysisOrgDto: {},
      }),
    );
  }

  private totalCards({ organizationType }: OwnLevel): Part {
    const totalCard = (title: string, totals: LoadedRecord<Totals>, open: (total: Total) => unknown) => {
      const cell = (total: Total) => ({
        name: `${total.name ?? total.actTypeName ?? ""}${total.unit ? `(${total.unit})` : ""}`,
        value: total.value,
        onClick: isLastLevel(organizationType) ? undefined : () => void open(total),
      });
      return card(
        title,
        totals.view(({ analysisIndexs }) => figures(rowsOf(analysisIndexs).map(cell))),
      );
    };
    return [
      totalCard("本年瓶盖回收", this.bottleCaps, ({ name }) =>
        openPage("pages/analysis/bottleCapNum", { name }),
      ),
      totalCard("本年活动执行", this.activities, ({ id, actTypeName }) =>
        openPage("pages/analysis/inspectAnalysis", { actTypeId: id, actTypeName }),
      ),
      totalCard("本年终端进销存", this.purchases, ({ id }) =>
        openPage("pages/analysis/purcharSaleAnalysis", { actTypeId: id }),
      ),
    ];
  }

  view(): TemplateResult {
    const openExpansion = () => this.openDetail("pages/analysis/terminalExpandIndexDetail");
    const blocks = (): Part => [
      this.expansionCards({ link: cardLink("详情", openExpansion), showsValues: true }),
      this.ownLevel.view((level) => this.totalCards(level)),
    ];
    return html`
      ${navbar({ title: "决策分析", right: [{ text: "终端分析", onClick: openExpansion, hidden: Boolean(this.range.value) }] })}
      ${content(this.range.view(blocks))}`;
  }
}
