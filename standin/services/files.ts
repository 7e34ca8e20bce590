/** The file service: keeps photos and documents, and hands them out again by their stored path. */

import { getSuffix } from "#core/texts";
import { type Call, nextId, type Row, service } from "#standin/engine";
import { provide } from "#standin/provide";
import { envelopes, HttpReply, json, ok } from "#standin/reply";

const open = { open: true };

provide({
  services: [
    service("POST HTTP_UPLOAD_FILE", upload),
    service("POST mf/uploadAttachments", upload),
    service("POST reze-kb/file/callback/file-upload-base64", uploadText, open),
    // The real one draws the watermark; here the photo comes back as it was.
    service("POST HTTP_UPLOAD_BASE64_pic", ({ body }) => json(String(body["url"]).replace(/^.*,/, ""))),
    service("HTTP_DEL_FILE", drop),
    service("group1/M00/:folder/:name", handOut, open),
  ],
});

/** Answers a photo's bare path, but the record of a document. */
async function upload({ body, tables }: Call) {
  const { file, folderName, ...filed } = body;
  if (!(file instanceof File)) return json({ message: "没有收到文件" }, 400);
  const content = Buffer.from(await file.arrayBuffer());
  const path = keep(tables.files, content, getSuffix(file.name), filed);
  if (!folderName) return new HttpReply(200, path, "text/plain; charset=utf-8");
  return envelopes.code({
    cFileName: path,
    cOriginalName: file.name,
    cFileSize: Math.ceil(file.size / 1024),
    cExtName: getSuffix(file.name),
    cFolder: folderName,
    cUrl: path,
  });
}

function uploadText({ body, tables }: Call) {
  return json(keep(tables.files, Buffer.from(body["url"], "base64"), "jpg"));
}

function keep(files: Row[], content: Buffer, type: string, filed: Row = {}): string {
  const path = `/group1/M00/00/${nextId("F")}.${type}`;
  files.push({ ...filed, path, content, type });
  return path;
}

function drop({ query, tables }: Call) {
  tables.files = tables.files.filter(({ path }) => path !== query["fileName"]);
  return ok();
}

const TYPES: Row = {
  jpg: "image/jpeg",
  jpeg: "image/jpeg",
  png: "image/png",
  gif: "image/gif",
  pdf: "application/pdf",
  mp3: "audio/mpeg",
  wav: "audio/wav",
};

/** "…/a.jpg@100h_100w" is the small copy of a picture; the whole one does as well. */
function handOut({ parts, path, tables }: Call) {
  const wanted = `/${path}`.replace(/@[^/]*$/, "");
  const file = tables.files.find((one) => one["path"] === wanted);
  if (!file) return json({ message: `Not Found: ${parts["name"]}` }, 404);
  return new HttpReply(200, file["content"], TYPES[file["type"].toLowerCase()] ?? "application/octet-stream");
}
