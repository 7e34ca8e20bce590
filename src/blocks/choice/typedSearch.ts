/** A search field that asks by itself: once the typing has paused, or at once by the keyboard's search key. */
import type { TemplateResult } from "lit-html";
import { searchBar } from "#blocks/search/searchBar";
import { debounce } from "#core/utils";
import type { Host } from "#screen/page";

export const PAUSE = 500;

export interface TypedSearchSettings {
  placeholder: string;
  search: () => void;
  inputId?: string;
}

export class TypedSearch {
  text = "";
  /** What was last asked for. */
  private asked = "";

  constructor(
    private readonly host: Pick<Host, "render">,
    private readonly settings: TypedSearchSettings,
  ) {}

  view(): TemplateResult {
    const { placeholder, inputId } = this.settings;
    return searchBar({
      text: this.text,
      placeholder,
      inputId,
      onInput: (text) => this.type(text),
      onSearch: () => this.ask(),
      onClear: () => this.ask(),
    });
  }

  private type(text: string): void {
    this.text = text;
    this.host.render();
    this.askAfterPause();
  }

  /** Nothing new is asked when the search key has come before the end of the pause. */
  private readonly askAfterPause = debounce(() => {
    if (this.text !== this.asked) this.ask();
  }, PAUSE);

  private ask(): void {
    this.asked = this.text;
    this.settings.search();
  }
}
