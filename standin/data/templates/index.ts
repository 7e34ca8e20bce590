/** The form templates as they are published. */
import { billTemplates } from "#standin/data/templates/bills";
import { visitTemplates } from "#standin/data/templates/visits";

export const templates = [...visitTemplates, ...billTemplates];
