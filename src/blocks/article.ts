/** Sanitized rich text: its links open in the phone's browser, its pictures in the viewer. */
import { html, type TemplateResult } from "lit-html";
import { shell } from "#phone/shell";
import { safeMarkup } from "#screen/sanitize";
import { openWerper } from "#screen/viewer";

export const article = (markup: string | null | undefined): TemplateResult =>
  html`<article class="article" @click=${tapped}>${safeMarkup(markup)}</article>`;

function tapped(event: Event): void {
  const target = event.target as Element;
  const link = target.closest("a");
  if (link) {
    const phone = shell();
    if (!phone || !link.href) return;
    event.preventDefault();
    phone.runtime.openURL(link.href);
  } else if (target.matches("img[src]")) {
    const pictures = [...(event.currentTarget as Element).querySelectorAll<HTMLImageElement>("img[src]")];
    const items = pictures.map((el) => ({ el, src: el.src }));
    void openWerper(items, pictures.indexOf(target as HTMLImageElement));
  }
}
