/** The base data that forms, filters and pickers of every area choose from. */

import { type Call, list, type Row } from "#standin/engine";
import { provide } from "#standin/provide";
import { search } from "#standin/query";

const isNamed = ({ name }: Row, { query }: Call) => name.includes(query["search_name_union"] ?? "");

/** The search box of the person pickers takes a name, a code or a department. */
const matchesSearch = ({ name, code, departmentName }: Row, { query }: Call) =>
  search([{ words: [name, code, departmentName] }], { search_LIKE_words: query["inputStr"] }).length > 0;

provide({
  services: [
    // Only the compact build asks for towns.
    list("HTTP_CUSTOMERS_REFER_DISTRICTS", "divisions", {
      only: ({ areaLevel }, { query }) => areaLevel < 5 || query["levelType"] === "4",
      row: ({ name, ...division }) => division,
    }),
    list("HTTP_CUSTOMERS_REFER_ORGANIZATIONS", "organizations"),
    list("HTTP_CUSTOMERS_REFER_BASETYPE", "channelTypes"),
    list("HTTP_CUSTOMERS_REFER_BRAND", "brands", { only: isNamed }),
    list("HTTP_CUSTOMERS_REFER_PRODUCTLINE", "productLines", { only: isNamed }),
    list("HTTP_CUSTOMERS_REFER_SALES", "persons"),
    list("HTTP_REF_PERSON", "persons", { only: matchesSearch, row: personReference }),
    list("HTTP_ACT_DEPARTMENT", "departments"),
    list("HTTP_MARKET_AREAS", "marketAreas"),

    list("HTTP_CUSTOMERS_GOODS", "goods"),
    list("HTTP_CUSTOMERS_GOODS_CATEGORYS", "goodsCategories"),

    list("HTTP_POS_CHANNEL_TYPE", "canalTypes"),
    list("HTTP_POS_TYPE", "terminalTypes"),
    list("HTTP_POS_GRADE", "terminalGrades"),
    list("HTTP_POS_CITY_UNIT", "marketAreas"),
  ],
});

function personReference({ id, code, name, departmentName }: Row): Row {
  return { personId: id, personCode: code, personName: name, departmentName };
}
