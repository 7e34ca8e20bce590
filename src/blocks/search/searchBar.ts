/** The markup of a search box. Pages use it through `listSearch` or `keywordSearch`; only pickers with their own rules don't. */
import { html, nothing, type TemplateResult } from "lit-html";
import { live } from "lit-html/directives/live.js";
import { ref } from "lit-html/directives/ref.js";
import { icon } from "#screen/icons";

export interface SearchBarOptions {
  text: string;
  placeholder?: string;
  onInput: (text: string) => void;
  /** Enter or the button. */
  onSearch?: () => void;
  /** By default there is a button when there is an `onSearch`. */
  hasButton?: boolean;
  /** Replaces what the clear button does, `onInput("")`. */
  onClear?: () => void;
  /** Adds a cancel button. */
  onCancel?: () => void;
  /** Takes the focus when it appears. */
  focus?: boolean;
  inputId?: string;
  buttonId?: string;
}

export function searchBar(options: SearchBarOptions): TemplateResult {
  const { text, placeholder = "请输入关键字", onInput, onSearch, onCancel, inputId, buttonId } = options;
  const { hasButton = onSearch !== undefined, onClear = () => onInput(""), focus } = options;
  const submit = (event: Event) => {
    event.preventDefault();
    // Hide the keyboard so that the results are visible.
    (document.activeElement as HTMLElement | null)?.blur();
    onSearch?.();
  };
  return html`
    <form class="search-bar ui-search" role="search" @submit=${submit}>
      <label class="search-field">
        ${icon("search")}
        <input type="search" class="ui-search-input" id=${inputId ?? nothing} enterkeyhint="search" autocomplete="off"
          placeholder=${placeholder} aria-label=${placeholder} .value=${live(text)} ${ref(focus ? focusOnce : undefined)}
          @input=${(event: Event) => onInput((event.target as HTMLInputElement).value)} />
        ${text ? html`<button type="button" class="ui-search-clearbtn" aria-label="清空" @click=${onClear}>${icon("icon-loginclear")}</button>` : nothing}
      </label>
      ${hasButton ? html`<button type="submit" class="search-button" id=${buttonId ?? nothing}>搜索</button>` : nothing}
      ${onCancel ? html`<button type="button" class="search-button search-cancel" @click=${onCancel}>取消</button>` : nothing}
    </form>`;
}

const focused = new WeakSet<Element>();

function focusOnce(input?: Element): void {
  if (!input || focused.has(input)) return;
  focused.add(input);
  // A view is rendered before it is in the document, and scrolling would disturb the page transition.
  requestAnimationFrame(() => (input as HTMLElement).focus({ preventScroll: true }));
}
