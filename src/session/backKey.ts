/**
 * What one press of the phone's back key does: the first step that applies handles it. Overlays close first, a home
 * page leaves the app, and otherwise the page's `backRule` decides.
 */

import { rest } from "#core/config";
import { samePage } from "#screen/address";
import { closeDialog } from "#screen/dialogs";
import { type Layer, openLayers } from "#screen/layer";
import { leavePage } from "#screen/leave";
import type { PagePath } from "#screen/links";
import { mainView } from "#screen/stack";
import { photoBrowser, viewer } from "#screen/viewer";
import { pressToLeave } from "#session/leaveApp";

/** Returns true if it has handled the press. */
type Step = () => boolean;

const STEPS: Step[] = [
  /** An upload is in progress, and leaving the page would lose it. */
  () => !rest.backStatus,
  closeDialog,
  /** Photos that were opened from a layer lie above it, so they close first. */
  () => photoBrowser.close(),
  closeLayer,
  () => mainView()?.currentPage?.isWriting === true,
  leaveFromHome,
  () => viewer.close(),
  closePanel,
];

export function pressBack(): void {
  if (!STEPS.some((step) => step())) void leavePage();
}

/** The filter panel is part of its page, which decides before it. */
const isPanel = (layer: Layer): boolean => layer.options.kind === "side";

function closeLayer(): boolean {
  const layer = openLayers().findLast((one) => !isPanel(one) && one.options.onBackKey !== false);
  layer?.dismiss();
  return layer !== undefined;
}

const HOME_PAGES: PagePath[] = [
  ...(["pages/home", "pages/scheduleVisitIndex", "pages/category", "pages/cart"] as const),
  ...(["pages/knowledgeIndex", "pages/information", "pages/adjustsearchfx", "pages/my"] as const),
];

/** Opened from another page, a home page is left like any other. */
function leaveFromHome(): boolean {
  const view = mainView();
  if (!view?.current || view.history.length > 1) return false;
  const { url } = view.current;
  if (!HOME_PAGES.some((page) => samePage(url, page))) return false;
  pressToLeave();
  return true;
}

/** Closes the filter panel. On a page with a back rule of its own the press goes on to it, unless the panel objects. */
function closePanel(): boolean {
  const panel = openLayers().findLast(isPanel);
  const rule = mainView()?.currentPage?.currentBackRule();
  panel?.close();
  const isFirst = Boolean(panel?.options.onBackKey) || (!rule?.ask && !rule?.action);
  return panel !== undefined && isFirst;
}
