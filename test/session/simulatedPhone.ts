/** Controls the simulated phone: see `src/phone/simulated/phone.ts`. */
import type { Page } from "@playwright/test";

type Phone = Record<string, unknown> & Record<string, (...given: unknown[]) => void>;

/** Does something to the phone: `onPhone(page, "pressBack")`. */
export const onPhone = (page: Page, step: string, ...given: unknown[]): Promise<void> =>
  page.evaluate(([name, values]) => (window as unknown as { __phone: Phone }).__phone[name]!(...values), [
    step,
    given,
  ] as const);

/** Looks at the phone: `seen(page, "toasts")`. */
export const seen = (page: Page, what: string): Promise<unknown> =>
  page.evaluate((name) => (window as unknown as { __phone: Phone }).__phone[name], what);
