/** What stands where there is nothing to show. */
import { html, type TemplateResult } from "lit-html";
import { picture } from "#screen/icons";

/** The picture of an empty list above a text, the page's own if it has one. */
export const emptytip = ({ emptytipTxt }: { emptytipTxt?: string } = {}): TemplateResult => html`
  <div class="ui-emptytip emptytip"><img src=${picture("empty")} alt="" /><p>${emptytipTxt || "暂无数据"}</p></div>`;

export const emptytipHTML = emptytip();
/** For lists that stay empty until the user searches. */
export const visitEmptytipHTML = emptytip({ emptytipTxt: "暂无数据，请使用关键字搜索" });

const cardNote = (text: string) => (): TemplateResult => html`<div class="ui-card-emptytip">${text}</div>`;

export const cardEmptytip = cardNote("暂无数据");
export const knowledgeFileEmptytip = cardNote("无相关文件");
export const knowledgeEmptytip = cardNote("无相关知识");
