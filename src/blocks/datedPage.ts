/**
 * A page with the figures of "today" or "this month". A phone keeps the app open overnight: on another day the page starts
 * anew, or the figures would still be those of the day before.
 */

import { standdatefmt } from "#screen/helpers/dates";
import { Page, type Query } from "#screen/page";
import { currentPage, reloadPage } from "#screen/stack";

export abstract class DatedPage<Q extends object = Query> extends Page<Q> {
  private readonly day = standdatefmt(Date.now());

  override pageInit(): void {
    this.listen(document, "visibilitychange", () => this.followToday());
  }

  override afterFromPageBack(): void {
    this.followToday();
  }

  private followToday(): void {
    if (standdatefmt(Date.now()) !== this.day && currentPage()?.url === this.page.url) void reloadPage();
  }
}
