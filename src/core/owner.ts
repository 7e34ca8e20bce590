/**
 * Ties running code to the page that started it, so that a page needs no guard against being left.
 *
 * Each hook, event handler and write starts a task that its page owns, and the task follows the code through every
 * `await`. Requests, questions, picks, toasts and position fixes are wrapped in `owned`: once the page is gone they
 * neither start nor settle, so the code after the `await` never runs, its `catch` and `finally` included.
 *
 *     const bill = await getBill(id);        // the user goes back meanwhile
 *     await openPage("pages/bill", bill);    // never reached
 *
 * Code without an owner (the session, a timer) always goes on, and so does a task that closes its own page. Work
 * that must finish anyway, or whose promise several pages share, opts out:
 *
 *     download ??= outlivePage(() => get("HTTP_COMMON_GETRESOURCES"));
 */

/** A page, as far as its tasks need to know it. */
export interface Owner {
  /** It has left the history. */
  readonly isGone: boolean;
  /** It is the top page of the current tab. */
  readonly isShown: boolean;
  /** Its session has ended, and its user may log in again: it sends nothing until then. */
  readonly isHeld?: boolean;
  /** A call from one of its writes got no answer: what the pages show may be out of date. */
  answerLost?(): void;
}

interface Task {
  owner?: Owner;
  /** The host whose `write` this task is. */
  readonly writer?: object;
}

let running: Task | undefined;
const elementOwners = new WeakMap<EventTarget, () => Owner | undefined>();
const eventTasks = new WeakMap<Event, Task>();

/** Outside any other task, a handler belongs to the page in which its event happened. */
function currentTask(): Task {
  if (running) return running;
  const { event } = globalThis as { event?: Event };
  if (!event) return {};
  if (!eventTasks.has(event)) {
    const root = event.composedPath().find((target) => elementOwners.has(target));
    eventTasks.set(event, { owner: root && elementOwners.get(root)!() });
  }
  return eventTasks.get(event)!;
}

export const currentOwner = (): Owner | undefined => currentTask().owner;
export const currentWriter = (): object | undefined => currentTask().writer;

/** Gives the handlers of all events inside `root` an owner. */
export function ownEvents(root: EventTarget, owner: () => Owner | undefined): void {
  elementOwners.set(root, owner);
}

export function runTask<T>(task: Task, action: () => T): T {
  const outer = running;
  running = task;
  try {
    return action();
  } finally {
    running = outer;
  }
}

/** Runs `action`, and all that it awaits, without an owner: it goes on when the page is left. */
export const outlivePage = <T>(action: () => T): T => runTask({}, action);

/** For a task that closes its own page or starts a new session: the rest of it still runs. */
export function disownTask(): void {
  currentTask().owner = undefined;
}

const never = <T>(): Promise<T> => new Promise(() => {});

/** Starts `action` and passes its outcome on, each only if the caller's page is still there. */
export function owned<T>(action: () => Promise<T>): Promise<T> {
  const owner = currentOwner();
  if (!owner) return action();
  if (owner.isGone) return never();
  return action().then(
    (value) => (owner.isGone ? never() : value),
    (failure) => {
      if (!owner.isGone) throw failure;
      // A bug is reported even if nobody waits for the result.
      if (failure instanceof Error && failure.name !== "ServiceError") reportError(failure);
      return never();
    },
  );
}

/** Checks to repeat after each navigation. */
const afterNavigation = new Set<() => void>();

/** Runs `action` now or, if the caller's page is covered, when it is shown again; never if it is gone. */
export function whenShown<T>(action: () => T | Promise<T>): Promise<T> {
  const task = currentTask();
  const { owner } = task;
  return new Promise((resolve, reject) => {
    const attempt = () => {
      if (owner && !owner.isShown && !owner.isGone) return void afterNavigation.add(attempt);
      afterNavigation.delete(attempt);
      if (owner?.isGone) return;
      try {
        resolve(runTask(task, action));
      } catch (failure) {
        reject(failure);
      }
    };
    attempt();
  });
}

/** Runs `cleanUp` once: when the returned function is called, or earlier if the caller's page is gone or held. */
export function untilGone(cleanUp: () => void): () => void {
  const owner = currentOwner();
  const end = () => void (afterNavigation.delete(check) && cleanUp());
  const check = () => (owner?.isGone || owner?.isHeld) && end();
  afterNavigation.add(check);
  return end;
}

/** The stack calls this whenever another page is shown. */
export function navigated(): void {
  for (const check of [...afterNavigation]) check();
}

/**
 * Makes promise callbacks and microtasks run in the task that registered them. Browsers have no async context yet,
 * and a native `await` can't be observed, so the build compiles `await` to `then`.
 */
export function trackTasks(): void {
  const { then } = Promise.prototype;
  const queue = queueMicrotask;
  const bind = <F>(task: Task, callback: F): F =>
    typeof callback === "function"
      ? (((value: unknown) => runTask(task, () => callback(value))) as F)
      : callback;

  // biome-ignore lint/suspicious/noThenProperty: this is the promise's own `then`
  Promise.prototype.then = function (this: Promise<unknown>, onValue, onFailure) {
    const task = currentTask();
    return then.call(this, bind(task, onValue), bind(task, onFailure));
  } as typeof then;
  globalThis.queueMicrotask = (callback) => queue(bind(currentTask(), callback));
}
