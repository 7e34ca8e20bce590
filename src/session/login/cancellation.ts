/** A forced logout cancels a login that is under way: its remaining replies must not sign the user back in. */

export class LoginCancelled extends Error {}

let cancellations = 0;

export function cancelLogin(): void {
  cancellations += 1;
}

/** Waits for one step of a login, and throws `LoginCancelled` if the login was cancelled in the meantime. */
export function loginStep<T>(step: Promise<T>): Promise<T> {
  const before = cancellations;
  return step.finally(() => {
    if (cancellations !== before) throw new LoginCancelled();
  });
}
