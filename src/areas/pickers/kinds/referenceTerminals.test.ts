import { beforeEach, test } from "node:test";
import { expect } from "@playwright/test";
import { referenceTerminals } from "#areas/pickers/kinds/referenceTerminals";
import { fakeLocalStorage } from "#core/fakeStorage";
import { setValueToLocalStorage, writeJSON } from "#core/storage";

beforeEach(() => fakeLocalStorage.clear());

test("each list is narrowed by what the form has chosen before", () => {
  writeJSON("personInfoStr", { organization: [{ organizationId: "unit", organizationCode: "0212" }] });
  setValueToLocalStorage("organizationId", "stored");
  const query = { filterData: "chosen", organzationId: "org", terminalStoreId: "shop" };
  const asked = Object.fromEntries(
    Object.entries(referenceTerminals).map(([type, kind]) => [
      type,
      "extras" in kind ? kind.extras(query) : undefined,
    ]),
  );
  expect(asked).toMatchObject({
    seniorTerminalTypeId: { "search_EQ_canalType.id": "chosen", sort: "code,asc" },
    cityMarketId: { search_EQ_organizationType: 5, "search_EQ_organization.id": "unit" },
    terminalGradeId: {
      ...{ search_EQ_isEnable: "1", "search_EQ_canalType.id": "chosen" },
      "search_EQ_organization.id": "stored",
    },
    seniorCustomerId: { supplierId: "chosen" },
    belonTerminalStoreId: {
      ...{ "search_EQ_terminalSuppliers.customer.id": "chosen", "search_EQ_terminalBases.isEnable": 1 },
    },
    activityGoodsFilter: { applyBaseId: "chosen" },
    posAdjustCustomers: { "search_EQ_organization.id": "org", "search_EQ_terminalStore.id": "shop" },
  });
});
