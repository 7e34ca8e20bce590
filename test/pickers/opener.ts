/** Opens pickers by `pick`, from a page that collects their answers. */
import type { App } from "../support/app";

interface Opener {
  opener: { answers: unknown[]; pick(page: string, query: object): void };
}

export async function startPick(app: App, address: string, query: object = {}): Promise<void> {
  await app.openPage("pages/samplePicking");
  await pickAgain(app, address, query);
}

/** Opens a picker from the collecting page, which is already shown. */
export async function pickAgain(app: App, address: string, query: object): Promise<void> {
  await app.page.evaluate(([to, given]) => (window as unknown as Opener).opener.pick(to, given), [
    address,
    query,
  ] as const);
}

/** "nothing" stands for a picker that was left without a choice. */
export const pickAnswers = ({ page }: App): Promise<unknown[]> =>
  page.evaluate(() => (window as unknown as Opener).opener.answers);
