/**
 * The typed interface to the native shell. The shell sets `window.phoneShell` before the app's scripts run; in a
 * browser `shell()` returns undefined.
 *
 * Asynchronous calls return promises that may never settle (the user can background the app meanwhile), so await
 * them through `withTimeout`.
 */
import type { PhoneMaps } from "#phone/map/native";

export interface PhoneShell {
  readonly device: {
    readonly uuid: string;
    readonly model: string;
    readonly vendor: string;
    getInfo(): Promise<{ uuid?: string; imei?: string }>;
  };
  readonly os: { readonly name: "Android" | "iOS"; readonly version: string };
  readonly runtime: {
    readonly version: string;
    quit(): void;
    /** Opens a URL with the phone's default app, such as the browser or the store. */
    openURL(url: string): void;
    /** Opens the app's own page in the phone's settings, where the user grants what was refused. */
    openSettings(): void;
    /** Sets the badge on the app icon; 0 removes it. */
    setBadgeNumber(count: number): void;
  };
  readonly push: {
    getClientInfo(): { clientid?: string };
    /** "receive": a message came while the app runs. "click": the user tapped a notification. */
    addEventListener(type: "click" | "receive", handler: (message: PushMessage) => void): void;
    /** Posts a notification of the app's own; a tap on it comes back as "click". */
    createMessage(text: string, payload: string, options: { title?: string; cover?: boolean }): void;
    /** Clears the app's notifications from the phone's notification centre. */
    clear(): void;
  };
  readonly nativeUI: {
    toast(text: string, options?: { duration?: "short" | "long" }): void;
    /** Resolves with the tapped button's index, or -1 if dismissed. */
    confirm(text: string, title: string, buttons: string[]): Promise<number>;
    /** The shell adds the cancel button "取消", which answers -1. */
    actionSheet(title: string, buttons: string[]): Promise<number>;
    showWaiting(text: string): void;
    closeWaiting(): void;
  };
  /** Prompts the user if needed; an earlier decision resolves at once. */
  readonly permission: { request(action: PermissionAction): Promise<PermissionAnswer> };
  /** Rejects with a `PositionFailure`. */
  readonly geolocation: {
    getCurrentPosition(options: { coordsType: "gcj02"; highAccuracy: boolean }): Promise<ShellPosition>;
  };
  /** Shows a native panel while listening, and resolves with one string or several segments. */
  readonly speech: { startRecognize(options: SpeechOptions): Promise<string | string[]> };
  /** Takes one photo and resolves with a JPEG file. Rejects if the user cancels. */
  readonly camera: { capture(): Promise<File> };
  /** Shows the camera's picture in `area` and looks for codes of these formats until it is closed. */
  readonly barcode: {
    start(area: HTMLElement, formats: readonly string[], onMarked: OnMarked): { close(): void };
  };
  readonly gallery: {
    /** Picks one picture from the album. Rejects if the user cancels. */
    pickImage(): Promise<File | undefined>;
    /** Puts a picture into the album, under this name. */
    save(picture: File): Promise<void>;
  };
  /** Saves a document in the app's downloads folder, under an unused name. */
  readonly downloader: {
    download(url: string, onReceive: (received: number, total: number) => void): Promise<DownloadedFile>;
    /** Deletes a document from that folder. Rejects with an error named "NotFoundError" if it isn't there. */
    remove(fileName: string): Promise<void>;
  };
  /** Opens a downloaded document with the phone's app for its type. */
  readonly opener: { open(fileName: string): Promise<void> };
  /** The chat apps that links can be sent to. Pages use `#phone/share`. */
  readonly share: { getServices(): Promise<ShareService[]> };
  readonly maps: PhoneMaps;
  /** The document event "netchange" fires when the type changes. */
  readonly networkinfo: { getCurrentType(): number };
  readonly webview: { setStyle(style: { scrollIndicator?: "none" | "vertical" }): void };
  readonly key: {
    addEventListener(type: "backbutton", handler: () => void): void;
    /** The simulated phone has no key: the browser's Back takes its place. */
    readonly isBrowsersBack?: boolean;
  };
  /** Small texts that outlive logouts and cleared app data. */
  readonly storage: { getItem(key: string): string | null; setItem(key: string, value: string): void };
  /** The phone's own store for secrets: the one place that may hold a password. */
  readonly secureStore: {
    put(key: string, value: string): Promise<void>;
    read(key: string): Promise<string | undefined>;
    remove(key: string): Promise<void>;
  };
}

/** A code was found: its format, its text and the file of the captured picture. */
export type OnMarked = (type: string, result: string, file?: string) => void;

/** A message as the shell hands it over; what the push service sent is in `payload`, in one of several forms. */
export interface PushMessage {
  title?: string;
  content?: unknown;
  payload?: unknown;
}

export type PermissionAction = "camera" | "photo" | "map" | "audio";

/** Both can hold at once: the rough position is granted, the exact one refused for good. */
export interface PermissionAnswer {
  granted: boolean;
  /** The phone will not ask again; only its settings can change the answer. */
  refusedForGood: boolean;
}

export interface SpeechOptions {
  engine: "iFly";
  /** Goes on listening through pauses. */
  continuous?: boolean;
  /** Milliseconds. */
  timeout?: number;
}

export interface ShareService {
  /** "weixin" or "qq". */
  readonly id: string;
  readonly authenticated: boolean;
  authorize(): Promise<void>;
  send(message: ShareMessage): Promise<void>;
}

export interface ShareMessage {
  type: "web";
  href: string;
  title: string;
  content: string;
  thumbs: string[];
  pictures: string[];
  /** Where in the chat app the message goes. */
  extra?: { scene: string };
}

export interface DownloadedFile {
  /** Its name in the downloads folder. */
  fileName: string;
  /** Bytes. */
  size: number;
}

export interface ShellPosition {
  latitude: number;
  longitude: number;
  /** The address in parts, where the phone knows them. */
  address?: DetailAddress;
  /** The address, or the place's name, as one text. */
  addresses?: string;
}

export interface DetailAddress {
  province?: string;
  city?: string;
  district?: string;
  street?: string;
  streetNum?: string;
  poiName?: string;
}

/** Same codes as in browsers: 1 denied, 2 unavailable, 3 timeout. */
export interface PositionFailure {
  code: number;
  message: string;
}

/** The values of `getCurrentType`; newer network types have other numbers. */
export const connection = {
  CONNECTION_UNKNOW: 0,
  CONNECTION_NONE: 1,
  CONNECTION_ETHERNET: 2,
  CONNECTION_WIFI: 3,
  CONNECTION_CELL2G: 4,
  CONNECTION_CELL3G: 5,
  CONNECTION_CELL4G: 6,
} as const;

export const shell = (): PhoneShell | undefined => (globalThis as { phoneShell?: PhoneShell }).phoneShell;

/** Rejects if the shell doesn't reply in time; a late reply is ignored. */
export function withTimeout<T>(answer: Promise<T>, ms = 10_000): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`No answer from the phone within ${ms} ms`)), ms);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
