/**
 * A simulated phone for development and tests: `?phone` in the start URL installs it as an Android shell, `?phone=ios`
 * as iOS. Tests control it through `window.__phone`.
 */
import type { PhoneMap } from "#phone/map/native";
import {
  connection,
  type DownloadedFile,
  type PermissionAction,
  type PermissionAnswer,
  type PhoneShell,
  type PositionFailure,
  type PushMessage,
  type ShareMessage,
  type ShareService,
  type ShellPosition,
} from "#phone/shell";
import { createMap } from "#phone/simulated/map";
import { drawPhoto, type Scene } from "#phone/simulated/photos";
import { askNatively, showScanner, showToast, showWaiting } from "#phone/simulated/ui";

/** The main square of the town where the stand-in's customers are. */
const SQUARE: ShellPosition = {
  latitude: 36.6612,
  longitude: 117.0215,
  address: { province: "山东省", city: "济南市", district: "历下区", street: "泺源大街" },
  addresses: "泉城广场",
};

/** Android gives the address only as one string. */
function inOneText({ address, addresses, ...point }: ShellPosition): ShellPosition {
  return { ...point, addresses: [...Object.values(address ?? {}), addresses].join("") };
}

type Network = keyof typeof connection;

class SimulatedPhone {
  /** Recorded output, for tests to assert on. */
  readonly toasts: string[] = [];
  readonly notifications: { text: string; payload: string; title?: string }[] = [];
  readonly opened: string[] = [];
  readonly shared: (ShareMessage & { service: string })[] = [];
  /** The phone's own maps on the screen: one that outlives its page covers the next. */
  readonly maps = new Set<PhoneMap>();
  badge = 0;
  hasQuit = false;

  position: ShellPosition | PositionFailure = SQUARE;
  /** The user's replies to permission prompts; anything not listed is granted. */
  permissions: Partial<Record<PermissionAction, PermissionAnswer>> = {};
  /** How the chat apps behave: "missing" lists none, "unauthorized" refuses the login, "failing" can't send. */
  sharing: "working" | "missing" | "unauthorized" | "failing" = "working";
  network: Network = "CONNECTION_WIFI";
  /** The speech recognition result; undefined makes it fail. */
  speech?: string | string[] = "今天进店拜访，陈列整齐。";
  /** The scene or file that the camera returns; undefined means the user cancels. */
  view?: Scene | File = "shelf";
  /** What the scanner reads when its picture is tapped. */
  barcode = "6901234500017";
  /** The pictures of the album; the user chooses the first one. */
  readonly album: (Scene | File)[] = ["window", "night", "shelf"];
  /** Documents of the downloads folder by name, with their sizes. */
  readonly downloads = new Map<string, number>();
  /** Downloaded documents that can't be deleted. */
  lockedFiles: string[] = [];
  readonly handlers: Record<string, ((message: PushMessage) => void)[]> = {};

  constructor(readonly isIOS: boolean) {}

  pressBack(): void {
    this.fire("backbutton");
  }

  setNetwork(network: Network): void {
    this.network = network;
    document.dispatchEvent(new Event("netchange"));
  }

  /** Points the camera at something else, or hands it a file of its own. */
  aimAt(view?: Scene | File): void {
    this.view = view;
  }

  setPosition(position: ShellPosition | PositionFailure): void {
    this.position = position;
  }

  /** A push message that arrives while the app runs, in the form that this kind of phone gives it. */
  receive(payload: { content?: unknown }, title = "营销助手"): void {
    const text = JSON.stringify(payload);
    this.fire(
      "receive",
      this.isIOS ? { title, content: text, payload } : { title, content: payload.content, payload: text },
    );
  }

  /** The user taps the notification of a push message. */
  tap(payload: object): void {
    const text = JSON.stringify(payload);
    this.fire("click", { payload: this.isIOS ? { context: text } : text });
  }

  /** The user taps the latest notification that the app posted itself. */
  tapNotification(): void {
    const { payload } = this.notifications.pop() ?? {};
    this.fire("click", { payload });
  }

  on(type: string, handler: (message: PushMessage) => void): void {
    this.handlers[type] = [...(this.handlers[type] ?? []), handler];
  }

  private fire(type: string, message: PushMessage = {}): void {
    for (const handler of this.handlers[type] ?? []) handler(message);
  }
}

const storageKey = (key: string): string => `phone.${key}`;

async function photoOf(view?: Scene | File): Promise<File> {
  if (!view) throw new Error("Cancelled");
  return view instanceof File ? view : drawPhoto(view);
}

async function download(
  phone: SimulatedPhone,
  url: string,
  onReceive: (received: number, total: number) => void,
): Promise<DownloadedFile> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`HTTP ${response.status}`);
  const { size } = await response.blob();
  for (const share of [0.3, 0.7, 1]) {
    onReceive(Math.round(size * share), size);
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
  const name = decodeURIComponent(url.split("/").at(-1) ?? "");
  const [, stem = name, ending = ""] = /^(.*?)(\.[^.]*)?$/.exec(name) ?? [];
  let fileName = name;
  for (let copy = 1; phone.downloads.has(fileName); copy++) fileName = `${stem}(${copy})${ending}`;
  phone.downloads.set(fileName, size);
  return { fileName, size };
}

