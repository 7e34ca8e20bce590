/** The programme of an activity, as plain text. */
import { html, type TemplateResult } from "lit-html";
import type { Maybe } from "#core/nullable";
import { Page } from "#screen/page";
import { content, emptytip, navbar, section } from "#screen/views";

export default class VHActivityProtocolPage extends Page<{ programContent?: Maybe<string> }> {
  static override pageName = "VHActivityProtocolController";

  view(): TemplateResult {
    const { programContent } = this.query;
    const text = section("", html`<p class="activity-programme">${programContent}</p>`);
    return html`${navbar({ title: "活动方案" })}${content(programContent ? text : emptytip({ text: "暂无活动方案" }))}`;
  }
}
