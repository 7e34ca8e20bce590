/** Starts the app over the start page. */
import { createApp } from "#screen/app";
import { installNotices } from "#screen/dialogs";
import { goBack, openPage } from "#screen/stack";
import { initApp, showTab } from "#session/tabs";

createApp();
installNotices();
initApp();
void showTab("view-3");

/** Lets browser tests reach any page; the app itself never uses it. */
if (new URLSearchParams(location.search).has("test"))
  Object.assign(window, { __app: { openPage, goBack, showTab } });
