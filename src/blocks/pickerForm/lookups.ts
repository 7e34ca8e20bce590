/** Fields of a form that a service fills in, such as the price of the chosen goods. */
import { clearPaths, type FormState } from "#blocks/pickerForm/field";
import { setPath } from "#blocks/pickerForm/paths";
import type { Maybe } from "#core/nullable";

type Load = () => Promise<Maybe<Record<string, unknown>>>;

interface Lookup {
  paths: readonly string[];
  load: Load;
  /** With it, a failure doesn't stop the save. */
  onFailure?: (failure: unknown) => void;
  onFilled?: () => void;
  /** Resolves with false when the request failed. */
  done?: Promise<boolean>;
}

export class Lookups {
  /** The newest lookup for each set of fields. */
  private readonly newest = new Map<string, Lookup>();

  constructor(
    private readonly form: FormState<object>,
    private readonly onFailure: (failure: unknown) => void,
  ) {}

  start(
    paths: readonly string[],
    load: Load,
    onFilled?: () => void,
    onFailure?: Lookup["onFailure"],
  ): Promise<boolean> {
    const lookup: Lookup = { paths, load, onFilled, onFailure };
    // Moves it to the end, so that `settle` also waits for a lookup that another one starts.
    this.newest.delete(String(paths));
    this.newest.set(String(paths), lookup);
    clearPaths(this.form.record, paths);
    this.form.render();
    lookup.done = this.run(lookup);
    return lookup.done;
  }

  /** Waits for running lookups and repeats failed ones once. False if a field is still unknown. */
  async settle(): Promise<boolean> {
    const repeated = new Set<Load>();
    for (const { paths, load, onFilled, onFailure, done } of this.newest.values()) {
      if (await done) continue;
      // A repeat moves to the end of the map, so the loop meets it again.
      if (!repeated.has(load)) void this.start(paths, load, onFilled, onFailure);
      else if (!onFailure) return false;
      repeated.add(load);
    }
    return true;
  }

  private async run(lookup: Lookup): Promise<boolean> {
    const isStale = () => this.newest.get(String(lookup.paths)) !== lookup;
    try {
      const values = await lookup.load();
      if (isStale()) return true;
      for (const path of lookup.paths) setPath(this.form.record, path, values?.[path] ?? null);
      lookup.onFilled?.();
      this.form.render();
      return true;
    } catch (failure) {
      if (isStale()) return true;
      (lookup.onFailure ?? this.onFailure)(failure);
      return false;
    }
  }
}
