/**
 * Where a failure ends that no page took care of: a service's goes to the user as text, ours to the console and
 * the tests as an uncaught error.
 */
import { reportFailure, ServiceError } from "#core/service";

export function report(failure: unknown): void {
  if (failure instanceof ServiceError) reportFailure(failure);
  else reportError(failure);
}

/** Handlers of taps are promises nobody waits for; their failures arrive here. */
export function watchFailures(): void {
  window.addEventListener("unhandledrejection", (event) => {
    if (!(event.reason instanceof ServiceError)) return;
    event.preventDefault();
    reportFailure(event.reason);
  });
}
