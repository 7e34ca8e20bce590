/** The user's signs of today, and the way to a new one, to the day's trace and to the subordinates' signs. */
import { html, nothing, type TemplateResult } from "lit-html";
import { getSignRecord, isManageSign } from "#areas/signIn/sign";
import { signTimeline, timelineEntries } from "#areas/signIn/signViews";
import { loadedRecord } from "#blocks/loadedRecord";
import { format, weekdayOf } from "#core/dates";
import { currentRole } from "#core/user";
import { icon } from "#screen/icons";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { bottomBar, content, emptytip, listRow, navbar, rows, section } from "#screen/views";

const today = () => format(Date.now(), "yyyy-MM-dd");

export default class SignTodayPage extends Page {
  static override pageName = "SignToday";
  private day = today();
  private maySeeOthers = currentRole().roleCode === "G30";
  private readonly timeline = signTimeline(this);
  private readonly signs = loadedRecord(this, {
    load: () => getSignRecord(this.day),
    onLoad: (signs) => this.timeline.render(timelineEntries(signs)),
  });

  override pageInit(): void {
    void this.askPermission();
    // If the app stays open overnight, yesterday's sign-ins would look like today's.
    this.listen(document, "visibilitychange", () => this.day !== today() && this.afterFromPageBack());
  }

  /** Midnight may have passed since the last showing. */
  override afterFromPageBack(): void {
    this.day = today();
    void this.signs.load();
  }

  private async askPermission(): Promise<void> {
    if (await isManageSign().catch(() => false)) this.maySeeOthers = true;
    this.render();
  }

  view(): TemplateResult {
    return html`
      ${navbar({ title: "今日签到" })}
      ${content([this.headView(), this.signs.view((signs) => (signs.length ? this.timeline.view() : emptytip()))])}
      ${bottomBar([{ text: "签到", onClick: () => openPage("pages/signAdd") }])}`;
  }

  private headView(): TemplateResult {
    const { day } = this;
    const count = this.signs.value?.length;
    return section(
      html`<span class="num">${format(day, "MM月dd日")}&nbsp;&nbsp;${weekdayOf(day)}</span>`,
      rows(
        [
          listRow({
            media: icon("navigate"),
            title: "签到轨迹",
            onClick: () => openPage("pages/signTrace", { dateStr: day }),
          }),
          this.maySeeOthers
            ? listRow({
                media: icon("person_2"),
                title: "下属签到",
                onClick: () => openPage("pages/signDetails"),
              })
            : nothing,
        ],
        "sign-links",
      ),
      count ? `已签到 ${count} 次` : "",
    );
  }
}
