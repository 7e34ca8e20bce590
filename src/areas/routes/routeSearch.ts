/** The search for routes by name. */

import { listRoutes, type Route } from "#areas/routes/route";
import { type KeywordSearch, keywordSearch } from "#blocks/search/keywordSearch";
import { router } from "#core/router";
import { like } from "#core/service";
import type { Host } from "#screen/page";
import { openPage } from "#screen/stack";

export const routeSearch = (page: Host): KeywordSearch<Route> =>
  keywordSearch<Route>(page, {
    historyKey: router.HTTP_ROUTES_ROUTES,
    placeholder: "请输入路线名称",
    results: {
      load: (keyword) => listRoutes({ search_LIKE_name: like(keyword) }),
      row: ({ id, name, code, description }) => ({
        title: name,
        lines: [code, description],
        onClick: () => openPage("pages/lineMaintainDetail", { id }),
      }),
    },
  });
