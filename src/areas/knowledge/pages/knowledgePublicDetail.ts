/** A shared document, for anybody who has its link. The page runs without the app and sends nothing of a session. */
import { html, render } from "lit-html";
import { AudioPlayer } from "#areas/knowledge/audioPlayer";
import { documentView } from "#areas/knowledge/documentView";
import { type KnowledgeRecord, publicRefusal, voicePath } from "#areas/knowledge/record";
import { getUrl } from "#core/address";
import { judge } from "#core/envelope";
import { exchange, readJSONText } from "#core/exchange";
import { getUrlParam } from "#core/urlParams";
import { safeMarkup } from "#screen/sanitize";

const FAILED = "加载失败，请检查网络后重试";
const MISSING = "该知识不存在或已被删除";

const show = (view: unknown) => render(html`<main>${view}</main>`, document.body);

const note = (text: string, below?: unknown) =>
  html`<div class="public-note" role="status"><p>${text}</p>${below}</div>`;

/** Resolves with the document, or with the text that says why there is none. */
async function getPublicKnowledge(id: string): Promise<KnowledgeRecord | string> {
  const address = getUrl("reze-kb/api/knowledges/knowledge-datails", { id });
  const { ending, text } = await exchange({ method: "GET", address, headers: {} });
  const reply = readJSONText(text || "null");
  if (ending !== "success" || reply === undefined) return FAILED;
  const verdict = judge(reply);
  if (verdict.is === "sessionEnd") return FAILED;
  if (verdict.is === "refusal") return verdict.text || FAILED;
  const knowledge = verdict.data as KnowledgeRecord | null;
  return knowledge?.id ? knowledge : MISSING;
}

function showDocument(knowledge: KnowledgeRecord): void {
  const article = (markup: string) => html`<article class="article">${safeMarkup(markup)}</article>`;
  const update = () => show(documentView(knowledge, { article, player }));
  const voice = voicePath(knowledge);
  const player = voice ? new AudioPlayer(voice, { render: update, tell: (text) => alert(text) }) : undefined;
  if (knowledge.name) document.title = knowledge.name;
  update();
}

async function load(): Promise<void> {
  show(note("加载中"));
  const knowledge = await getPublicKnowledge(getUrlParam("knowledgeId", location.search));
  if (typeof knowledge === "string")
    show(note(knowledge, html`<button type="button" @click=${load}>重新加载</button>`));
  else if (publicRefusal(knowledge)) show(note(publicRefusal(knowledge)));
  else showDocument(knowledge);
}

void load();
