/** A document for reading, in the app and on the public page. */
import { html, nothing, type TemplateResult } from "lit-html";
import type { AudioPlayer } from "#areas/knowledge/audioPlayer";
import { hasTags, type KnowledgeRecord } from "#areas/knowledge/record";
import { grouped, knowItemImg, standdatefmt } from "#screen/helpers";
import type { Part } from "#screen/views";

interface DocumentOptions {
  /** Renders a body that is markup; it must clean it. */
  article: (markup: string) => TemplateResult;
  player?: AudioPlayer;
  /** Beside the author, such as the audit state. */
  mark?: Part;
}

export function documentView(
  knowledge: KnowledgeRecord,
  { article, player, mark }: DocumentOptions,
): TemplateResult {
  const { name, creator, creationTime, viewCount, picUrl, lables } = knowledge;
  const body = knowledge.content || knowledge.contentTxt || "";
  const facts = [creator, standdatefmt(creationTime), viewCount && `阅读 ${grouped(viewCount)}`].filter(
    Boolean,
  );
  const labels = (lables ?? []).map((label) => label?.lableName).filter(Boolean);
  return html`
    <section class="know-document">
      <h2 class="know-detail-title">${name}</h2>
      <p class="know-facts">${facts.map((text) => html`<span>${text}</span>`)}${mark}</p>
      ${picUrl ? html`<img class="know-cover" src=${knowItemImg(picUrl)} alt="" />` : nothing}
      ${player?.view()}
      <div class="know-detail-content">${hasTags(body) ? article(body) : html`<p class="article know-plain">${body}</p>`}</div>
      ${labels.length ? html`<p class="know-labels">${labels.map((text) => html`<span>${text}</span>`)}</p>` : nothing}
    </section>`;
}
