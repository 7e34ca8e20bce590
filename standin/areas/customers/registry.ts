/** The business registry: it knows a few companies for whatever name is asked. */

import { Chance } from "#standin/data/random";
import { personName } from "#standin/data/words";
import { type Call, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { ok } from "#standin/reply";

/** The id holds the company's name, so nothing needs storing. */
function company(id: string) {
  const corpname = id.replace(/^company:/, "");
  const chance = new Chance([...corpname].reduce((sum, letter) => sum + letter.charCodeAt(0), 0));
  const creditcode = `91370100MA3${chance.whole(1000000, 9999999)}`;
  const phone = `0531-8${chance.whole(1000000, 9999999)}`;
  return { id, corpname, proxyer: personName(chance), taxNumber: creditcode, creditcode, phone };
}

function matches({ params }: Call) {
  const stem = String(params["name"] ?? "")
    .trim()
    .replace(/^(济南|山东)|(酒业|商贸)?(有限公司)?$/g, "");
  const names = stem
    ? [`济南${stem}商贸有限公司`, `山东${stem}酒业有限公司`, `济南${stem}供应链管理有限公司`]
    : [];
  return ok(names.map((name) => company(`company:${name}`)));
}

const byId = ({ params }: Call) => ok(company(String(params["companyid"])));

provide({
  services: [
    service("HTTP_CUSTOMERS_CERTIFIEDBYNAME", matches),
    service("POST HTTP_CUSTOMERS_CERTIFIEDBYNAME", matches),
    service("HTTP_CUSTOMERS_CERTIFIEDBYID", byId),
    service("POST HTTP_CUSTOMERS_CERTIFIEDBYID", byId),
  ],
});
