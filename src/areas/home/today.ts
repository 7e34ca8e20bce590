/** Today's block on the home page: opens the schedule or starts an unplanned visit. */
import { html } from "lit-html";
import { format } from "#core/dates";
import { isPatrol } from "#core/user";
import { icon } from "#screen/icons";
import { openPage } from "#screen/stack";
import { button } from "#screen/views";
import { showTab } from "#session/tabs";

/** Patrol staff begin with the route they check, the others with a terminal. */
function addVisit(): void {
  void openPage(isPatrol() ? "pages/patrolRefer" : "pages/referVisitCustomer", { plannedTime: Date.now() });
}

const WEEKDAYS = "日一二三四五六";

export function todaysWork() {
  const today = new Date();
  return html`
    <section class="block home-schedule">
      <button type="button" class="homePageMySchedule" @click=${() => showTab("view-1")}>
        <span class="home-day num">${today.getDate()}</span>
        <span class="home-today"><b>我的日程<span class="J-toMy">${icon("forward")}</span></b><small>${format(today, "M月d日")} 周${WEEKDAYS[today.getDay()]}</small></span>
      </button>
      ${button({ text: html`${icon("plus")}新增拜访`, kind: "plain", className: "J-addvisit", onClick: addVisit })}
    </section>`;
}
