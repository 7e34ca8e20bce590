/**
 * Failures that no page has handled: a service's is shown to the user, a bug becomes an uncaught error, which the
 * console and the tests see.
 */
import { rest } from "#core/config";
import { notices } from "#core/notices";
import { reportFailure, ServiceError } from "#core/service";
import { messageOf } from "#core/texts";

export function report(failure: unknown): void {
  if (failure instanceof ServiceError) reportFailure(failure);
  else reportError(failure);
}

/** Nobody awaits an async event handler, so its failures arrive here. */
export function watchFailures(): void {
  window.addEventListener("unhandledrejection", (event) => {
    if (!(event.reason instanceof ServiceError)) return showBug(event.reason);
    event.preventDefault();
    reportFailure(event.reason);
  });
  window.addEventListener("error", ({ message }) => showBug(message));
}

/** A phone has no console at hand, so a development build shows bugs on the screen too. */
function showBug(bug: unknown): void {
  if (rest.runtime.isDev) notices.toast(messageOf(bug), "error");
}
