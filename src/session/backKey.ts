/**
 * What one press of the phone's back key does: the first step that applies takes it. What lies on top goes
 * first, then a home page leaves the app, then the pages have their say.
 */

import { rest } from "#core/config";
import { data } from "#core/data";
import { closeDialog, confirmCaution } from "#screen/dialogs";
import { type Layer, openLayers } from "#screen/layer";
import { goBackFrom } from "#screen/leave";
import type { PageUrl } from "#screen/links";
import { goBack, mainView } from "#screen/stack";
import { photoBrowser, viewer } from "#screen/viewer";
import { pressToLeave } from "#session/leaveApp";

/** Answers true when the press is dealt with. */
type Step = () => boolean;

const STEPS: Step[] = [
  /** An upload is on its way: leaving the page would lose it. */
  () => !rest.backStatus,
  closeDialog,
  closeLayer,
  () => photoBrowser.close(),
  () => mainView()?.currentPage?.isWriting === true,
  leaveFromHome,
  () => viewer.close(),
  followRule,
  closePanel,
];

export function pressBack(): void {
  if (!STEPS.some((step) => step())) void goBackFrom();
}

/** The filter panel is part of its page, which decides before it. */
const isPanel = (layer: Layer): boolean => layer.options.kind === "side";

function closeLayer(): boolean {
  const layer = openLayers().findLast((one) => !isPanel(one) && one.options.onBackKey !== false);
  if (!layer) return false;
  if (layer.isWriting) return true;
  if (layer.options.onBackKey) layer.options.onBackKey();
  else layer.close();
  return true;
}

const HOME_PAGES = [
  ...["HomePage", "scheduleVisitIndex", "category", "indexManage", "KnowledgeIndex"],
  ...["Information", "client", "adjustsearchfx", "My"],
];

/** Opened from another page, a home page is left like any other. */
function leaveFromHome(): boolean {
  const view = mainView();
  if (!view?.current || view.history.length > 1 || !HOME_PAGES.includes(view.current.name)) return false;
  pressToLeave();
  return true;
}

const backTo = (url: PageUrl, query?: object): Promise<boolean> => goBack({ url, query, force: true });
const backFromForm = async (target?: { url: PageUrl; force: true }): Promise<boolean> =>
  (await confirmCaution("是否取消？")) && goBack(target);

/** Pages that do not lead back to the page they were opened from. */
const RULES: Readonly<Record<string, () => Promise<unknown>>> = {
  indentPromotionAdded: () =>
    backFromForm(
      data.pageFrom === "proinventory" ? undefined : { url: "pages/indentPromotionApply", force: true },
    ),
  indentPriceAdded: () => backFromForm({ url: "pages/indentPrice", force: true }),
  indentPrice: () => backTo("pages/moreWorkModule"),
  indentPromotionApply: () => backTo("pages/moreWorkModule"),
  InforMessDetail: () => goBack({ query: { msgCatalog: data.msgCatalog } }),
  InformationMess: () => backTo("pages/information"),
  InformationNotice: () => backTo(data.noticeParamFrom === "home" ? "pages/home" : "pages/information"),
  clienteleProspective: () =>
    data.qianzaiClientFromType === "33" ? backTo("pages/analysisCustomerkhfx") : goBack(),
};

/** The way back of the shown page, if it has a rule; the page's own back button takes it, too. */
export function followRule(): boolean {
  const name = mainView()?.current?.name ?? "";
  const rule = Object.hasOwn(RULES, name) ? RULES[name] : undefined;
  void rule?.();
  return rule !== undefined;
}

/** A page with a way back of its own, or with something typed, comes before its panel, unless that says otherwise. */
function closePanel(): boolean {
  const panel = openLayers().findLast(isPanel);
  const page = mainView()?.currentPage;
  panel?.close();
  const isFirst = Boolean(panel?.options.onBackKey) || (!page?.editing && !page?.pageBackAction);
  return panel !== undefined && isFirst;
}
