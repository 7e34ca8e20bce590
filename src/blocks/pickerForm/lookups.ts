/**
 * Fields of a form that a service fills in, such as the price of the chosen goods. A reply fills only what is still
 * blank: the user may have filled a field by hand since the lookup began.
 */
import { clearPaths, type FormState } from "#blocks/pickerForm/field";
import { getPath, setPath } from "#blocks/pickerForm/paths";
import type { Maybe } from "#core/nullable";
import { isBlank } from "#core/texts";

export type OnFailure = (failure: unknown) => void;

type Load = () => Promise<Maybe<Record<string, unknown>>>;

interface LookupSettings {
  onFilled?: () => void;
  /** Tells a failure in the page's own words. */
  onFailure?: OnFailure;
  /** The save neither waits for it nor repeats it. */
  isOptional?: boolean;
}

interface Lookup extends LookupSettings {
  paths: readonly string[];
  load: Load;
  hasFailed: boolean;
  /** Resolves with false when the request failed. */
  done?: Promise<boolean>;
}

export class Lookups {
  /** The newest lookup for each set of fields. */
  private readonly newest = new Map<string, Lookup>();
  /** What `fill` has put into each field. */
  private readonly filled = new Map<string, unknown>();

  constructor(
    private readonly form: Pick<FormState<object>, "record" | "render">,
    private readonly onFailure: (failure: unknown) => void,
  ) {}

  start(paths: readonly string[], load: Load, settings: LookupSettings = {}): Promise<boolean> {
    const lookup: Lookup = { ...settings, paths, load, hasFailed: false };
    // Moves it to the end, so that `settle` also waits for a lookup that another one starts.
    this.newest.delete(String(paths));
    this.newest.set(String(paths), lookup);
    clearPaths(this.form.record, paths);
    this.form.render();
    return this.run(lookup);
  }

  /** Repeats the failed lookups, except those whose fields the user has all filled by hand. */
  repeatFailed(): void {
    for (const lookup of this.newest.values()) if (this.isOpen(lookup)) void this.run(lookup);
  }

  /** Waits for running lookups and repeats failed ones once. False if a field is still unknown. */
  async settle(): Promise<boolean> {
    const needed = () => [...this.newest.values()].filter(({ isOptional }) => !isOptional);
    await Promise.all(needed().map(({ done }) => done));
    // All at once, or each one without an answer would hold up the save by another time-out.
    for (const lookup of needed()) if (this.isOpen(lookup)) void this.run(lookup);
    for (const lookup of this.newest.values()) {
      if (lookup.isOptional) continue;
      await lookup.done;
      if (this.isOpen(lookup)) return false;
    }
    return true;
  }

  /** What the values lack empties only what the call before had filled in. */
  fill(values: Record<string, unknown>): void {
    const { record } = this.form;
    for (const [path, value] of Object.entries(values)) {
      const isFromBefore = this.filled.has(path) && this.filled.get(path) === getPath(record, path);
      if (isBlank(value) && !isFromBefore) continue;
      this.filled.set(path, value ?? "");
      setPath(record, path, value ?? "");
    }
    this.form.render();
  }

  private isOpen({ hasFailed, paths }: Lookup): boolean {
    return hasFailed && paths.some((path) => this.isBlank(path));
  }

  private isBlank(path: string): boolean {
    return isBlank(getPath(this.form.record, path));
  }

  private run(lookup: Lookup): Promise<boolean> {
    lookup.hasFailed = false;
    lookup.done = this.ask(lookup);
    return lookup.done;
  }

  private async ask(lookup: Lookup): Promise<boolean> {
    const isStale = () => this.newest.get(String(lookup.paths)) !== lookup;
    try {
      const values = await lookup.load();
      if (isStale()) return true;
      for (const path of lookup.paths)
        if (this.isBlank(path)) setPath(this.form.record, path, values?.[path] ?? null);
      lookup.onFilled?.();
      this.form.render();
      return true;
    } catch (failure) {
      if (isStale()) return true;
      lookup.hasFailed = true;
      (lookup.onFailure ?? this.onFailure)(failure);
      return false;
    }
  }
}
