/**
 * Build settings and the app's runtime context: service URLs and the current session. It has no imports, so any module
 * may import it.
 */

/** Inlined into the bundle as one constant; unit tests run without it. */
export interface BuildSettings {
  /** Scheme, host and optional port, no "/" at the end. Empty: the services share the page's own origin. */
  serviceUrl: string;
  /** A plain browser calls `serviceUrl` itself, which needs CORS, instead of a proxy in the page's folder. */
  isCrossOrigin: boolean;
  fileServiceUrl: string;
  httpsServiceUrl: string;
  mapServiceUrl: string;
  mapServiceKey: string;
  /** Map tile URL, with {z}, {x} and {y} for zoom, column and row. */
  mapTileUrl: string;
  /** The map service's mobile route page; its parameters are appended directly. */
  mapPageUrl: string;
  /** Word replacements for toasts: "old=new,other=another". */
  toastWords: string;
  /** The channel type of group purchases: their terminals and agreements have lists of their own. */
  groupPurchaseChannelId: string;
  /** The business unit that offers display agreements to the terminals of a chain; none if empty. */
  displayAgreementOrgId: string;
  /** The places of the four production bases, in the order of their ids. */
  productionBases: string;
  /** The tax class that needs bank details on an application: its id in the ERP system, ",", its own id. */
  specialInvoiceTaxTypes: string;
  /** Download pages of the app: an Android market and the iOS store. */
  androidAppUrl: string;
  iosAppUrl: string;
  /** The chat app's JavaScript SDK, loaded when the app runs in its browser. */
  chatScriptUrl: string;
  isDev: boolean;
  isMin: boolean;
}

declare const APP_SETTINGS: Partial<BuildSettings> | undefined;

export const settings: BuildSettings = {
  serviceUrl: "",
  isCrossOrigin: false,
  fileServiceUrl: "",
  httpsServiceUrl: "",
  mapServiceUrl: "",
  mapServiceKey: "",
  mapTileUrl: "map/tiles/{z}/{x}/{y}",
  mapPageUrl: "navigation/carmap/",
  toastWords: "",
  groupPurchaseChannelId: "61858359-10fc-4eeb-8ee3-260d404a2bb8",
  displayAgreementOrgId: "",
  productionBases: "济南基地,泰安基地,潍坊基地,临沂基地",
  specialInvoiceTaxTypes: "1001Z01000000003W0WB,1f559bb5-936f-4c71-bd86-e15f0c0958bc",
  androidAppUrl: "download/android",
  iosAppUrl: "download/ios",
  chatScriptUrl: "",
  isDev: false,
  isMin: false,
  ...(typeof APP_SETTINGS === "undefined" ? {} : APP_SETTINGS),
};

/** The permissions that the ordering pages test. */
export const RIGHTS = [
  "orderDetail",
  "agentIndex",
  "agentProductMenu",
  "agentBuyProduct",
  "agentOrderSubmit",
  "agentOrderShow",
  "agentOrderPay",
  "agentUseRebate",
  "agentReturnAccountShow",
  "agentReturnPayShow",
] as const;

/** What the user may do on the ordering side; the number 100 stands for a query that failed. */
export type Permissions = Record<string, unknown> | number;

export interface AppContext {
  serviceUrl: string;
  /** Prefix that turns a stored file path into its URL. */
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
  /** Switches to another account of the same person. */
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
  autList: [...RIGHTS],
  initApp() {},
  showhome() {},
  clear() {},
};

/** Default request timeout in milliseconds. */
export const DEFAULT_TIMEOUT = 15000;

export const rest = {
  runtime: {
    /** Shows bugs to the user as well, instead of the console only. */
    isDev: settings.isDev,
    errorTips: "遇到了一个错误～",
    netError: "发现好像断网了～",
    noport: "发现服务器接口异常了～",
    timeout: "连接服务器超时～",
  },
  /** Page controllers come from the compact build's folders. */
  isMin: settings.isMin,
  /** The current timeout; each POST sets it for itself and for later requests. */
  TIMEOUT: DEFAULT_TIMEOUT,
  /** For the upload of a picture that was not compressed. */
  NOPRESSIMAGETIMEOUT: 30000,
  status: { notData: 404, ajaxErrorCode: 100 },
  /** While false the back key is ignored, because an upload is in progress. */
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

/** The type name of a value ("String", "Object", "Function", …), or whether it has the given type. */
export function isType(value: unknown): string;
export function isType(value: unknown, type: string): boolean;
export function isType(value: unknown, type?: string): string | boolean {
  // Async functions count as "Function", since callers only want to know if it can be called.
  const kind = typeof value === "function" ? "Function" : Object.prototype.toString.call(value).slice(8, -1);
  return type ? kind === type : kind;
}

/** The codes ("zh-cn", "zh-tw", "en-us") are stored unescaped in the cookie. */
function languageCookie(): string | undefined {
  if (typeof document === "undefined") return undefined;
  return /(?:^|;\s*)langCode=([^;]*)/.exec(document.cookie)?.[1];
}
