/** Every document that was read on this phone since the login. */
import { html } from "lit-html";
import { knowledgeRow } from "#areas/knowledge/knowledgeRow";
import { getLookHistory, isBackFromDetail } from "#areas/knowledge/lookHistory";
import { pagedList } from "#blocks/list/pagedList";
import { unpaged } from "#blocks/list/source";
import { minutefmt } from "#screen/helpers";
import { Page } from "#screen/page";
import { content, navbar } from "#screen/views";

export default class KnowledgeHistoryPage extends Page {
  private readonly list = pagedList(this, {
    load: () => unpaged(getLookHistory),
    row: (knowledge) => ({ ...knowledgeRow(knowledge), lines: [`浏览于 ${minutefmt(knowledge.lookTime)}`] }),
    pull: false,
  });

  override afterFromPageBack(): void {
    if (isBackFromDetail(this.page)) void this.list.reload();
  }

  view() {
    return html`${navbar({ title: "最近浏览" })}${content(this.list.view())}`;
  }
}
