/** The ordering side, as far as its older pages ask: advertisements, notices, the dealer and his people. */

import { HOLIDAY, SEASON } from "#standin/data/season";
import { hostile } from "#standin/demo";
import { service } from "#standin/engine";
import { pictureUrl } from "#standin/pictures";
import { provide } from "#standin/provide";
import { envelopes } from "#standin/reply";

const IMAGES = [
  { cAdImageUrl: pictureUrl(3, "秋"), cLink: "" },
  { cAdImageUrl: pictureUrl(7, "新"), cRedirectUrl: "https://shop.example/agentpage/products/list?id=0101" },
  { cAdImageUrl: pictureUrl(11, "礼"), cRedirectUrl: "https://shop.example/agentpage/products/index?id=3" },
];

const NOTICES = [
  { id: 1, cTitle: `${HOLIDAY}期间发货安排调整，请提前三天下单`, cNoticeType: "TEXT" },
  { id: 2, cTitle: `${SEASON}订货会报名开始`, cNoticeType: "TEXT" },
  { id: 3, cTitle: "返利政策说明", cNoticeType: "URL", cUrl: "https://shop.example/rebate" },
];

const COMPANY = "泉城酒业集团";

const CONTACTS = ["李明霞", "王伟", "欧阳文博", "赵静"].map((cFullName, index) => ({
  id: 16 + index,
  cFullName,
  cMobile: `1390531000${index}`,
}));

const page = (data: unknown[], totalCount = data.length) => envelopes.code({ totalCount, data });

provide({
  services: [
    service("HTTP_AGENT_GETCORPADIMAGES", () => envelopes.code(IMAGES)),
    service("HTTP_AGENT_GETAGENTNOTICES", () => page(NOTICES)),
    service("HTTP_COMMON_GETJSAPITICKET", () =>
      envelopes.code({ appId: "standin", timestamp: 1, nonceStr: "a", signature: "b" }),
    ),

    service("HTTP_AGENT_GETUSERBASEINFO", ({ user }) =>
      envelopes.code({
        user: {
          cFullName: user["person"].name,
          cUrl: user["person"].personPic,
          oCorpration: { cName: COMPANY, cPhone: "400-800-1234" },
        },
      }),
    ),
    service("HTTP_AGENT_GETSWITCHLOGININFO", ({ user }) =>
      envelopes.code(
        // Nobody in the demo has a second account.
        hostile([true, false], []).map((bAgentType) => ({
          id: bAgentType ? user["id"] : "other",
          bAgentType,
          cFullName: user["person"].name,
          oCorpration: { cName: COMPANY },
        })),
      ),
    ),
    service("HTTP_AGENT_GETAGENTCONTACTLIST", () => envelopes.code(CONTACTS)),
  ],
});
