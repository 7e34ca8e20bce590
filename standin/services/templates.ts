/** Form templates, and the names and numbers that their fields ask for. */

import { type Call, list, type Row, service } from "#standin/engine";
import { provide, provided } from "#standin/provide";
import { ok } from "#standin/reply";

provide({
  references: {
    product_info: "goods",
    template_goodscategory: "goodsCategories",
    template_terminalgrade: "terminalGrades",
    template_terminaltype: "canalTypes",
    template_person: "persons",
    template_terminal: "outlets",
    customers: "customers",
    cust_doc: "archives",
  },
  services: [
    service("POST HTTP_BASE_TEMPLE_PROVIDE", publishedVersion),
    service("HTTP_BASE_TEMPLE_GAINBYID", pool),
    service("POST HTTP_REF_DETAIL_BY_ID", references),
    service("HTTP_REF_DEAL_GOODS_UNIT", ({ query, tables }) =>
      ok(tables.goods.find(({ id }) => id === query["id"])?.["packnum"]),
    ),
    list("HTTP_CUST_DOC", "archives"),
  ],
});

/** A business unit's own template comes before the one for all. */
function publishedVersion({ body, tables }: Call) {
  const fitting = tables.templates.filter(({ busiObject }) => busiObject === body["busiObject"]);
  const own = fitting.find(
    ({ organizationId }) => organizationId && organizationId === body["organizationId"],
  );
  const found = own ?? fitting.find(({ organizationId }) => !organizationId);
  return ok(found && version(found));
}

const version = ({ templateId, publishTime, templateName }: Row) => ({
  templateId,
  publishTime,
  templateName,
});

function pool({ query, tables }: Call) {
  const found = tables.templates.find(({ templateId }) => templateId === query["templateId"]);
  return ok(found && { ...version(found), schema: found["schema"] });
}

/** Several entries of the request may ask for the same kind. */
function references({ body, tables }: Call) {
  const entries = body as unknown as { code: string; param: { id: string }[] }[];
  const asked = (code: string) =>
    entries.filter((entry) => entry.code === code).flatMap(({ param }) => param);
  const found = (code: string) =>
    tables[provided.references[code]!].filter((row) => asked(code).some(({ id }) => id === row["id"]));
  return ok(Object.fromEntries(entries.map(({ code }) => [code, found(code)])));
}