const shareService = (phone: SimulatedPhone, id: string): ShareService => ({
  id,
  authenticated: false,
  authorize: async () => {
    if (phone.sharing === "unauthorized") throw new Error("Refused");
  },
  send: async (message) => {
    if (phone.sharing === "failing") throw new Error("Not sent, the chat app is not running");
    phone.shared.push({ ...message, service: id });
    // There is no chat app to receive it, so a developer finds the link here.
    console.info(`Shared: ${message.href}`);
  },
});

/** Implements the shell interface on the simulated phone. */
function shellOf(phone: SimulatedPhone, version: string): PhoneShell {
  return {
    device: {
      uuid: "simulated-phone",
      model: phone.isIOS ? "iPhone 15" : "P60",
      vendor: phone.isIOS ? "Apple" : "HUAWEI",
      getInfo: async () => ({ uuid: "simulated-phone", imei: "860000000000001" }),
    },
    os: { name: phone.isIOS ? "iOS" : "Android", version: phone.isIOS ? "17.5" : "12" },
    runtime: {
      version,
      quit: () => {
        phone.hasQuit = true;
        showToast("（应用已退出）");
      },
      openURL: (url) => {
        phone.opened.push(url);
        window.open(url, "_blank", "noopener");
      },
      openSettings: () => void phone.opened.push("settings"),
      setBadgeNumber: (count) => {
        phone.badge = count;
      },
    },
    push: {
      getClientInfo: () => ({ clientid: "simulated-push-client" }),
      addEventListener: (type, handler) => phone.on(type, handler),
      createMessage: (text, payload, { title }) => void phone.notifications.push({ text, payload, title }),
      clear: () => void phone.notifications.splice(0),
    },
    nativeUI: {
      toast: (text) => {
        phone.toasts.push(text);
        showToast(text);
      },
      confirm: askNatively,
      actionSheet: async (title, buttons) => {
        const index = await askNatively("", title, [...buttons, "取消"]);
        return index === buttons.length ? -1 : index;
      },
      showWaiting,
      closeWaiting: () => showWaiting(""),
    },
    permission: {
      request: async (action) => phone.permissions[action] ?? { granted: true, refusedForGood: false },
    },
    geolocation: {
      getCurrentPosition: async () => {
        if ("code" in phone.position) throw phone.position;
        return phone.isIOS ? phone.position : inOneText(phone.position);
      },
    },
    speech: {
      startRecognize: async () => {
        if (phone.speech === undefined) throw new Error("Nothing understood");
        return phone.speech;
      },
    },
    camera: { capture: () => photoOf(phone.view) },
    barcode: {
      start: (area, _formats, onMarked) => showScanner(area, () => onMarked("EAN13", phone.barcode)),
    },
    gallery: {
      pickImage: () => photoOf(phone.album[0]),
      save: async (picture) => void phone.album.push(picture),
    },
    downloader: {
      download: (url, onReceive) => download(phone, url, onReceive),
      remove: async (fileName) => {
        if (phone.lockedFiles.includes(fileName)) throw new Error("文件正在使用中");
        if (!phone.downloads.delete(fileName)) throw new DOMException("文件不存在", "NotFoundError");
      },
    },
    opener: {
      open: async (fileName) => {
        if (!phone.downloads.has(fileName)) throw new Error("文件不存在");
        phone.opened.push(fileName);
        showToast(`（已打开 ${fileName}）`);
      },
    },
    share: {
      getServices: async () =>
        phone.sharing === "missing" ? [] : ["weixin", "qq"].map((id) => shareService(phone, id)),
    },
    maps: {
      create: (element) => createMap(element, phone),
      navigate: (_from, { longitude, latitude }, name) => {
        phone.opened.push(`map:${longitude},${latitude},${name}`);
        showToast(`（已打开地图导航：${name}）`);
      },
    },
    networkinfo: { getCurrentType: () => connection[phone.network] },
    webview: { setStyle: () => {} },
    key: { addEventListener: (type, handler) => phone.on(type, handler), isBrowsersBack: true },
    storage: {
      getItem: (key) => localStorage.getItem(storageKey(key)),
      setItem: (key, value) => localStorage.setItem(storageKey(key), value),
    },
    // Uses session storage: secrets must not persist in a browser.
    secureStore: {
      put: async (key, value) => sessionStorage.setItem(storageKey(key), value),
      read: async (key) => sessionStorage.getItem(storageKey(key)) ?? undefined,
      remove: async (key) => sessionStorage.removeItem(storageKey(key)),
    },
  };
}

/**
 * Installs the simulated phone. `kind` is "ios" or anything else for Android; `version` is the app version it reports.
 */
export function installPhone(kind: string, version = "1.0.0"): void {
  const phone = new SimulatedPhone(kind === "ios");
  Object.assign(window, { phoneShell: shellOf(phone, version), __phone: phone });
}
