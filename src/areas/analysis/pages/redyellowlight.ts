/** The warning board: each indicator of the user's range beside a red, yellow or green lamp. */
import { html, type TemplateResult } from "lit-html";
import { getManageRange } from "#areas/analysis/manageRange";
import { card, orEmpty } from "#areas/analysis/views";
import {
  type Lamp,
  lampFigures,
  lampOf,
  type WarningBoardRow,
  type WarningIndicator,
} from "#areas/analysis/warnings";
import { rowsOf } from "#blocks/list/source";
import { loadedRecord } from "#blocks/loadedRecord";
import type { Maybe } from "#core/nullable";
import { post } from "#core/service";
import { Page } from "#screen/page";
import { content, navbar, type Part } from "#screen/views";

/**
 * Read out by screen readers through the lamp's label, since the lamp itself has no text.
 */
const LAMP_NAMES = { red: "红灯", yellow: "黄灯", green: "绿灯" };

/**
 * The lamp's key picks the text colour, the lamp's class and its label, so the three cannot
 * disagree.
 */
const figure = ([text, lamp]: [string, Lamp]) =>
  html`<b class="color-text-${lamp}">${text}<i class="warning-lamp analysis-${lamp}" role="img" aria-label=${LAMP_NAMES[lamp]}></i></b>`;

export default class RedyellowlightController extends Page {
  /**
   * Rows without indicators are dropped before display, so no card shows a name with nothing
   * beside it. If none remain, the view receives an empty list.
   */
  private readonly board = loadedRecord(this, {
    load: async () => rowsOf(await this.load()).filter((row) => rowsOf(row.sethhdWarnings).length > 0),
  });

  /**
   * Overridable along with labelOf: a subclass can change the source or the labels and keep the
   * filter and the layout.
   */
  protected async load(): Promise<Maybe<WarningBoardRow[]>> {
    // The range is the request's body, so it is awaited first; if it fails, nothing is posted.
    return post<WarningBoardRow[]>("HTTP_WORK_REDYELLOWLIGHT", await getManageRange());
  }

  protected labelOf({ moduleName }: WarningIndicator): Maybe<string> {
    return moduleName;
  }

  private row({ name, sethhdWarnings }: WarningBoardRow): Part {
    const line = (indicator: WarningIndicator) => {
      // One status decides the lamp, and lampFigures returns pairs of text and lamp, each drawn by
      // figure.
      const figures = lampFigures(indicator, lampOf(indicator.sethhdStatus));
      return html`<div class="analysis-line"><span>${this.labelOf(indicator)}</span>${figures.map(figure)}</div>`;
    };
    // The card's own title stays empty because the name stands beside the indicators.
    return card(
      "",
      html`<div class="warning-row"><h2 class="warning-name">${name}</h2><div>${rowsOf(sethhdWarnings).map(line)}</div></div>`,
    );
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "红黄灯预警" })}
      ${content(this.board.view((rows) => orEmpty(rows, (row) => this.row(row))))}`;
  }
}
