/** Limits on how often a function runs. */

/**
 * Runs `run` at once and drops all calls in the next `limit` ms, with no trailing call. `receiver` replaces the
 * caller's `this`.
 */
export function throttle<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  limit: number,
  receiver?: This,
): (this: This, ...args: Args) => void {
  // The monotonic clock: a corrected phone clock must not block a button.
  let last = Number.NEGATIVE_INFINITY;
  return function (...args) {
    const now = performance.now();
    if (now - last < limit) return;
    last = now;
    run.apply(receiver ?? this, args);
  };
}

/** Runs `run` once, with the last call's receiver and arguments, when no call has come for `wait` ms. */
export function debounce<This, Args extends unknown[]>(
  run: (this: This, ...args: Args) => unknown,
  wait: number,
): (this: This, ...args: Args) => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  return function (...args) {
    clearTimeout(timer);
    timer = setTimeout(() => run.apply(this, args), wait);
  };
}
