/** All work modules that the user's role may open. */
import { html } from "lit-html";
import { type Module, modulesFor, openingOf } from "#areas/home/modules";
import { moduleTile } from "#areas/home/moduleTile";
import { showInInbox, WAITING } from "#blocks/approval/inbox";
import { currentRole } from "#core/user";
import { type BackRule, Page } from "#screen/page";
import { goBack, openPage } from "#screen/stack";
import { content, emptytip, navbar, section } from "#screen/views";

export default class MoreWorkModulePage extends Page {
  static override pageName = "MoreWorkModule";

  override afterFromPageBack(): void {
    showInInbox(WAITING);
  }

  override backRule(): BackRule {
    return { action: () => goBack({ url: "pages/home", force: true }) };
  }

  private open(module: Module): void {
    const opening = openingOf(module, currentRole());
    if (opening) void openPage(opening.page, opening.query);
  }

  view() {
    const groups = modulesFor(currentRole());
    return html`
      ${navbar({ title: "全部功能" })}
      ${content(
        groups.length
          ? groups.map(({ title, modules }) =>
              section(
                title,
                html`<div class="module-grid">
                  ${modules.map((module) =>
                    moduleTile({
                      id: module.pageId,
                      caption: module.contentData,
                      icon: module.icon,
                      open: () => this.open(module),
                    }),
                  )}
                </div>`,
              ),
            )
          : emptytip(),
      )}`;
  }
}
