/** One organisation level of an analysis. A row opens the level below as a new page. */

import { html, type TemplateResult } from "lit-html";
import { dateRanges } from "#areas/analysis/dateRanges";
import {
  isLastLevel,
  type LevelPair,
  type LevelReply,
  type LevelRow,
  type LevelSubject,
} from "#areas/analysis/levelPairs";
import { asSent } from "#areas/analysis/replies";
import { card, progress } from "#areas/analysis/views";
import { PERIODS, type Period, periodTabs } from "#blocks/chart/periodTabs";
import { DatedPage } from "#blocks/datedPage";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { post } from "#core/service";
import { dotted } from "#core/texts";
import { openPage } from "#screen/stack";
import { content, emptytip, listRow, navbar, type Part, rows } from "#screen/views";

interface LevelQuery extends LevelSubject {
  /** The organisation whose children are listed. */
  analysisOrgId?: Maybe<string>;
  analysisOrgType?: Maybe<number | string>;
  analysisOrgName?: Maybe<string>;
  formPageUrl?: string;
}

export abstract class LevelPage extends DatedPage<LevelQuery> {
  protected abstract readonly pair: LevelPair;
  protected readonly isChildPage: boolean = false;
  private dateType: Period = "year";
  private readonly dateRanges = dateRanges();
  private readonly level = loadedRecord(this, { load: () => this.load(), skeletonOnReload: true });

  private load(): Promise<Maybe<LevelReply>> {
    const { pair, query } = this;
    const asked = { dateRange: this.dateRanges[this.dateType], busiProperty: pair.busiProperty(query) };
    if (!this.isChildPage && query.formPageUrl !== pair.childLevelPage)
      return post<LevelReply>(pair.oneLevelKey, { manageRange: { organizationId: "" }, ...asked });
    const analysisOrgDto = { id: query.analysisOrgId, organizationType: query.analysisOrgType };
    return post<LevelReply>(pair.childLevelKey, { manageRange: null, ...asked, analysisOrgDto });
  }

  private openBelow({ id, organizationType, name }: LevelRow, subject: LevelSubject): void {
    const { oneLevelPage, childLevelPage } = this.pair;
    const below = { analysisOrgId: id, analysisOrgType: organizationType, analysisOrgName: name };
    const query = { ...below, ...subject };
    if (this.isChildPage) void openPage(oneLevelPage, { ...query, formPageUrl: childLevelPage });
    else void openPage(childLevelPage, query);
  }

  private list({ manageRange, analysisIndexs }: LevelReply): Part {
    const list = rowsOf(analysisIndexs);
    if (list.length === 0) return emptytip();
    const property = manageRange?.busiProperty ?? this.pair.busiProperty(this.query);
    const largest = Math.max(...list.map(({ value }) => Number(value) || 0));
    const row = (one: LevelRow) =>
      listRow({
        title: one.name,
        after: html`<b class="analysis-amount">${asSent(one.value, one.unit ?? "")}</b>`,
        lines: [progress((Number(one.value) / largest) * 100)],
        onClick:
          one.id && !isLastLevel(one.organizationType)
            ? () => this.openBelow(one, this.pair.subjectOf(property))
            : undefined,
      });
    return card(dotted(this.query.analysisOrgName, this.pair.nameOf(property, list)), rows(list.map(row)));
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: this.pair.title })}
      ${periodTabs(PERIODS, this.dateType, (dateType) => {
        this.dateType = dateType;
        void this.level.load();
      })}
      ${content(this.level.view((reply) => this.list(reply)))}`;
  }
}
