/** Maps a reference field to its picker and the picker's query. */

import type { TemplateItem } from "#blocks/form/schema";
import { isOn } from "#core/nullable";
import { currentOrganization } from "#core/user";
import type { PageUrl } from "#screen/links";

export interface Picker {
  address: PageUrl;
  /** The picker's option kind. */
  kind: string;
  query: object;
}

/** What the form's page was opened with. `organzationId` is spelled like that everywhere. */
export interface FormQuery {
  organzationId?: unknown;
  terminalStoreId?: unknown;
  customerId?: unknown;
  canalTypeId?: unknown;
  applyBaseId?: unknown;
}

/** Archives whose code on the server differs from the one in templates. */
const ARCHIVES: Record<string, string> = { VH204: "varnholt-PayDisplay" };

/** Undefined for a field without a picker. */
export function pickerOf(item: TemplateItem, form: FormQuery): Picker | undefined {
  const mulit = isOn(item.multi);
  const { organzationId, terminalStoreId } = form;
  const place = { organzationId, terminalStoreId };
  if (item.type === "map") return { address: "pages/mapplus", kind: "map", query: { isAdjust: true } };
  if (item.type === "docrefer") {
    const code = ARCHIVES[item.refcode ?? ""] ?? item.refcode;
    const searchParams = { "search_EQ_custDoc.code": code, search_EQ_isEnable: 1 };
    return goods("custdoc", { searchParams, mtitle: item.refname, mulit });
  }
  if (item.type !== "refer") return undefined;
  switch (item.refkey) {
    case "terminalGoods":
    case "template_unit":
    case "template_diaplyway":
      return goods("getProductInfo", { selectValue: {}, mulit, searchParams: place });
    case "deal_goods":
      // The picker lists nothing without a business unit, and many openers of a bill pass none.
      return goods("getDealGoods", {
        mulit,
        searchParams: { organzationId: organzationId || currentOrganization().organizationId },
      });
    case "template_goodscategory":
      return option("productCategoryId", { filterData: terminalStoreId, mulit, searchParams: place });
    case "template_seniorTerminalTypeId":
      return option("seniorTerminalTypeId", {});
    case "template_terminaltype":
      return option("canalTypeId", { filterData: "", selectValue: "", mulit });
    case "template_terminalgrade":
      return option("terminalGradeId", { filterData: form.canalTypeId });
    case "template_terminal":
      return option("belonTerminalStoreId", { filterData: form.customerId, mulit });
    case "allow_goods":
      return option("activityGoodsFilter", { filterData: form.applyBaseId, selectValue: "" });
    case "template_person":
      return option("activityApplyPerson", { selectValue: "" });
    case "customers":
      return option("posAdjustCustomers", place);
    case "template_publicitymaterial":
    case "template_paydisplay":
      return undefined;
    default:
      console.warn(`refkey==${item.refkey},参照出错，请检查`);
      return undefined;
  }
}

const picker =
  (
    page:
      | "newAgentOptions"
      | "newAgentGoodOptions"
      | "newAgentGoodOptionsPost"
      | "NewActivityOptions"
      | "tree",
  ) =>
  (kind: string, query: object): Picker => ({
    address: `corpPages/${page}?type=${kind}`,
    kind,
    query,
  });
const goods = picker("newAgentGoodOptions");
const option = picker("newAgentOptions");
