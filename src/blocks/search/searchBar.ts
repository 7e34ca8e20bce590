/** A search field, with its button unless it searches while one types, in a strip below the top bar. */
import { html, nothing, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { icon } from "#screen/icons";

export interface SearchBarOptions {
  text: string;
  placeholder?: string;
  onInput: (text: string) => void;
  /** The button, or the search key of the keyboard. Without it there is no button. */
  onSearch?: () => void;
  /** Besides emptying the field. */
  onClear?: () => void;
  inputId?: string;
  buttonId?: string;
}

export function searchBar(options: SearchBarOptions): TemplateResult {
  const { text, placeholder = "请输入关键字", onInput, onSearch, onClear, inputId, buttonId } = options;
  const submit = (event: Event) => {
    event.preventDefault();
    // Takes the keyboard off the results.
    (document.activeElement as HTMLElement | null)?.blur();
    onSearch?.();
  };
  const clear = () => {
    onInput("");
    onClear?.();
  };
  return html`
    <form class="search-bar ui-search" role="search" @submit=${submit}>
      <label class="search-field">
        ${icon("search")}
        <input type="search" class="ui-search-input" id=${inputId ?? nothing} enterkeyhint="search" autocomplete="off"
          placeholder=${placeholder} aria-label=${placeholder} .value=${live(text)}
          @input=${(event: Event) => onInput((event.target as HTMLInputElement).value)} />
        ${text ? html`<button type="button" class="ui-search-clearbtn" aria-label="清空" @click=${clear}>${icon("icon-loginclear")}</button>` : nothing}
      </label>
      ${onSearch ? html`<button type="submit" class="search-button" id=${buttonId ?? nothing}>搜索</button>` : nothing}
    </form>`;
}
