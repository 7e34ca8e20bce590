/** The tile of a work module, on the home page and on the page of all modules. */
import { html, nothing } from "lit-html";
import { tile } from "#screen/tiles";

export interface ModuleTile {
  id: string;
  caption: string;
  /** Classes of the icon font, as menus name them. */
  icon: string;
  /** A red dot: something is pending. */
  isMarked?: boolean;
  /** Looks disabled. */
  isFaint?: boolean;
  open(): void;
}

export const moduleTile = ({ id, caption, icon, isMarked, isFaint, open }: ModuleTile) => html`
  <button type="button" class="home-modules ${isFaint ? "faint" : ""}" data-pageid=${id} @click=${open}>
    ${tile(icon)}<span>${caption}</span>
    ${isMarked ? html`<i class="tipSubmit-red-circle" role="img" aria-label="有待审批"></i>` : nothing}
  </button>`;
