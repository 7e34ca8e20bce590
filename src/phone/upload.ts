/**
 * Uploads files to the company's file service, which replies with the stored path. Records keep that path; prefix it
 * with `fileServiceUrl` to get the file's URL.
 */

import { getUrl } from "#core/address";
import { appContext, rest } from "#core/config";
import { asReply, judge } from "#core/envelope";
import { type Answer, exchange, readJSONText, sessionHeaders, transmit } from "#core/exchange";
import { router } from "#core/router";
import { type Endpoint, get, isRefusal, ServiceError } from "#core/service";
import { getValueFromLocalStorage } from "#core/storage";
import { getSuffix } from "#core/texts";
import { base64Of } from "#phone/photos/base64";
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";

export interface StoredFile {
  path: string;
  /** Where the file can be seen. */
  url: string;
}

/** What a photo is filed under: the kind of bill, the bill, and the field of it. */
export interface UploadContext {
  businessName: string;
  businessCode: string;
  fieldName: string;
}

const VISIT_FIELDS = ["visitDisplayCheck_", "visitMonthlyCheck_", "visitMaterial_"];

/** The context of a form's field, "<objectKey>_<key>". The bill is the one that is open at this moment. */
export function contextOf(field: string): UploadContext {
  const [businessName = "", ...key] = field.split("_");
  const context = { businessName: "", businessCode: "", fieldName: key.join("_") || field };
  const bill = (key: string) => getValueFromLocalStorage(key) ?? "";
  if (field.includes("merSumInspect_"))
    return { ...context, businessName: "SumInspectBase", businessCode: bill("InspectBillCode") };
  if (VISIT_FIELDS.some((name) => field.includes(name)))
    return { ...context, businessName, businessCode: bill("VisitBillCode") };
  return context;
}

interface SendOptions {
  /** Milliseconds; defaults to the current timeout. */
  timeout?: number;
  /** Called with the upload progress, from 0 to 1. */
  onProgress?: (share: number) => void;
}

/** Uploads a form's photo and resolves with its stored path. Rejects with a ServiceError. */
export function uploadFileObj(photo: File, context: UploadContext, options?: SendOptions): Promise<string> {
  const { businessName, businessCode, fieldName } = context;
  const fields = { file: photo, businessName, businessCode, fieldName, type: getSuffix(photo.name) };
  const timeout = shell()?.os.name === "iOS" ? rest.NOPRESSIMAGETIMEOUT : rest.TIMEOUT;
  return send("HTTP_UPLOAD_FILE", fields, { timeout, ...options }).then(storedPath);
}

/** Uploads a file that belongs to no form. Resolves with undefined on failure, after a toast. */
export async function uploadFile(
  endpoint: Endpoint,
  file: File,
  failureText?: string,
  options?: SendOptions,
): Promise<StoredFile | undefined> {
  try {
    const path = storedPath(await send(endpoint, { file, type: getSuffix(file.name) }, options));
    return { path, url: appContext.fileServiceUrl + path };
  } catch (failure) {
    const isUnreadable = isRefusal(failure);
    toast(failureText ?? (isUnreadable ? "返回结果解析失败!" : "上传图片时发生网络错误"), "error");
    return undefined;
  }
}

/** Uploads a JPEG as Base64. This service also serves pages outside the app, so it takes no session headers. */
export async function uploadBase64(photo: Blob): Promise<string> {
  const answer = await exchange({
    method: "POST",
    address: getUrl("reze-kb/file/callback/file-upload-base64"),
    params: { url: await base64Of(photo), type: "jpeg" },
    headers: {},
  });
  return storedPath(answer);
}

/** Deletes a stored file, ignoring failures: a leftover file does no harm. */
export const deleteFile = (path: string): void =>
  void get("HTTP_DEL_FILE", { fileName: path }).catch(() => {});

/* ---------- On the wire ---------- */

/** Posts a multipart form. */
export function send(
  endpoint: Endpoint,
  fields: Record<string, string | File>,
  options?: SendOptions,
): Promise<Answer> {
  const body = new FormData();
  for (const [name, value] of Object.entries(fields)) body.append(name, value);
  const address = getUrl((router as Record<string, string>)[endpoint] ?? endpoint);
  return transmit({ method: "POST", address, headers: sessionHeaders(), body, ...options });
}

/** One word with a folder or an extension; an error page sent with status 200 is neither. */
const PATH = /^[^\s<>"]*[./][^\s<>"]+$/;

/** Some services put the path in quotes. A reply that is no path must never get into a record. */
function storedPath({ ending, text, isStale }: Answer): string {
  if (ending === "timeout") throw new ServiceError("timeout");
  const verdict = judge(text, isStale);
  const path = verdict.is === "data" && typeof verdict.data === "string" ? verdict.data.trim() : "";
  if (ending === "success" && PATH.test(path)) return path;
  if (verdict.is === "sessionEnd") throw new ServiceError("session", verdict.reply);
  if (ending === "success") throw new ServiceError("business", verdict.is === "refusal" ? verdict.reply : {});
  throw new ServiceError("network", asReply(readJSONText(text)));
}
