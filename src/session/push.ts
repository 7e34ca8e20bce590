/**
 * Push messages: shows those that arrive while the app runs, and handles taps on them. Unreadable messages are dropped.
 */
import { sessionHooks } from "#core/envelope";
import { parseJSON } from "#core/storage";
import { type PhoneShell, type PushMessage, shell } from "#phone/shell";
import { openPage } from "#screen/stack";
import { type BillTask, jumpExamineDetail, jumpToBillDetail } from "#session/billRoutes";
import { passiveLoginOut } from "#session/login";
import { showNotice } from "#session/notice";
import { whenHome } from "#session/tabs";

/** What the push service puts into every message. */
export interface PushPayload {
  /** "预警", "消息", or "99": the account is in use elsewhere. */
  msgCatalog?: string;
  msgType?: string;
  pushTime?: string;
  content?: string;
  msgId?: string;
  bussinessParams?: BillTask & { oper?: number | string };
}

const FORCED_LOGOUT = "99";
const NOTICES_AT_ONCE = 2;
/** Number of in-app notices, shown as the badge on phones that don't keep notifications themselves. */
let iosTipsCount = 0;

/** Registers for the messages; with and without a signed-in user. */
export function listenForPushes(phone: PhoneShell): void {
  phone.push.addEventListener("receive", guarded(receive));
  phone.push.addEventListener("click", guarded(tap));
}

const guarded = (step: (message: PushMessage) => unknown) => async (message: PushMessage) => {
  try {
    await step(message);
  } catch (failure) {
    console.info("push message dropped", failure);
  }
};

const isIOS = (): boolean => shell()?.os.name === "iOS";

/** The record, whether the shell hands it over as such or as text. */
function read(payload: unknown): PushPayload | undefined {
  const record = typeof payload === "string" ? parseJSON<PushPayload>(payload) : payload;
  return typeof record === "object" && record !== null ? record : undefined;
}

function receive(message: PushMessage): void {
  const phone = shell()!;
  phone.runtime.setBadgeNumber(iosTipsCount);
  const payload = read(isIOS() ? message.content : message.payload);
  if (!payload) return;
  if (payload.msgCatalog === FORCED_LOGOUT) passiveLoginOut(payload.content ?? "");
  else if (isIOS()) showInApp(message, payload);
  else createLocalPushMsg(message);
}

function showInApp(message: PushMessage, { content = "" }: PushPayload): void {
  if (iosTipsCount >= NOTICES_AT_ONCE) {
    iosTipsCount = 0;
    shell()!.nativeUI.toast("更多消息请前往消息中心查看");
    return;
  }
  iosTipsCount++;
  showNotice({
    title: message.title ?? "",
    text: content,
    onTap: () => void guarded(pushHandler)(message),
    onClose: () => {
      iosTipsCount = Math.max(0, iosTipsCount - 1);
    },
  });
}

/** Puts the message among the phone's own notifications, beside the earlier ones. */
export function createLocalPushMsg({ title = "", content, payload }: PushMessage): void {
  shell()!.push.createMessage(String(content ?? ""), String(payload), { cover: false, title });
}

async function tap(message: PushMessage): Promise<void> {
  if (!isIOS()) return pushHandler(message);
  const payload = read(contextOf(message));
  if (payload?.msgCatalog === FORCED_LOGOUT) return passiveLoginOut(payload.content ?? "");
  const routed = pushIosHandler(message);
  shell()!.push.clear();
  await routed;
}

const contextOf = ({ payload }: PushMessage): unknown => (payload as { context?: unknown } | null)?.context;

/** Opens the page that a message refers to. */
export async function pushHandler({ payload }: PushMessage): Promise<void> {
  await route(read(payload));
}

/** The same for a tap on a notification that the phone itself showed: there the record lies one level deeper. */
export async function pushIosHandler(message: PushMessage): Promise<void> {
  const context = contextOf(message);
  if (context) return route(read(context));
  announce();
  await checkMainViewPushMsg();
}

const announce = (): void => shell()?.nativeUI.toast("跳转中...");

/** Opens the information centre as soon as there is a home to open it in. */
export async function checkMainViewPushMsg(): Promise<void> {
  await whenHome();
  await openPage("pages/information?ref=index");
}

const LISTS: Readonly<Record<string, string>> = { 预警: "warning", 消息: "info" };

async function route(payload: PushPayload | undefined): Promise<void> {
  announce();
  if (!payload) return;
  await whenHome();
  const oper = String(payload.bussinessParams?.oper);
  if (oper === "2") return jumpToBillDetail(payload);
  if (oper === "1") return jumpExamineDetail(payload);
  // The notification may be old, so confirm it with the server.
  if (payload.msgCatalog === FORCED_LOGOUT) return sessionHooks.getQuitAction();

  const msgCatalog = LISTS[payload.msgCatalog ?? ""];
  const { msgType: title, pushTime: time, content, msgId } = payload;
  if (!msgCatalog) await checkMainViewPushMsg();
  else if (!msgId) await openPage("pages/informationMess", { msgCatalog });
  else {
    const query = { title, time, content, msgId, isRead: "0", msgCatalog };
    await openPage("pages/informationMessDetail", query);
  }
}
