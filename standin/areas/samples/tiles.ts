/** The modules with sample content that only a menu leads to, in a section of their own. */
import { provide } from "#standin/provide";

const TILES = [
  ["77", "促销品调整", "promotion", "promotionadjustment"],
  ["88", "产品调整", "goods", "addprodjustment"],
  ["418", "分销订单", "order", "indentHalbrookList"],
] as const;

provide({
  tiles: TILES.map(([id, name, icon, page]) => ({
    ...{ id, name, icon: `icon-workbench_${icon}`, url: `pages/${page}` },
    sections: { patrol: "示例" },
  })),
});
