/** What the filters of lists refer to, beyond the base data. */

import { isDealer } from "#standin/data/customers";
import { FESTIVAL, HOLIDAY } from "#standin/data/season";
import { type Call, list, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { paged, search } from "#standin/query";
import type { Where } from "#standin/routing";

/** A short list that nothing else in the stand-in knows of. */
const names = (where: Where, kind: string, texts: string, isBare = false) =>
  service(where, ({ params }) => {
    const rows = texts.split(" ").map((name, index) => ({
      id: `${kind}${index + 1}`,
      code: String(index + 1).padStart(2, "0"),
      name,
      isEnable: 1,
    }));
    const found = search(rows, params);
    return isBare ? found : paged(found, params);
  });

provide({
  services: [
    list("reze-zeb-base-ext/app/ext/person/person-auth-ref", "persons"),
    list("reze-zeb-base-ext/app/ext/person/get-person-by-terminal", "persons"),
    list("reze-zeb-base-ext/app/base/appcustomers/customer-auth-ref", "customers", { only: isDealer }),
    list("HTTP_SALESTARGETS_CUSTOMERS", "customers", { only: isServed, paged: false }),
    service("reze-visit/visit/subjects", ({ tables, params }) => {
      const subjects = tables.pickerOptions.filter((option) => option["list"] === "visitSubject");
      return paged(search(subjects, params), params);
    }),
    names("zeb-base/posts", "post", "业务员 办事处经理 大区经理 巡查专员 内勤"),
    names(
      "reze-act/mer/apply-bases/getAllforMap",
      "scheme",
      `${FESTIVAL}宴席赠酒 ${HOLIDAY}终端陈列 明湖春新品品鉴会 厂家回厂游`,
    ),
    names("HTTP_SALESTARGETS_EXTSLPRODUCT", "group", "高端产品组 中端产品组 光瓶产品组", true),
  ],
});

/** A user without own customers, such as a manager, sees those of the team. */
function isServed({ ownerId }: Row, { user, tables }: Call): boolean {
  const me = user["person"]?.id;
  return ownerId === me || !tables.customers.some((customer) => customer["ownerId"] === me);
}
