/** The commitment that an applicant accepts before a new application. Agreeing isn't recorded. */
import { html, type TemplateResult } from "lit-html";
import type { TypeQuery } from "#areas/activities/activity";
import { article } from "#blocks/article";
import { loadedRecord } from "#blocks/loadedRecord";
import { get } from "#core/service";
import { toast } from "#screen/dialogs";
import { Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, section } from "#screen/views";

export default class AgreementsInterfacePage extends Page<TypeQuery & { junpPath?: string }> {
  private readonly commitment = loadedRecord(this, {
    load: () => get<{ content: string }>("reze-act/mer/agreements/get-content"),
    onFailure: () => void toast("获取承诺失败", "tips"),
  });

  view(): TemplateResult {
    const { junpPath, ...type } = this.query;
    return html`
      ${navbar({ title: "申请承诺" })}
      ${content(this.commitment.view(({ content: text }) => (text ? section("", article(text), "", "commitment") : emptytip())))}
      ${bottomBar([
        { text: "不同意", kind: "plain", onClick: () => goBack() },
        { text: "同意", onClick: () => openPage("pages/mkma/activityApplyBasicInfoEdit", type) },
      ])}`;
  }
}
