/** The services of the shared page. They lie on the page's own host and know the visitor only by the link's token. */
import { rest } from "#core/config";
import { exchange, readJSONText } from "#core/exchange";
import { isOn, type Nullable } from "#core/nullable";

export interface PhotoItem {
  key: string;
  label?: string | null;
  maxLength?: string | number | null;
  needWatermark?: string | number | null;
}

/** What the token stands for. */
export type Grant = Nullable<{
  person: { name: string };
  activityInspect: { id: string };
}> & { imageTemplate?: PhotoItem[] | null };

/** The bill's id and its photo fields. */
export type SharedBill = Record<string, unknown>;

/** The service has said no; asking again won't help. Any other error is the network's. */
export class Refusal extends Error {}

interface Reply<T> {
  success?: unknown;
  status?: unknown;
  msg?: string | null;
  data?: T | null;
}

const BILLS = "/reze-act/app/mer/sum-inspect-bases/interf";

export const token = new URLSearchParams(location.search).get("token") ?? "";

async function send(path: string, query: Record<string, string>, body?: object): Promise<string> {
  const address = `${path}?${new URLSearchParams({ ...query, token })}`;
  const { ending, status, text } = await exchange({
    method: body ? "POST" : "GET",
    address,
    params: body,
    headers: {},
  });
  if (ending === "success") return text;
  const { timeout, noport, netError } = rest.runtime;
  throw new Error(ending === "timeout" ? timeout : status ? noport : netError);
}

async function ask<T>(...request: Parameters<typeof send>): Promise<Reply<T>> {
  const reply = readJSONText(await send(...request));
  if (!reply || typeof reply !== "object") throw new Error(rest.runtime.noport);
  return reply;
}

export async function validateToken(): Promise<Grant> {
  const { success, msg, data } = await ask<Grant>("/zeb-base/oauth/token/temporary/validate", {});
  if (!isOn(success) || !data) throw new Refusal(msg || "身份验证失效");
  return data;
}

export async function loadBill({ activityInspect, imageTemplate }: Grant): Promise<SharedBill> {
  const query = {
    id: activityInspect?.id ?? "",
    needkeys: (imageTemplate ?? []).map(({ key }) => key).join(","),
  };
  const { data, msg } = await ask<SharedBill>(`${BILLS}/get-inspect-base`, query);
  if (!data) throw new Refusal(msg || "执行单不存在");
  return data;
}

export async function saveBill(bill: SharedBill): Promise<void> {
  const { status, msg } = await ask(`${BILLS}/update-inspect-base`, {}, bill);
  if (String(status) !== "1") throw new Refusal(msg || "保存失败");
}

/** Resolves with the stored path. */
export async function uploadPhoto(base64: string): Promise<string> {
  const text = await send("/reze-kb/file/callback/file-upload-base64", {}, { url: base64, type: "jpeg" });
  const path = text.replaceAll('"', "").trim();
  // A refusal comes as JSON or as an error page, with a success status.
  if (/^([{[<]|null$|$)/.test(path)) throw new Error(rest.runtime.noport);
  return path;
}
