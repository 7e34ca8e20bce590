/**
 * Starts the app over the start page. Only what the first screen needs is in here; the rest is fetched when it
 * is called for.
 */
import "#session/onlyOnce";
import "#core/polyfills";
import { html } from "lit-html";
import { appContext, rest, settings } from "#core/config";
import { data } from "#core/data";
import { trackTasks } from "#core/owner";
import { isWeiXin } from "#core/platform";
import { watchKeyboard } from "#phone/keyboard";
import { shell } from "#phone/shell";
import { createApp } from "#screen/app";
import { watchCutTexts } from "#screen/cutText";
import { alert, ask, installNotices } from "#screen/dialogs";
import { watchFailures } from "#screen/failures";
import { picture } from "#screen/icons";
import { openLayer } from "#screen/layer";
import { leavePage } from "#screen/leave";
import { prefetchBlocks } from "#screen/manifest";
import { Page } from "#screen/page";
import * as stack from "#screen/stack";
import { openWerper } from "#screen/viewer";
import { installViewFailure } from "#screen/viewFailure";
import { navbar } from "#screen/views";
import { answerDocumentEvents } from "#session/documentEvents";
import { enter } from "#session/entry";
import { clicked } from "#session/links";
import { installLogin } from "#session/login";
import { applyLanguage } from "#session/login/foot";
import { initApp, showTab } from "#session/tabs";

/** False in the delivered build, which so leaves out the simulated phone and the hook for tests. */
declare const APP_HAS_DEV_TOOLS: boolean;

const BROADCAST_PERIOD = 1_000_000;
/** Lets the login be painted before the blocks compete with it. */
const PREFETCH_DELAY = 500;
/** Fetched ahead and kept, as it is shown when nothing more can be fetched. */
const lostConnection = new Image();

async function start(): Promise<void> {
  const asked = new URLSearchParams(location.search);
  if (APP_HAS_DEV_TOOLS && asked.has("phone") && !shell() && mayFakePosition()) {
    const { installPhone } = await import("#phone/simulated/phone");
    installPhone(asked.get("phone")!, asked.get("phoneVersion") ?? undefined);
  }
  trackTasks();
  createApp();
  installViewFailure();
  installNotices();
  watchFailures();
  watchKeyboard();
  watchCutTexts();
  answerDocumentEvents();
  if (isWeiXin() && settings.chatScriptUrl) addScript(settings.chatScriptUrl);
  initApp();
  installLogin();
  // Some shells inject their bridge only after the page has loaded.
  if (shell()) await connectPhone();
  else document.addEventListener("plusready", connectPhone, { once: true });
  // A language chosen on the login screen lasts.
  if (rest.isOpenMultilingual || appContext.lang !== "zh-cn") void applyLanguage();
  const myBraodCast = setInterval(async () => {
    const { askForBroadcast } = await import("#session/broadcast");
    if (await askForBroadcast()) clearInterval(myBraodCast);
  }, BROADCAST_PERIOD);
  await enter();
  setTimeout(prefetchBlocks, PREFETCH_DELAY);
  lostConnection.src = picture("no-network");
}

const connectPhone = (): Promise<void> =>
  import("#session/phoneEvents").then(({ plusReady }) => plusReady()).catch(reportError);

/** The simulated phone can fake a position, so beside the company's services it is allowed only on localhost. */
const mayFakePosition = (): boolean =>
  !settings.serviceUrl || ["localhost", "127.0.0.1", "[::1]"].includes(location.hostname);

const addScript = (src: string): void =>
  document.head.append(Object.assign(document.createElement("script"), { src }));

const ready = start();

/** Lets browser tests reach any page, or stand in for one; the app itself never uses it. */
if (APP_HAS_DEV_TOOLS && new URLSearchParams(location.search).has("test")) {
  const tools = {
    ...stack,
    leavePage,
    navbar,
    ask,
    alert,
    showTab,
    openLayer,
    openWerper,
    clicked,
    Page,
    html,
    rest,
    data,
  };
  Object.assign(window, { __app: { ready, ...tools } });
}
