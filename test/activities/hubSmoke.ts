import type { Tables } from "#standin/engine";
import type { SmokeEntries } from "../support/smoke";

const conference = {
  activityTypeId: "applyType20",
  activityTypeCode: "20",
  activityTypeName: "二级经销商会议",
};
const goods = (db: Tables) => ({ applyId: "activity101", listData: db.activityGoods.slice(0, 3) });

/** Applications, policies and summaries, with their forms and pickers. */
export const hubEntries = {
  "pages/mkma/activityApplyList": { query: { junpPath: "homes" }, shows: "新品品鉴订货会" },
  "pages/mkma/agreementsInterface": { query: conference, shows: "承诺书" },
  "pages/mkma/activityApplyBasicInfoEdit": { shows: "新增专项活动" },
  "pages/mkma/activityApplyDetail": { query: { applyId: "activity101" }, shows: "场地照片" },
  "pages/mkma/activityApplyDetail?forNum=tab2": { query: { applyId: "activity101" }, shows: "预计销量" },
  "pages/mkma/activityFeeEdit": {
    query: (db) => ({ pageType: "apply", activityFees: db.activityFees.slice(0, 3) }),
    shows: "讲师费",
  },
  "pages/mkma/activityBrandFilter?type=brands": { shows: "明湖春" },
  "pages/mkma/activityChooseCustomer?type=customers": { shows: "KH100" },
  "pages/mkma/activityApplyGenreList": { query: { applyId: "activity101" }, shows: "￥689" },
  "pages/mkma/activityApplyCompile": { query: goods, shows: "￥689" },
  "pages/mkma/activityApplyChooseList": { query: goods, shows: "开瓶器" },
  "pages/mkma/activityPolicyDetail": { query: { applyId: "policy201" }, shows: "有效期" },
  "pages/mkma/activityPolicyChildDetails": {
    query: (db) => ({
      detailsType: "policyInvestProducts",
      detailstitls: "按产品赞助",
      detailsParams: db.policies[0]!["sponsorshipProducts"],
    }),
    shows: "景区会场",
  },
  "pages/mkma/activitySummaryDetail": { query: { applyId: "activity113", forNum: "tab2" }, shows: "订货量" },
  "pages/mkma/activitySummaryBasicInfoEdit": {
    query: (db) => ({ ...conference, applyId: "activity109", applyDetail: db.activities[8] }),
    shows: "赞助额度",
  },
} satisfies SmokeEntries;
