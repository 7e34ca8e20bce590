/** The way back that the plan pages share. */
import { samePage } from "#screen/address";
import { goBack, previousPage } from "#screen/stack";

const LIST = "pages/deliveryplan";

/** A list that is still open keeps its filter; it reloads by itself. */
export const backToPlanList = (): Promise<boolean> =>
  samePage(previousPage()?.url, LIST) ? goBack() : goBack({ url: LIST, force: true });
