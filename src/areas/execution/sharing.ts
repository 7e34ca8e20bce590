/** Hands an execution bill to someone without an account, who adds its photos on the shared page. */
import type { Bill } from "#areas/execution/bill";
import { itemsOf, type TemplateItem, type TemplateSchema } from "#blocks/form/schema";
import { appContext } from "#core/config";
import { isOn } from "#core/nullable";
import { post, ServiceError } from "#core/service";
import { person } from "#core/user";
import { nativeToast } from "#phone/nativeToast";
import { checkCanShare, SHARE_TARGETS, shareLink } from "#phone/share";

export const isOpenShare = ({ applyTypeIsShare }: Bill): boolean => isOn(applyTypeIsShare);

/** The photo fields of the head; those of the tabs belong to rows. */
const getImageTemplateItems = ({ head }: TemplateSchema): TemplateItem[] =>
  (head?.comps ?? []).flatMap(itemsOf).filter(({ type }) => type === "image");

/** Each share gets a token of its own, which stands for the bill, the sharer and the photo fields. */
export async function shareBill(bill: Bill, schema: TemplateSchema): Promise<void> {
  if (!checkCanShare()) return;
  const { id, name, userId } = person();
  const token = await post("HTTP_BASE_GETTEMPTOKEN", {
    person: { id, name, userId },
    activityInspect: { id: bill.id },
    imageTemplate: getImageTemplateItems(schema),
  });
  if (!token || typeof token !== "string") throw new ServiceError("server");
  // Not awaited: the chat app may never answer, and the caller's write would lock the page meanwhile.
  void shareActivityInspectHref(token, bill);
}

async function shareActivityInspectHref(token: string, bill: Bill): Promise<void> {
  // The base URL is empty where the services share the app's origin, but a link must be absolute.
  const serviceUrl = appContext.serviceUrl || location.origin;
  const query = `token=${encodeURIComponent(token)}&sumInspectBaseId=${encodeURIComponent(bill.id ?? "")}`;
  const link = {
    href: `${appContext.httpsServiceUrl || serviceUrl}/reze-web/pages/external/activityInspect.html?${query}`,
    title: bill.applyObject || bill.terminalStoreName || "",
    content: bill.terminalStoreAddress || "暂无",
    picture: `${serviceUrl}/img/logo/logo_144.png`,
  };
  if (await shareLink(link, [SHARE_TARGETS.friend])) nativeToast("分享成功!");
}
