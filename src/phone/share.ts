/**
 * Sends a link to a chat app through the shell:
 *
 *     if (await shareLink({ href, title, content, picture }, [SHARE_TARGETS.friend])) nativeToast("分享成功!");
 *
 * Failures are reported here. Success is left to the caller, which may have to record the share first.
 */
import { owned } from "#core/owner";
import { nativeToast } from "#phone/nativeToast";
import { type PhoneShell, type ShareMessage, type ShareService, shell, withTimeout } from "#phone/shell";
import { toast } from "#screen/dialogs";

export interface ShareTarget {
  text: string;
  serviceId: string;
  scene?: string;
}

export const SHARE_TARGETS = {
  friend: { text: "发送给微信好友", serviceId: "weixin", scene: "WXSceneSession" },
  moments: { text: "分享到微信朋友圈", serviceId: "weixin", scene: "WXSceneTimeline" },
  qq: { text: "分享到QQ", serviceId: "qq" },
} satisfies Record<string, ShareTarget>;

export interface SharedLink {
  href: string;
  title: string;
  content: string;
  /** The absolute address of the thumbnail. */
  picture: string;
}

/** False outside the shell, after telling the user so. */
export function checkCanShare(): boolean {
  if (!shell()) void toast("请在APP中使用该功能!");
  return shell() !== undefined;
}

/** Lets the user choose a target and sends the link there. True once it has been sent. */
export async function shareLink(link: SharedLink, targets: readonly ShareTarget[]): Promise<boolean> {
  if (!checkCanShare()) return false;
  const phone = shell()!;
  const buttons = targets.map(({ text }) => text);
  const target = targets[await owned(() => phone.nativeUI.actionSheet("", buttons))];
  if (!target) return false;

  const service = await findService(phone, target.serviceId);
  const problem = service ? await send(service, messageOf(link, target)) : "无效的分享服务！";
  if (problem) nativeToast(problem);
  return !problem;
}

async function findService(phone: PhoneShell, id: string): Promise<ShareService | undefined> {
  const services = await withTimeout(phone.share.getServices()).catch(() => []);
  return services.find((service) => service.id === id);
}

const messageOf = ({ picture, ...link }: SharedLink, { scene }: ShareTarget): ShareMessage => ({
  type: "web",
  ...link,
  thumbs: [picture],
  pictures: [picture],
  ...(scene && { extra: { scene } }),
});

/** Resolves with the text of a failure. No timeout: the user is in the chat app meanwhile. */
async function send(service: ShareService, message: ShareMessage): Promise<string | undefined> {
  try {
    if (!service.authenticated) await service.authorize();
  } catch {
    return "认证授权失败";
  }
  try {
    await service.send(message);
    return undefined;
  } catch (failure) {
    console.warn(String((failure as Error | undefined)?.message).split(",")[0]);
    return "分享失败!";
  }
}
