/**
 * Seeded random numbers. Each data file has its own seed, so adding a record in one file doesn't change the others.
 */
export class Chance {
  #state: number;

  constructor(seed: number) {
    this.#state = seed;
  }

  /** At least 0, below 1 (the "mulberry32" generator). */
  fraction(): number {
    this.#state = (this.#state + 0x6d2b79f5) | 0;
    let bits = Math.imul(this.#state ^ (this.#state >>> 15), 1 | this.#state);
    bits = (bits + Math.imul(bits ^ (bits >>> 7), 61 | bits)) ^ bits;
    return ((bits ^ (bits >>> 14)) >>> 0) / 2 ** 32;
  }

  /** A whole number from `low` to `high`, both included. */
  whole(low: number, high: number): number {
    return low + Math.floor(this.fraction() * (high - low + 1));
  }

  pick<Item>(items: readonly Item[]): Item {
    return items[this.whole(0, items.length - 1)]!;
  }

  /** True `percent` times in a hundred. */
  happens(percent: number): boolean {
    return this.fraction() * 100 < percent;
  }

  phone(): string {
    return `1${this.pick(["38", "39", "50", "58", "86", "89"])}${this.whole(10_000_000, 99_999_999)}`;
  }
}

/** Days before (negative) or after today, in the two forms the services use. */
export const dayMs = (days: number, hour = 0): number =>
  new Date().setHours(hour, 0, 0, 0) + days * 86_400_000;

/** Bills are numbered within their year: "FY2026000121". */
export const billNumber = (prefix: string, number: number, digits = 6, time = Date.now()): string =>
  prefix + new Date(time).getFullYear() + String(number).padStart(digits, "0");

export function dateTime(ms: number): string {
  const local = new Date(ms - new Date(ms).getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace("T", " ");
}
