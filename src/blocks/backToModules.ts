/** The way back of the pages that the list of all modules opens. */
import { goBack } from "#screen/stack";

export const backToModules = (): Promise<boolean> => goBack({ url: "pages/moreWorkModule", force: true });
