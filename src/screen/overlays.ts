/**
 * What layers, dialogs and the photo viewer have in common. An overlay takes the focus, makes the pages inert and
 * answers Escape. It belongs to the current page: the stack closes it, unanswered, before any other page is shown, and
 * so does the end of the session.
 */

export interface Overlay {
  readonly el: HTMLElement;
  /** Dialogs are shown above all layers, whichever opened first. */
  readonly isDialog?: boolean;
  /** It belongs to the app, not to a page: the login, an offer to update, a plain notice. */
  readonly outlivesPage?: boolean;
  close(): void;
  onEscape(): void;
}

/** The topmost last, each with the element that had the focus before it. */
const open = new Map<Overlay, Element | null>();

const watchers = new Set<() => void>();

export const hasOverlay = (): boolean => open.size > 0;

/** For what lies above all overlays and must give way, as the phone's own map. Returns the way to stop. */
export function watchOverlays(onChange: () => void): () => void {
  watchers.add(onChange);
  return () => watchers.delete(onChange);
}

export function addOverlay(overlay: Overlay): void {
  open.set(overlay, document.activeElement);
  document.addEventListener("keydown", onKey);
  updateInert();
}

export function removeOverlay(overlay: Overlay): void {
  const focused = open.get(overlay);
  if (!open.delete(overlay)) return;
  updateInert();
  // Focusing a text field would bring up the phone's keyboard.
  if (focused instanceof HTMLElement && !focused.matches(":read-write"))
    focused.focus({ preventScroll: true });
}

export function takeFocus(el: HTMLElement): void {
  if (el.contains(document.activeElement)) return;
  el.tabIndex = -1;
  el.style.outline = "none";
  el.focus({ preventScroll: true });
}

export function closePageOverlays(): void {
  for (const overlay of [...open.keys()].reverse()) if (!overlay.outlivesPage) overlay.close();
}

function updateInert(): void {
  const pages = document.getElementById("zkContentViews");
  if (pages) pages.inert = open.size > 0;
  // The app's own layers are ordered by their styles, so a later one may lie below them.
  const top = topmost();
  for (const overlay of open.keys())
    overlay.el.inert = overlay !== top && !overlay.isDialog && !overlay.outlivesPage;
  for (const onChange of watchers) onChange();
}

function topmost(): Overlay | undefined {
  const all = [...open.keys()];
  return all.findLast((overlay) => overlay.isDialog) ?? all.at(-1);
}

function onKey(event: KeyboardEvent): void {
  if (event.key === "Escape" && !event.isComposing) topmost()?.onEscape();
}
