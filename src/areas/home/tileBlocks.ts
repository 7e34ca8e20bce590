/** The home page's tiles, and their placeholders while there is no menu. */
import { html } from "lit-html";
import { DEFAULT_TILES, type HomeMenu, type HomeTile } from "#areas/home/menu";
import { moduleTile } from "#areas/home/moduleTile";
import { icon } from "#screen/icons";
import { button, emptytip, type Part, section } from "#screen/views";

const block = (title: Part, tiles: Part, className = "") =>
  section(title, html`<div class="module-grid">${tiles}</div>`, "", `more-modules ${className}`);

/** `marked` shows the pending-approvals dot. */
export function tileBlocks(menu: HomeMenu, open: (tile: HomeTile) => void, marked?: HomeTile) {
  const blocks = Object.values(menu).filter(({ tiles }) => tiles.length > 0);
  if (blocks.length === 0) return emptytip();
  return blocks.map(({ title, tiles }) =>
    block(
      title,
      tiles.map((tile) =>
        moduleTile({
          id: tile.moduleId,
          caption: tile.titleTap,
          icon: tile.className,
          isMarked: tile === marked,
          open: () => open(tile),
        }),
      ),
    ),
  );
}

export const waitingTiles = () => html`
  <div role="status" aria-label="加载中">
    ${block(
      html`<i></i>`,
      DEFAULT_TILES.map(() => html`<span class="home-modules"><i></i><i></i></span>`),
      "skeleton",
    )}
  </div>`;

/** The usual tiles, disabled: their addresses come from the menu. */
export const withoutMenu = (retry: () => void) => html`
  <div class="menu-missing" role="status">
    ${icon("wifi_slash")}<span>菜单没有取到，请检查网络</span>
    ${button({ text: "重试", kind: "plain", onClick: retry })}
  </div>
  ${block(
    "",
    DEFAULT_TILES.map(({ moduleId, titleTap, className }) =>
      moduleTile({ id: moduleId, caption: titleTap, icon: className, isFaint: true, open: retry }),
    ),
  )}`;
