/** The few helpers that touch page elements directly. */
import { extend } from "#core/utils";

/** Sizes an input to its value, 10 px per character, if the optional predicate allows. */
export function inputWidthAdaption<Input extends Pick<HTMLInputElement, "value" | "style">>(
  input: Input | null | undefined,
  test?: (input: Input) => boolean,
): void {
  if (input && (!test || test(input))) input.style.width = `${input.value.length * 10}px`;
}

/**
 * One-shot callbacks for the next window resize, mostly to restore a bottom bar when the keyboard closes. A callback
 * queued by another one runs in the same pass.
 */
export const winResizeHandlers: (() => void)[] = [];

export function runResizeHandlers(): void {
  for (let run = winResizeHandlers.shift(); run; run = winResizeHandlers.shift()) run();
}

if (typeof window !== "undefined") window.addEventListener("resize", runResizeHandlers);

/** Merges parameters into those that a reference field's picker sends, kept as JSON on the field. */
export function updateReferParams(element: Pick<HTMLElement, "dataset">, params: object): void {
  const current = JSON.parse(element.dataset["referParams"] || "{}");
  element.dataset["referParams"] = JSON.stringify(extend(current, params));
}

/**
 * Shows that a product's gifts are loading. It replaces the element's content, so the element's template must have no
 * bindings inside.
 */
export function showGiftInfo(
  element: Pick<HTMLElement, "textContent">,
  _productId: string | number,
  _unit?: string,
): void {
  element.textContent = "加载中... ▾";
}
