import type { App } from "../support/app";

export const TEXTS = {
  content: "走访终端八家",
  tomContent: "签订陈列协议",
  marketInfo: "竞品降价",
  marketProblem: "海报破损",
  resource: "品鉴酒两箱",
};

export const textField = (app: App, key: string) => app.shown.locator(`[name="cwdaily_${key}"]`);

export async function fillReport(app: App): Promise<void> {
  for (const [key, text] of Object.entries(TEXTS)) await textField(app, key).fill(text);
}
