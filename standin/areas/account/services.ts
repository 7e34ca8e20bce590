/** The user's own pages: picture, the dealer's record, and outside pages that the service hands on. */

import { getSuffix } from "#core/texts";
import { type Call, nextId, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, HttpReply, ok } from "#standin/reply";

provide({
  services: [
    service("HTTP_FENTRALOGIN_MODIFYHEADIMG", changePortrait),
    service("HTTP_AGENT_GETUSERINFO", ({ user }) =>
      envelopes.code({
        cFullName: user["person"].name,
        cName: user["login"],
        cMobile: user["person"].phone,
        cUrl: user["person"].personPic,
      }),
    ),
    service("POST mf/saveAvatar", savePortrait),
    service("/externalRewrite", outsidePage, { open: true }),
  ],
  tiles: [
    {
      ...{ id: "630", name: "公司官网", icon: "icon-workbench_notice" },
      url: "pages/externalLink?externalUrl=https%3A%2F%2Fwww.example.com",
      sections: { manager: "其他" },
    },
  ],
});

/** The login hands out whole addresses, while an app without a file server of its own sends a path. */
function changePortrait({ query, headers, user }: Call) {
  user["person"].personPic = new URL(query["url"], `http://${headers["host"]}`).href;
  return ok();
}

async function savePortrait({ body, tables, user }: Call) {
  const picture: File = body["file"];
  const type = getSuffix(picture.name);
  const path = `/group1/M00/00/${nextId("F")}.${type}`;
  tables.files.push({ path, type, content: Buffer.from(await picture.arrayBuffer()) });
  user["person"].personPic = path;
  return new HttpReply(200, path, "text/plain; charset=utf-8");
}

/** A placeholder for the external page, with its new-window link rewritten to a plain one. */
function outsidePage({ query }: Call) {
  const address = String(query["externalUrl"]).replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`);
  return new HttpReply(
    200,
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
    <body style="font:16px/1.6 sans-serif;padding:16px;color:#333"><h3>演示环境不连接外网</h3><p>正式使用时，这里显示网页：</p><p>${address}</p>
    <a href="externalRewrite?externalUrl=${encodeURIComponent(query["externalUrl"])}&next=1">下一页</a>`,
    "text/html; charset=utf-8",
  );
}
