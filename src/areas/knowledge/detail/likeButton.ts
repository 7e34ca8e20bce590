import { html, type TemplateResult } from "lit-html";
import type { Likeable } from "#areas/knowledge/reactions";
import { isOn } from "#core/nullable";
import { icon } from "#screen/icons";

export const likeButton = ({ isLiked, likeCount }: Likeable, toggle: () => void): TemplateResult => html`
  <button type="button" class="know-tool" aria-label="点赞 ${likeCount ?? 0}" aria-pressed=${isOn(isLiked)} @click=${toggle}>
    ${icon(isOn(isLiked) ? "hand_thumbsup_fill" : "like")}<span class="num">${likeCount ?? 0}</span>
  </button>`;
