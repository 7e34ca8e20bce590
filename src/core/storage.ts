/**
 * Persistent storage: local storage (synchronous), the larger local database (asynchronous) and the language cookie.
 * Both stores hold each value as Base64 text, so callers store records as JSON and flags as "true" and "false".
 */
import { clear, createStore, del, get, keys, set } from "idb-keyval";
import { DAY } from "#core/dates";
import { readJSONText } from "#core/exchange";

/* ---------- Local storage ---------- */

/** Keys of form templates that can be fetched again, and so make room when local storage is full. */
const EXPENDABLE = ["_tempStr", "_mutiBody"];

/** Throws only when local storage is still full after the cached templates have been dropped. */
export function setValueToLocalStorage(key: string, value: unknown): void {
  const text = encodeBase64(value);
  try {
    localStorage.setItem(key, text);
  } catch (failure) {
    if (!isQuotaError(failure)) return;
    EXPENDABLE.forEach(_clearStorage);
    void clearLocalDB();
    localStorage.setItem(key, text);
  }
}

export function getValueFromLocalStorage(key: string): string | null {
  return decodeBase64(storedText(key));
}

/** Removes every local-storage entry whose key contains `part`. */
export function _clearStorage(part: string): void {
  const all = Array.from(localStorage, (_, index) => localStorage.key(index) ?? "");
  for (const key of all) {
    if (key.includes(part)) localStorage.removeItem(key);
  }
}

export function writeJSON(key: string, value: unknown): void {
  setValueToLocalStorage(key, JSON.stringify(value));
}

/** The record stored under the key, or undefined if it is missing or invalid. */
export function readJSON<T>(key: string): T | undefined {
  return parseJSON<T>(getValueFromLocalStorage(key));
}

export const parseJSON = <T>(text: string | null): T | undefined =>
  (readJSONText(text ?? "null") ?? undefined) as T | undefined;

/**
 * A memoized reader for records that pages read on every render: it parses again only when the stored text has changed.
 * The result is shared, so get a copy with `readJSON` before changing it.
 */
export function recordReader<T extends object>(key: string): () => Readonly<T> | undefined {
  let seen: string | null = null;
  let record: T | undefined;
  return () => {
    const stored = storedText(key);
    if (stored !== seen) {
      seen = stored;
      record = parseJSON<T>(decodeBase64(stored));
    }
    return record;
  };
}

function storedText(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null; // a browser may refuse storage altogether
  }
}

function isQuotaError(failure: unknown): boolean {
  return failure instanceof DOMException && failure.name === "QuotaExceededError";
}

/* ---------- Local database ---------- */

/*
 * IndexedDB carries out overlapping operations in the order in which they were issued, so a value written
 * right after a clear survives it. All of it is cache: a failed write is not reported, a failed read finds
 * nothing.
 */
const database = createStore("field-sales", "entries");

export function setValueToLocalDB(key: string, value: unknown): void {
  void attempt(() => set(key, encodeBase64(value), database));
}

export async function readLocalDB(key: string): Promise<string | null> {
  return decodeBase64((await attempt(() => get<string>(key, database))) ?? null);
}

export async function localDBKeys(): Promise<string[]> {
  return (await attempt(() => keys<string>(database))) ?? [];
}

export async function removeFromLocalDB(key: string): Promise<void> {
  await attempt(() => del(key, database));
}

export async function clearLocalDB(): Promise<void> {
  await attempt(() => clear(database));
}

async function attempt<T>(operation: () => Promise<T>): Promise<T | undefined> {
  try {
    return await operation();
  } catch {
    return undefined;
  }
}

/* ---------- Base64 of UTF-8 ---------- */

export function encodeBase64(value: unknown): string {
  const bytes: Uint8Array & { toBase64?(): string } = new TextEncoder().encode(String(value));
  // The native method of newer web views doesn't block the UI on long lists.
  if (bytes.toBase64) return bytes.toBase64();
  let binary = "";
  // In chunks, to stay below the limit on function arguments.
  for (let start = 0; start < bytes.length; start += 0x2000) {
    binary += String.fromCharCode.apply(null, bytes.subarray(start, start + 0x2000) as unknown as number[]);
  }
  return btoa(binary);
}

/** Invalid Base64 or UTF-8, written by another program or truncated, counts as absent. */
export function decodeBase64(stored: string | null): string | null {
  if (stored === null) return null;
  try {
    const binary = atob(stored);
    const bytes = new Uint8Array(binary.length);
    for (let index = 0; index < binary.length; index++) bytes[index] = binary.charCodeAt(index);
    return new TextDecoder("utf-8", { fatal: true, ignoreBOM: true }).decode(bytes);
  } catch {
    return null;
  }
}

/* ---------- Cookie ---------- */

export const CookieParser = {
  setCookie(name: string, value: string, expireDays = 30): void {
    writeCookie(name, value, expireDays * DAY);
  },

  getCookie(name: string): string | null {
    const pair = document.cookie.split(/;\s*/).find((cookie) => cookie.startsWith(`${name}=`));
    return pair === undefined ? null : unescape(pair.slice(name.length + 1));
  },

  delCookie(name: string): void {
    const value = CookieParser.getCookie(name);
    if (value !== null) writeCookie(name, value, -1);
  },
};

function writeCookie(name: string, value: string, lifetime: number): void {
  const expires = new Date(Date.now() + lifetime).toUTCString();
  // biome-ignore lint/suspicious/noDocumentCookie: older web views have no other cookie interface
  document.cookie = `${name}=${escape(value)};expires=${expires}`;
}
