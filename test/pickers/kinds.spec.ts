/** Every kind of every picker of options: it opens, says what it is and what there is to choose. */

import { activityKinds } from "#areas/pickers/kinds/activity";
import { goodsKinds } from "#areas/pickers/kinds/goods";
import { postedKinds } from "#areas/pickers/kinds/posted";
import { referenceBills } from "#areas/pickers/kinds/referenceBills";
import { referenceCustomers } from "#areas/pickers/kinds/referenceCustomers";
import { referenceTerminals } from "#areas/pickers/kinds/referenceTerminals";
import type { OptionKindTable } from "#blocks/optionPicker/kind";
import { expect, test } from "../support/app";

/** What openers hand over, for all kinds together. */
const query = {
  pk_org: "1001AK0212",
  organizationCode: "0212",
  organzationId: "org0212",
  terminalStoreId: "outlet10001",
  searchParams: { organzationId: "org0212" },
  selectValue: { latitude: 36.66, longitude: 117.02 },
};

/** Each picker with the kinds that no service knows options for. */
const PICKERS: [name: string, kinds: OptionKindTable<never, object>, without: string[]][] = [
  [
    "newAgentOptions",
    { ...referenceCustomers, ...referenceBills, ...referenceTerminals },
    ["infoauth", "producttype", "productNameId"],
  ],
  ["newAgentGoodOptions", goodsKinds, ["infoauth"]],
  ["newAgentGoodOptionsPost", postedKinds, ["infoauth"]],
  ["NewActivityOptions", activityKinds, ["infoauth"]],
];

for (const [name, kinds, without] of PICKERS) {
  test(`every kind of ${name} has a title and shows what there is`, async ({ app }) => {
    test.slow();
    await app.login("region");
    const shown = app.page.locator(".page-current");
    for (const kind of Object.keys(kinds)) {
      await app.openPage(`corpPages/${name}?type=${kind}`, query);
      if (kind !== "producttype") await expect(shown.locator("h1, .tab-strip"), kind).toHaveText(/\S/);
      const found = shown.locator(".options .row-title, .options .emptytip p").first();
      if (without.includes(kind)) await expect(found, kind).toHaveCount(0);
      else await expect(found, kind).toHaveText(/\S/);
      await shown.getByRole("button", { name: "返回" }).tap();
    }
  });
}
