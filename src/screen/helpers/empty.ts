/** Empty states. */
import { html, type TemplateResult } from "lit-html";
import { picture } from "#screen/icons";
import type { Part } from "#screen/views";

export interface EmptyTip {
  text?: Part;
  picture?: string;
  /** Below the text, such as a retry button. */
  below?: Part;
}

/** The picture of an empty list above a text, the page's own if it has one. */
export const emptytip = ({ text = "暂无数据", picture: name = "empty", below }: EmptyTip = {}) => html`
  <div class="emptytip ui-emptytip"><img src=${picture(name)} alt="" /><p>${text}</p>${below}</div>`;

const cardNote = (text: string) => (): TemplateResult => html`<div class="ui-card-emptytip">${text}</div>`;

export const cardEmptytip = cardNote("暂无数据");
export const knowledgeFileEmptytip = cardNote("无相关文件");
export const knowledgeEmptytip = cardNote("无相关知识");
