/**
 * The switches of the build and the running context of the app: where the services live, whose session this
 * is. It imports nothing, so everything else may lean on it.
 */

/** What a build decides. It is written into the bundle as one constant; unit tests run without it. */
export interface BuildSettings {
  /** Scheme, host and optional port, no "/" at the end. Empty: the services share the page's own origin. */
  serviceUrl: string;
  fileServiceUrl: string;
  httpsServiceUrl: string;
  mapServiceUrl: string;
  mapServiceKey: string;
  /** Address of a square of the map, with {z}, {x} and {y} for its zoom, column and row. */
  mapTileUrl: string;
  /** The map service's page for phones that shows a way; its parameters follow at once. */
  mapPageUrl: string;
  /** What toasts say in place of some words: "old=new,other=another". */
  toastWords: string;
  /** The channel type of group purchases: their terminals and agreements have lists of their own. */
  groupPurchaseChannelId: string;
  /** Where newcomers get the app: a page of an app market, and one of the other phones' store. */
  androidAppUrl: string;
  iosAppUrl: string;
  /** The chat app's script interface, for who runs this app in its browser. */
  chatScriptUrl: string;
  isDev: boolean;
  isMin: boolean;
}

declare const APP_SETTINGS: Partial<BuildSettings> | undefined;

export const settings: BuildSettings = {
  serviceUrl: "",
  fileServiceUrl: "",
  httpsServiceUrl: "",
  mapServiceUrl: "",
  mapServiceKey: "",
  mapTileUrl: "map/tiles/{z}/{x}/{y}",
  mapPageUrl: "navigation/carmap/",
  toastWords: "",
  groupPurchaseChannelId: "61858359-10fc-4eeb-8ee3-260d404a2bb8",
  androidAppUrl: "download/android",
  iosAppUrl: "download/ios",
  chatScriptUrl: "",
  isDev: false,
  isMin: false,
  ...(typeof APP_SETTINGS === "undefined" ? {} : APP_SETTINGS),
};

/** What the user may do on the ordering side; the number 100 stands for a query that failed. */
export type Permissions = Record<string, unknown> | number;

export interface AppContext {
  serviceUrl: string;
  /** Goes before a stored file reference to give its address. */
  fileServiceUrl: string;
  /** For links that must use https; readers fall back on `serviceUrl` when it is empty. */
  httpsServiceUrl: string;
  lang: string;
  /** Permission codes that the agent's permission query asks about. */
  autList: string[];

  // The session: set by login and start-up, emptied by `clear`.
  token?: string | null;
  tenantid?: string | null;
  userId?: string | null;
  usercode?: string | null;
  cUserName?: string | null;

  /** The device id of a browser outside the app shell. */
  code?: string;
  /** The last broadcast the user acknowledged outside the app shell. */
  broadId?: string;

  // The ordering side. What nothing sets counts as off, and a missing permission record grants nothing.
  autData?: Permissions;
  corpAutData?: Permissions;
  iAgentId?: string;
  isAgentOrder?: boolean;
  corpUser?: boolean;
  hidePrice?: unknown[];
  auxOrder?: boolean;
  showImage?: boolean;
  userType?: number;
  /** Goes on as another account of the same person. */
  switchAccent?(userId: string): void;

  // Filled by the session layer when it loads.
  initApp(isCorp: boolean): void;
  showhome(): void;
  clear(callback?: () => void): void;
}

export const appContext: AppContext = {
  serviceUrl: settings.serviceUrl,
  fileServiceUrl: settings.fileServiceUrl,
  httpsServiceUrl: settings.httpsServiceUrl,
  lang: languageCookie() || "zh-cn",
  autList: ["orderDetail"],
  initApp() {},
  showhome() {},
  clear() {},
};

/** Milliseconds a request waits unless a post says otherwise. */
export const DEFAULT_TIMEOUT = 15000;

export const rest = {
  runtime: {
    /** Shows failures raised while a reply is handled to the user instead of the console only. */
    isDev: settings.isDev,
    errorTips: "遇到了一个错误～",
    netError: "发现好像断网了～",
    noport: "发现服务器接口异常了～",
    timeout: "连接服务器超时～",
  },
  /** Page controllers come from the compact build's folders. */
  isMin: settings.isMin,
  /** The time-out in force; every post sets it anew for itself and for what follows. */
  TIMEOUT: DEFAULT_TIMEOUT,
  /** For the upload of a picture that was not compressed. */
  NOPRESSIMAGETIMEOUT: 30000,
  status: { notData: 404, ajaxErrorCode: 100 },
  /** While false the back key does nothing: an upload is on its way. */
  backStatus: true,
  /** Turns on the texts of the multilingual resource package. */
  isOpenMultilingual: false,
  /** Applied to every toast, one after the other. */
  appContextReplaceItems: settings.toastWords
    .split(",")
    .filter(Boolean)
    .map((pair) => {
      const [before = "", after = ""] = pair.split("=");
      return { before, after };
    }),
  jsPath: "",
  jsBasePath: "",
  appContext,
  isType,
  setJSUrl,
};

setJSUrl();

/** Chooses the folders page controllers come from, for the company side or the dealer side. */
export function setJSUrl(isCorp = false): void {
  rest.jsBasePath = rest.isMin ? "/min/" : "/js/";
  rest.jsPath = rest.jsBasePath + (isCorp ? "corpPages/" : "pages/");
}

/** The name of a value's kind ("String", "Object", "Function", …), or whether it is of the kind named. */
export function isType(value: unknown): string;
export function isType(value: unknown, type: string): boolean;
export function isType(value: unknown, type?: string): string | boolean {
  // An async function is a "Function" to whoever wants to know if it can be called.
  const kind = typeof value === "function" ? "Function" : Object.prototype.toString.call(value).slice(8, -1);
  return type ? kind === type : kind;
}

/** The codes ("zh-cn", "zh-tw", "en-us") stand in the cookie as they are, so nothing needs unescaping. */
function languageCookie(): string | undefined {
  if (typeof document === "undefined") return undefined;
  return /(?:^|;\s*)langCode=([^;]*)/.exec(document.cookie)?.[1];
}
