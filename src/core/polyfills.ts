/** The built-ins that Chrome 87 or Safari 15 lack. Imported before anything else runs. */

function supply(owner: object, methods: Record<string, unknown>): void {
  for (const [name, value] of Object.entries(methods))
    if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true, configurable: true });
}

type Test = (item: unknown, index: number, items: unknown[]) => unknown;

function at(this: ArrayLike<unknown>, index: number): unknown {
  const whole = Math.trunc(index) || 0;
  return this[whole < 0 ? this.length + whole : whole];
}

function findLastIndex(this: unknown[], test: Test): number {
  let index = this.length - 1;
  while (index >= 0 && !test(this[index], index, this)) index--;
  return index;
}

/** Covers what records hold: plain objects, arrays and dates. Anything else, such as a file, is shared. */
function clone(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(clone);
  if (value instanceof Date) return new Date(value.getTime());
  if (Object.prototype.toString.call(value) !== "[object Object]") return value;
  return Object.fromEntries(Object.entries(value as object).map(([key, field]) => [key, clone(field)]));
}

supply(String.prototype, { at });
supply(Array.prototype, {
  at,
  findLastIndex,
  findLast(this: unknown[], test: Test) {
    return this[findLastIndex.call(this, test)];
  },
  toReversed(this: unknown[]) {
    return [...this].reverse();
  },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) {
    return [...this].sort(compare);
  },
  toSpliced(this: unknown[], ...args: [start: number, count: number, ...items: unknown[]]) {
    const copy = [...this];
    copy.splice(...args);
    return copy;
  },
  with(this: unknown[], index: number, item: unknown) {
    return Object.assign([...this], { [index < 0 ? this.length + index : index]: item });
  },
});
supply(Object, {
  hasOwn: (owner: object, key: PropertyKey) => Object.getOwnPropertyDescriptor(owner, key) !== undefined,
});
supply(globalThis, {
  structuredClone: clone,
  reportError: (failure: unknown) =>
    void setTimeout(() => {
      throw failure;
    }),
});

/** The attribute stops taps through `base.css`; this keeps the focus out too. */
function supplyInert(): void {
  Object.defineProperty(HTMLElement.prototype, "inert", {
    get(this: HTMLElement) {
      return this.hasAttribute("inert");
    },
    set(this: HTMLElement, isInert: boolean) {
      this.toggleAttribute("inert", Boolean(isInert));
    },
  });
  document.addEventListener("focusin", ({ target }) => {
    if (target instanceof HTMLElement && target.closest("[inert]")) target.blur();
  });
}

function hasListenerSignal(): boolean {
  let isRead = false;
  const options = {
    get signal() {
      isRead = true;
      return undefined;
    },
  };
  new EventTarget().addEventListener("probe", () => {}, options);
  return isRead;
}

function supplyListenerSignal(): void {
  const add = EventTarget.prototype.addEventListener;
  EventTarget.prototype.addEventListener = function (this: EventTarget | undefined, type, listener, options) {
    const target = this ?? globalThis;
    const signal = typeof options === "object" ? options?.signal : undefined;
    if (signal?.aborted) return;
    add.call(target, type, listener, options);
    if (signal) add.call(signal, "abort", () => target.removeEventListener(type, listener, options));
  };
}

if (typeof HTMLElement !== "undefined" && !("inert" in HTMLElement.prototype)) supplyInert();
if (!hasListenerSignal()) supplyListenerSignal();
