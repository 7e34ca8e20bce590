/** A document as a row, the same in every list. */
import { html } from "lit-html";
import type { Id } from "#areas/knowledge/knowledge";
import type { KnowledgeRecord } from "#areas/knowledge/record";
import { dotted } from "#core/texts";
import { grouped, knowItemImg, standdatefmt } from "#screen/helpers";
import { openPage } from "#screen/stack";
import type { RowOptions } from "#screen/views";

export const openKnowledge = (knowledgeId: Id) => openPage("pages/knowledgeDetail", { knowledgeId });

export function knowledgeRow(knowledge: KnowledgeRecord): RowOptions {
  const { id, name, picUrl, creator, creationTime, likeCount } = knowledge;
  const facts = [creator, standdatefmt(creationTime), likeCount && `${grouped(likeCount)} 赞`];
  return {
    className: "know-item",
    media: html`<img src=${knowItemImg(picUrl)} alt="" loading="lazy" />`,
    title: name,
    lines: [dotted(...facts)],
    arrow: false,
    onClick: () => openKnowledge(id),
  };
}
