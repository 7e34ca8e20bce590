/** A terminal as a row of a list: with its photo, its place and the last visit. */
import { html, type TemplateResult } from "lit-html";
import type { Terminal } from "#areas/terminals/terminal";
import { orNone } from "#core/texts";
import { storedPhotos } from "#phone/photos/stored";
import { minutefmt } from "#screen/helpers";
import { icon } from "#screen/icons";
import { openWerper } from "#screen/viewer";
import { type RowOptions, tag } from "#screen/views";

export const terminalRow = (terminal: Terminal): RowOptions => ({
  title: terminal.name,
  after: terminal.seniorTerminalTypeName && tag(terminal.seniorTerminalTypeName),
  media: photo(terminal),
  lines: [
    orNone(terminal.address || terminal.detailAddr),
    terminal.lastVisitTime && html`<span class="num">上次拜访 ${minutefmt(terminal.lastVisitTime)}</span>`,
  ],
  className: "terminal-row",
});

function photo({ headPhoto, name }: Terminal): TemplateResult {
  const [front] = storedPhotos(headPhoto);
  if (!front) return html`<span class="terminal-photo">${icon("icon-workbench_customer1")}</span>`;
  return html`<img class="terminal-photo" src=${front.src} alt="${name}的照片" loading="lazy" @click=${show} />`;
}

/** Opens the photo without triggering the row's own tap. */
function show(event: Event): void {
  event.stopPropagation();
  const el = event.currentTarget as HTMLImageElement;
  void openWerper([{ el, src: el.src, w: el.naturalWidth, h: el.naturalHeight }]);
}
