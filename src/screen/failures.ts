/**
 * Failures that no page has handled: a service's is shown to the user, a bug becomes an uncaught error, which the
 * console and the tests see.
 */
import { reportFailure, ServiceError } from "#core/service";

export function report(failure: unknown): void {
  if (failure instanceof ServiceError) reportFailure(failure);
  else reportError(failure);
}

/** Nobody awaits an async event handler, so its failures arrive here. */
export function watchFailures(): void {
  window.addEventListener("unhandledrejection", (event) => {
    if (!(event.reason instanceof ServiceError)) return;
    event.preventDefault();
    reportFailure(event.reason);
  });
}
