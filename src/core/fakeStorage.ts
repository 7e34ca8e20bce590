/**
 * In-memory local storage and database for unit tests: import this file before any module that stores. Set a limit to
 * simulate a full local storage.
 */
import "fake-indexeddb/auto";

class MemoryStorage implements Storage {
  /** Characters that keys and values may take up together, as in a browser. */
  limit = Number.POSITIVE_INFINITY;
  private entries = new Map<string, string>();

  get length(): number {
    return this.entries.size;
  }

  key(index: number): string | null {
    return [...this.entries.keys()][index] ?? null;
  }

  getItem(key: string): string | null {
    return this.entries.get(key) ?? null;
  }

  setItem(key: string, value: string): void {
    const others = [...this.entries].filter(([name]) => name !== key);
    const size = others.concat([[key, value]]).reduce((sum, entry) => sum + entry.join("").length, 0);
    if (size > this.limit) throw new DOMException("Local storage is full", "QuotaExceededError");
    this.entries.set(key, value);
  }

  removeItem(key: string): void {
    this.entries.delete(key);
  }

  clear(): void {
    this.entries.clear();
  }
}

export const fakeLocalStorage = new MemoryStorage();

Object.defineProperty(globalThis, "localStorage", { value: fakeLocalStorage, configurable: true });
