import type { App } from "./app";

/** What is wrong with the shown page, which should be the `expected` one, loaded and containing `shows`. */
export async function faultsOf(app: App, expected: string, shows = ""): Promise<string[]> {
  const address = await app.address();
  if (address !== expected) return [`${address} is shown instead`];
  const text = await app.shown.evaluate((page: HTMLElement) => {
    const fields = page.querySelectorAll<HTMLInputElement>("input:not([type=hidden]), textarea");
    // biome-ignore lint/performance/useDomNodeTextContent: only visible text counts
    return [page.innerText, ...[...fields].map(({ value }) => value)].join("\n");
  });
  const isLoading = await app.shown.locator(".skeleton:visible, [aria-busy=true]:visible").count();
  const errorToasts = await app.page.locator(".toast-container:has(.icon-error)").allInnerTexts();
  return [
    text.trim() === "" && "the page is blank",
    isLoading > 0 && "still loading",
    !text.includes(shows) && `doesn't show "${shows}"`,
    ...(
      text.match(/^.*(加载失败|重新加载|\bundefined\b|\bNaN\b|\bnull\b|\[object \w+\]|Invalid Date).*$/gm) ??
      []
    ).map((line) => `shows "${line}"`),
    ...errorToasts.map((toast) => `error toast "${toast}"`),
  ].filter((fault) => fault !== false);
}
