/** The way back of the pages that the list of all modules opens. The home page's menu may open them, too. */
import { samePage } from "#screen/address";
import { goBack, previousPage } from "#screen/stack";

export const backToModules = (): Promise<boolean> =>
  samePage(previousPage()?.url, "pages/home")
    ? goBack()
    : goBack({ url: "pages/moreWorkModule", force: true });
