/**
 * What the pages of an activity's components (participants, orders, team …) share. They leave by a plain back: the
 * application or summary below stays on its tab and loads its figures again.
 */
import { type PagePath, type QueryOf, unchecked } from "#screen/links";
import { goBack, previousPage, reloadPage } from "#screen/stack";

export interface ComponentQuery {
  /** The id of the activity's application, also in a summary. */
  applyId?: string;
  sumApplyId?: string;
  policyBaseId?: string;
  /** The approval state of the bill that opened the page. */
  approveStatus?: string | number;
  /** "apply" for an application; anything else is a summary. */
  pageType?: string;
  activityTypeId?: string;
  activityTypeCode?: string;
  activityTypeName?: string;
  policyTypeId?: string;
  policyTypeCode?: string;
  policyTypeName?: string;
  placeTypeId?: string;
  forNum?: string;
  junpType?: string;
}

/** What each of these pages passes on to the next. */
export function componentQuery(query: ComponentQuery): ComponentQuery {
  const { applyId, sumApplyId, policyBaseId, approveStatus, pageType, activityTypeId } = query;
  return { applyId, sumApplyId, policyBaseId, approveStatus, pageType, activityTypeId };
}

export const isApplication = ({ pageType }: ComponentQuery): boolean => pageType === "apply";

/** Leaves for a freshly loaded page. If the user didn't come through it, it takes the current page's place. */
export function returnTo<U extends PagePath>(page: U, query: QueryOf<U>): Promise<unknown> {
  const url = unchecked(page);
  return previousPage()?.url.split("?")[0] === page
    ? goBack({ url, force: true, query: query as object })
    : reloadPage(url, query as object);
}
