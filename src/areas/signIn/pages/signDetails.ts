/** The sign-in days of the people whom the user manages. */
import { html, type TemplateResult } from "lit-html";
import { type DailySignIn, listSignInDays } from "#areas/signIn/sign";
import { chips, fixedChips } from "#blocks/filter/chips";
import { range } from "#blocks/filter/dates";
import { type FilterDefinition, listFilter } from "#blocks/filter/filter";
import { refer, several } from "#blocks/filter/refer";
import { filterButton } from "#blocks/list/listBar";
import { pagedList } from "#blocks/list/pagedList";
import { dotted } from "#core/texts";
import { clockfmt, generateAvatar, standdatefmt } from "#screen/helpers";
import { Page } from "#screen/page";
import { openPage } from "#screen/stack";
import { content, navbar, type RowOptions, tag } from "#screen/views";

const signFilter: FilterDefinition = {
  items: [
    refer({ key: "person", label: "人员", referType: "person", ...several }),
    refer({ key: "marketArea", label: "区域市场", referType: "TERareas", ...several }),
    refer({ key: "search_EQ_postInfo", label: "岗位", referType: "postInfo", ...several }),
    chips({
      key: "isDistributor",
      label: "编制",
      chips: fixedChips({ 正编: "0", 经销商: "1" }),
      choose: "one",
    }),
    range({ startKey: "begindate", endKey: "endDate", label: "拜访日期" }),
  ],
  reopens: "blank",
  empty: "omit",
};

export default class SignDetailsController extends Page {
  private readonly filter = listFilter(this, signFilter, () => this.list.reloadFromTop());

  private readonly list = pagedList<DailySignIn>(this, {
    load: () => listSignInDays(this.filter.getFilterData()),
    row: dayRow,
    emptyToast: "没有更多的数据了！",
    endToast: "没有更多的数据了！",
  });

  view(): TemplateResult {
    return html`
      ${navbar({ title: "下属签到", right: [filterButton(this.filter)] })}
      ${content(this.list.view())}`;
  }
}

function dayRow(day: DailySignIn): RowOptions {
  const { personId, personName, signCount, lastSignTime } = day;
  const signDate = standdatefmt(day.signDate);
  const openTrace = (personId: string, dateStr: string) => () =>
    openPage("pages/signTrace", { personId, dateStr, personName: personName ?? "" });
  return {
    media: generateAvatar(personName || "无"),
    title: personName,
    after: signCount ? tag(`签到 ${signCount} 次`) : "",
    lines: [
      dotted(signDate, day.marketAreaName, day.postName),
      dotted(clockfmt(lastSignTime), day.lastSignAddress),
    ],
    // Without a person the trace would show the user's own signs.
    onClick: personId && signDate ? openTrace(personId, signDate) : undefined,
  };
}
