/**
 * The phone, as the app sees it: one typed contract with the shell that the app is packed in. The shell puts
 * its side on the window as `phoneShell` before the app's scripts run; in a browser there is none, and
 * `shell()` answers undefined.
 *
 * What the shell answers later comes as a promise. The user may refuse, put the app away or switch the phone
 * off in between, so nobody waits for such an answer without `withTimeout`.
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
    /** Hands an address to whatever the phone opens it with, such as its browser or its store. */
    openURL(url: string): void;
    /** Opens the app's own page in the phone's settings, where the user grants what was refused. */
    openSettings(): void;
    /** The number on the app's icon; 0 takes it away. */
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
    /** The position of the tapped button, -1 when the question was closed without one. */
    confirm(text: string, title: string, buttons: string[]): Promise<number>;
    actionSheet(title: string, buttons: string[]): Promise<number>;
    showWaiting(text: string): void;
    closeWaiting(): void;
  };
  /** Asks the user where the phone still needs his word; an answer given before comes back at once. */
  readonly permission: { request(action: PermissionAction): Promise<PermissionAnswer> };
  /** Rejects with a `PositionFailure`. */
  readonly geolocation: {
    getCurrentPosition(options: { coordsType: "gcj02"; highAccuracy: boolean }): Promise<ShellPosition>;
  };
  /** Shows its own panel while it listens, and answers the words in one text or in pieces. */
  readonly speech: { startRecognize(options: SpeechOptions): Promise<string | string[]> };
  /** Takes one photo and answers it as a JPEG file. Rejects when the user goes back without one. */
  readonly camera: { capture(): Promise<File> };
  readonly gallery: {
    /** The phone's own album, to choose one picture from. Rejects when the user goes back without one. */
    pickImage(): Promise<File | undefined>;
    /** Puts a picture into the album, under this name. */
    save(picture: File): Promise<void>;
  };
  /** Keeps a document in the app's downloads folder, under a name that is still free there. */
  readonly downloader: {
    download(url: string, onReceive: (received: number, total: number) => void): Promise<DownloadedFile>;
  };
  /** Opens a document of the downloads folder with whatever the phone has for its kind. */
  readonly opener: { open(fileName: string): Promise<void> };
  readonly maps: PhoneMaps;
  /** The document event "netchange" tells that the type has changed. */
  readonly networkinfo: { getCurrentType(): number };
  readonly webview: { setStyle(style: { scrollIndicator?: "none" | "vertical" }): void };
  readonly key: { addEventListener(type: "backbutton", handler: () => void): void };
  /** Small texts that outlive logouts and cleared app data. */
  readonly storage: { getItem(key: string): string | null; setItem(key: string, value: string): void };
  /** The phone's own store for secrets: the one place that may hold a password. */
  readonly secureStore: {
    put(key: string, value: string): Promise<void>;
    read(key: string): Promise<string | undefined>;
    remove(key: string): Promise<void>;
  };
}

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

/** Codes as in browsers: 1 refused, 2 not to be had, 3 too late. */
export interface PositionFailure {
  code: number;
  message: string;
}

/** What `getCurrentType` answers; newer kinds of network have numbers of their own. */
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

/** Rejects when the shell has not answered in time; its late answer is then dropped. */
export function withTimeout<T>(answer: Promise<T>, ms = 10_000): Promise<T> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`No answer from the phone within ${ms} ms`)), ms);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
