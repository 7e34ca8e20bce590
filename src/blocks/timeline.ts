/** A timeline: numbered cards along a line, each with up to two photos. */
import { html, nothing, type TemplateResult } from "lit-html";
import { appContext } from "#core/config";
import { commaList } from "#core/texts";
import type { Host } from "#screen/page";
import type { Part } from "#screen/views";

export interface TimelineEntry {
  /** In the marker on the line, such as a number. */
  iconText: string | number;
  title: string;
  signTypeName?: string;
  content: Part;
  /** Stored references joined by ",". */
  signPhoto?: string | null;
}

export interface TimelineOptions {
  /** A tapped entry is highlighted. */
  clickable?: boolean;
  /** Gets the address of a tapped photo. */
  onPhoto?: (address: string, photo: HTMLElement) => void;
}

/** More would leave no room for the text. */
const SHOWN_PHOTOS = 2;

export class Timeline {
  private items: readonly TimelineEntry[] = [];
  private chosen?: TimelineEntry;

  constructor(
    private readonly host: Host,
    private readonly options: TimelineOptions = {},
  ) {}

  render(items: readonly TimelineEntry[]): void {
    this.items = items;
    this.chosen = undefined;
    this.host.render();
  }

  view = (): TemplateResult =>
    html`<ul class="cbp_tmtimeline">${this.items.map((entry) => this.entryView(entry))}</ul>`;

  private entryView(entry: TimelineEntry): TemplateResult {
    const isChosen = entry === this.chosen;
    const choose = () => {
      if (!this.options.clickable) return;
      this.chosen = entry;
      this.host.render();
    };
    return html`<li>
      <div class="cbp_tmicon ${isChosen ? "clickicon" : ""}" @click=${choose}>${entry.iconText}</div>
      <div class="cbp_tmlabel ${isChosen ? "clicklabel" : ""}" @click=${choose}>
        <div class="example-2 auto-width">
          <div class="left">
            <h2><span class="num">${entry.title}</span><small>${entry.signTypeName}</small></h2>
            ${entry.content}
          </div>
          ${this.photosView(entry.signPhoto)}
        </div>
      </div>
    </li>`;
  }

  private photosView(references?: string | null): TemplateResult | typeof nothing {
    const photos = commaList(references).slice(0, SHOWN_PHOTOS);
    if (!photos.length) return nothing;
    const isOne = photos.length === 1;
    return html`<div class="right">${photos.map((reference) => {
      const address = appContext.fileServiceUrl + reference;
      return html`<img src=${address} alt="照片" width=${isOne ? nothing : 50} height=${isOne ? nothing : 60}
        @click=${(event: Event) => this.options.onPhoto?.(address, event.currentTarget as HTMLElement)} />`;
    })}</div>`;
  }
}
