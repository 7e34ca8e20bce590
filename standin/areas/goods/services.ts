/** The goods as the pickers of goods look for them, and their pictures. */

import { type Call, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { HttpReply } from "#standin/reply";

/** Answered by `fits`, not by a field of the same name. */
const OWN = [
  "search_EQ_keyword",
  "search_EQ_goodsCategory.id",
  "search_EQ_goodsAttrVals",
  "search_LIKE_model",
  "search_LIKE_specification",
];

const ATTRIBUTES: Row = {
  "8cceb3e7-b088-4d8c-ba36-35c53761af3d": "technology",
  "7053a93b-ade3-4bf0-ae41-994855a7bb7d": "component",
};

provide({
  services: [
    // The pickers of options ask for all goods, sold or not.
    list("HTTP_INDENT_REFER_MATERIAL", "goods", {
      when: { search_EQ_isEnable: 1 },
      filters: Object.fromEntries(OWN.map((name) => [name, "answered"])),
      only: fits,
    }),
    service("group1/goods/:name", ({ parts }) => picture(parts["name"]!), { open: true }),
  ],
});

function fits(goods: Row, { params }: Call): boolean {
  const has = (field: string, wanted = "") => String(goods[field]).includes(wanted);
  const category = params["search_EQ_goodsCategory.id"];
  const attributes: Row = JSON.parse(params["search_EQ_goodsAttrVals"] || "{}");
  return (
    (has("fullName", params["search_EQ_keyword"]) || has("code", params["search_EQ_keyword"])) &&
    has("model", params["search_LIKE_model"]) &&
    has("specification", params["search_LIKE_specification"]) &&
    (!category || [goods["goodsCategoryId"], goods["goodsSeriesId"]].includes(category)) &&
    Object.entries(attributes).every(([id, value]) => goods[ATTRIBUTES[id]] === value)
  );
}

/** A bottle, in a colour of its own for each of the goods. */
function picture(name: string): HttpReply {
  const hue = (Number.parseInt(name, 10) * 47) % 360;
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
    <rect width="100" height="100" fill="hsl(${hue} 40% 92%)"/>
    <path d="M43 12h14v20q12 6 12 18v36q0 4-4 4H35q-4 0-4-4V50q0-12 12-18z" fill="hsl(${hue} 55% 42%)"/>
    <rect x="31" y="54" width="38" height="22" fill="hsl(${hue} 40% 92%)"/>
  </svg>`;
  return new HttpReply(200, drawing, "image/svg+xml");
}
