/**
 * The work tiles' drawings: a rounded square in the tile's colour, a shaded shape and its lines. They are inline SVG,
 * so that the home page needs no requests for them and the menu's colour class can tint them.
 */
import { html, type TemplateResult } from "lit-html";

const HUES = {
  blue: "#1e6fe0",
  cyan: "#0b8ba0",
  green: "#178a55",
  orange: "#d96c12",
  red: "#dc4438",
  purple: "#7455d3",
  grey: "#5b6575",
};
type Hue = keyof typeof HUES;

/** Colour without a colour class, shaded shape, lines; paths on a 24 × 24 grid. */
type Drawing = readonly [Hue, string, string];

const DRAWINGS = {
  // Customers
  "icon-customer": [
    "blue",
    "M4 21a8 8 0 0 1 16 0z",
    "M16 8a4 4 0 1 1-8 0 4 4 0 0 1 8 0zM4 21a8 8 0 0 1 16 0",
  ],
  "icon-workbench_retailer": ["cyan", "M5 8h14l1 13H4z", "M5 8h14l1 13H4zM8.5 11V7a3.5 3.5 0 0 1 7 0v4"],
  "icon-workbench_apply": [
    "blue",
    "M7 3h7l5 5v11a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z",
    "M14 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8zM14 3v5h5M12 11.5v6M9 14.5h6",
  ],
  "icon-workbench_prospect": [
    "orange",
    "M3 21a7 7 0 0 1 14 0z",
    "M13.5 8a3.5 3.5 0 1 1-7 0 3.5 3.5 0 0 1 7 0zM3 21a7 7 0 0 1 14 0M19 8v6M16 11h6",
  ],
  "icon-workbench_transfer": [
    "purple",
    "M16 4l4 4-4 4zM8 12l-4 4 4 4z",
    "M4 8h16M16 4l4 4-4 4M20 16H4M8 12l-4 4 4 4",
  ],
  // Terminals
  "icon-workbench_customer1": [
    "purple",
    "M5.5 11h13v10h-13z",
    "M5 3.5h14l2 5.5a3 3 0 0 1-6 0 3 3 0 0 1-6 0 3 3 0 0 1-6 0zM5 12v9h14v-9M10 21v-5h4v5",
  ],
  "icon-workbench_groupstore": [
    "blue",
    "M4 4h10v17H4z",
    "M14 21V5a2 2 0 0 0-2-2H6a2 2 0 0 0-2 2v16M14 10h4a2 2 0 0 1 2 2v9M2.5 21h19M8 7.5h2M8 12h2M8 16.5h2",
  ],
  "icon-peripheral_customers": [
    "cyan",
    "M12 15c-2-3-4.5-5-4.5-8a4.5 4.5 0 0 1 9 0c0 3-2.5 5-4.5 8z",
    "M12 15.5c-2-3-4.5-5.5-4.5-8.5a4.5 4.5 0 0 1 9 0c0 3-2.5 5.5-4.5 8.5zM12 7v.01M7 13.5c-2.5.7-4 1.7-4 3C3 19 7 21 12 21s9-2 9-4.5c0-1.3-1.5-2.3-4-3",
  ],
  "icon-workbench_map": [
    "green",
    "M3 6l6-2.5v15L3 21z",
    "M3 6l6-2.5 6 2.5 6-2.5v15L15 21l-6-2.5L3 21zM9 3.5v15M15 6v15",
  ],
  "icon-customer_requisition3": [
    "red",
    "M7 3h7l5 5v11a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z",
    "M14 3H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V8zM14 3v5h5M8.5 9h2M8 16.5c1.5-4 2.5-3 2.5-1.5s1 1.5 2 .5 1.5 0 2.5 0",
  ],
  "icon-workbench_groupagreement": [
    "orange",
    "M7 3h10a2 2 0 0 1 2 2v6a5 5 0 0 0-7 7v3H7a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z",
    "M19 10V5a2 2 0 0 0-2-2H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h4M9 8h6M9 12h3M19.5 15.5a3 3 0 1 1-6 0 3 3 0 0 1 6 0zM14.5 18.5V22l2-1 2 1v-3.5",
  ],
  // Visits and routes
  "icon-lijiqiandao": [
    "cyan",
    "M12 21.5C9 17 5 14 5 9.5a7 7 0 0 1 14 0c0 4.5-4 7.5-7 12z",
    "M12 21.5C9 17 5 14 5 9.5a7 7 0 0 1 14 0c0 4.5-4 7.5-7 12zM9 9.5l2.2 2.2L15 8",
  ],
  "icon-workbench_visit": [
    "blue",
    "M5 8h14a2 2 0 0 1 2 2v3H3v-3a2 2 0 0 1 2-2z",
    "M5 8h14a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2v-8a2 2 0 0 1 2-2zM9 8V6a2 2 0 0 1 2-2h2a2 2 0 0 1 2 2v2M3 13h7M14 13h7M12 12v2",
  ],
  "icon-workbench_schedule": [
    "blue",
    "M6 5h12a2 2 0 0 1 2 2v3H4V7a2 2 0 0 1 2-2z",
    "M6 5h12a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2H6a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2zM4 10h16M8.5 3v4M15.5 3v4M9 15.5l2 2 4-4",
  ],
  "icon-delivery_plan_tracki": [
    "purple",
    "M3.5 18.5a2.5 2.5 0 1 0 5 0 2.5 2.5 0 0 0-5 0zM15.5 5.5a2.5 2.5 0 1 0 5 0 2.5 2.5 0 0 0-5 0z",
    "M8.5 18.5a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0zM20.5 5.5a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0zM8.5 18.5h8a3.25 3.25 0 0 0 0-6.5h-9a3.25 3.25 0 0 1 0-6.5h8",
  ],
  "icon-delivery_plan_report": [
    "red",
    "M6 5h12a2 2 0 0 1 2 2v3H4V7a2 2 0 0 1 2-2z",
    "M20 11V7a2 2 0 0 0-2-2H6a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2h4M4 10h16M8.5 3v4M15.5 3v4M21 16.5a4 4 0 0 0-7.5-1M13 18a4 4 0 0 0 7.5 1M13.2 13v2.7h2.7M20.8 21.5v-2.7h-2.7",
  ],
  "icon-workbench_patrol": [
    "green",
    "M17 10.5a6.5 6.5 0 1 1-13 0 6.5 6.5 0 0 1 13 0z",
    "M17.5 10.5a7 7 0 1 1-14 0 7 7 0 0 1 14 0zM15.5 15.5L21 21M7.5 10.5l2.2 2.2 3.8-4",
  ],
  "icon-workbench_photo": [
    "cyan",
    "M5 7h14a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2z",
    "M5 7h2.5l2-3h5l2 3H19a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2zM15.5 13a3.5 3.5 0 1 1-7 0 3.5 3.5 0 0 1 7 0z",
  ],
  // Activities
  "icon-nanny_promotion": [
    "green",
    "M3 6h18v4a2 2 0 0 0 0 4v4H3v-4a2 2 0 0 0 0-4z",
    "M3 6h18v4a2 2 0 0 0 0 4v4H3v-4a2 2 0 0 0 0-4zM15 6v1.5M15 11v2M15 16.5V18M7 10h4M7 14h4",
  ],
  "icon-workbench_zhongduan": [
    "orange",
    "M4 12h16v9H4z",
    "M3 8h18v4H3zM4.5 12v9h15v-9M12 8v13M12 8C10.5 3.5 6 2.5 6 5.5 6 7.5 9 8 12 8zM12 8c1.5-4.5 6-5.5 6-2.5C18 7.5 15 8 12 8z",
  ],
  "icon-workbench_zhuanxiang": [
    "red",
    "M14 8l6-4v15l-6-4z",
    "M4 8.5h9l7-4.5v15l-7-4.5H4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1zM6 14.5l1.5 6h3l-1-6M13 8.5v6",
  ],
  "icon-workbench_groupactivity": [
    "purple",
    "M6 9h12l-1 4.5a5 5 0 0 1-10 0z",
    "M6 3h12l-1 10a5 5 0 0 1-10 0zM12 18v3M8 21h8M6.5 9h11",
  ],
  // Office work
  "icon-workbench_e_ax": [
    "orange",
    "M4 14h16v4H4z",
    "M9.5 14c1-3-1.5-4.5-1.5-7a4 4 0 0 1 8 0c0 2.5-2.5 4-1.5 7M6 14h12a2 2 0 0 1 2 2v2H4v-2a2 2 0 0 1 2-2zM5 21.5h14",
  ],
  "icon-workbench_w_report": [
    "green",
    "M7 3h9a2 2 0 0 1 2 2v6l-5 5v5H7a2 2 0 0 1-2-2V5a2 2 0 0 1 2-2z",
    "M18 9V5a2 2 0 0 0-2-2H7a2 2 0 0 0-2 2v14a2 2 0 0 0 2 2h3M9 8h5M9 12h2.5M13 20.5l.7-3 5.3-5.3 2.3 2.3-5.3 5.3z",
  ],
  "icon-workbench_r_listx": [
    "blue",
    "M7 3h10v7a5 5 0 0 1-10 0z",
    "M7 3h10v7a5 5 0 0 1-10 0zM7 5.5H3.5C3.5 9 5 11 7.5 11M17 5.5h3.5c0 3.5-1.5 5.5-4 5.5M12 15v3M8 21a3 3 0 0 1 3-3h2a3 3 0 0 1 3 3z",
  ],
  "icon-workbench_notice": [
    "red",
    "M6 17v-6a6 6 0 0 1 12 0v6l2 1H4z",
    "M6 17v-6a6 6 0 0 1 12 0v6l2 1H4zM12 3v2M10 21h4",
  ],
  "icon-workbench_knowledge": [
    "cyan",
    "M3 5c3.5 0 6.5.5 9 2.5V21c-2.5-2-5.5-2.5-9-2.5z",
    "M12 7.5C9.5 5.5 6.5 5 3 5v13.5c3.5 0 6.5.5 9 2.5 2.5-2 5.5-2.5 9-2.5V5c-3.5 0-6.5.5-9 2.5zM12 7.5V21",
  ],
  // Targets and figures
  "icon-workbench_target": [
    "red",
    "M17 12a5 5 0 1 1-10 0 5 5 0 0 1 10 0z",
    "M20.5 10a9 9 0 1 1-6.5-6.5M16.5 11a4.7 4.7 0 1 1-3.5-3.5M12 12l5-5M17 7V3.5L20.5 7z",
  ],
  "icon-workbench_adjust": [
    "blue",
    "M17 7a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0zM12 17a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0z",
    "M4 7h8M17 7h3M4 17h3M12 17h8M17 7a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0zM12 17a2.5 2.5 0 1 1-5 0 2.5 2.5 0 0 1 5 0z",
  ],
  "icon-workbench_payback": [
    "green",
    "M3 9h16a2 2 0 0 1 2 2v7a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z",
    "M19 9V7a2 2 0 0 0-2-2H5a2 2 0 0 0 0 4h14a2 2 0 0 1 2 2v7a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V7M21 12.5h-4a2 2 0 0 0 0 4h4",
  ],
  "icon-workbench_sales": [
    "blue",
    "M4 13h4v8H4zM10 8h4v13h-4zM16 3h4v18h-4z",
    "M4 13h4v8H4zM10 8h4v13h-4zM16 3h4v18h-4z",
  ],
  "icon-workbench_analysis": [
    "purple",
    "M12 12V3a9 9 0 1 0 9 9z",
    "M10.5 4.5a8.5 8.5 0 1 0 9 9h-9zM14.5 2.5a8 8 0 0 1 7 7h-7z",
  ],
  "icon-workbench_dashboard": [
    "cyan",
    "M3 17a9 9 0 0 1 18 0z",
    "M5 19a9.5 9.5 0 1 1 14 0M12 14l4-5M12 14v.01M6.5 13.5h.5M12 7.5V8",
  ],
  "icon-workbench_arearank": ["orange", "M9 7h6v14H9z", "M9 7h6v14H9zM3 12h6v9H3zM15 14.5h6V21h-6M12 11v4.5"],
  "icon-workbench_bussrank": [
    "orange",
    "M17 9a5 5 0 1 1-10 0 5 5 0 0 1 10 0z",
    "M18 9a6 6 0 1 1-12 0 6 6 0 0 1 12 0zM8.5 14L7 21.5l5-2.5 5 2.5-1.5-7.5M10.5 8l1.5-1v4.5",
  ],
  // Goods, prices and bills
  "icon-workbench_goods": [
    "blue",
    "M8 13h8v8H8z",
    "M10 3h4v4.5c0 1.5 2.5 2.5 2.5 5V19a2 2 0 0 1-2 2h-5a2 2 0 0 1-2-2v-6.5c0-2.5 2.5-3.5 2.5-5zM7.5 13.5h9M7.5 17.5h9",
  ],
  "icon-workbench_stock": [
    "purple",
    "M7.5 3h9v8h-9z",
    "M7.5 3h9v8h-9zM3 11h9v10H3zM12 11h9v10h-9M12 3v2.5M7.5 11v2.5M16.5 11v2.5",
  ],
  "icon-workbench_order": [
    "blue",
    "M7 5h10a2 2 0 0 1 2 2v12a2 2 0 0 1-2 2H7a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2z",
    "M9 5H7a2 2 0 0 0-2 2v12a2 2 0 0 0 2 2h10a2 2 0 0 0 2-2V7a2 2 0 0 0-2-2h-2M9 3h6v4H9zM9 12h6M9 16h4",
  ],
  "icon-workbench_price": [
    "red",
    "M3 3h8.5l9.5 9.5-8.5 8.5L3 11.5z",
    "M4 3h7.5L21 12.5 12.5 21 3 11.5V4a1 1 0 0 1 1-1zM7.5 7.5v.01",
  ],
  "icon-workbench_zoneprice": [
    "green",
    "M12 18c-2.5-3-6.5-5-6.5-9a6.5 6.5 0 0 1 13 0c0 4-4 6-6.5 9z",
    "M12 18c-2.5-3-6.5-5-6.5-9a6.5 6.5 0 0 1 13 0c0 4-4 6-6.5 9zM9.5 6L12 8.7 14.5 6M12 8.7v4M9.8 9.7h4.4M6 21.5h12",
  ],
  "icon-workbench_credit": [
    "blue",
    "M4.5 5h15a2 2 0 0 1 2 2v3h-19V7a2 2 0 0 1 2-2z",
    "M4.5 5h15a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2h-15a2 2 0 0 1-2-2V7a2 2 0 0 1 2-2zM2.5 10h19M6.5 15h3",
  ],
  "icon-workbench_promotion": [
    "orange",
    "M5.5 7h15l-2 8h-11z",
    "M2.5 3.5H5l2.5 12h10.5l2.5-8.5H5.7M9.5 20v.01M16.5 20v.01M13 9v4M11 11h4",
  ],
  "icon-workbench_expense": [
    "green",
    "M5 3h14v18l-2.3-1.5L14.3 21 12 19.5 9.7 21l-2.4-1.5L5 21z",
    "M5 3h14v18l-2.3-1.5L14.3 21 12 19.5 9.7 21l-2.4-1.5L5 21zM9 7.5l3 3.2 3-3.2M12 10.7v5M9.5 12.5h5",
  ],
  "icon-workbench_refund": [
    "red",
    "M9 8h5.5a5.5 5.5 0 0 1 0 11H9z",
    "M8 4L4 8l4 4M4 8h10.5a5.5 5.5 0 0 1 0 11H7",
  ],
  "icon-workbench_plan": [
    "cyan",
    "M4 3h16v18H6a2 2 0 0 1-2-2z",
    "M4 3v16a2 2 0 0 0 2 2h15M8 6.5h6M10 11.5h8M8 16.5h4",
  ],
  "icon-workbench_inspect": [
    "green",
    "M12 3l8 3v6c0 5-3.5 7.5-8 9-4.5-1.5-8-4-8-9V6z",
    "M12 3l8 3v6c0 5-3.5 7.5-8 9-4.5-1.5-8-4-8-9V6zM8.5 12l2.5 2.5 4.5-5",
  ],
  // The rest
  "icon-workbench_morex": [
    "grey",
    "M4 4h6v6H4zM14 14h6v6h-6z",
    "M5 4h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1V5a1 1 0 0 1 1-1zM15 14h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1h-4a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1zM5 14h4a1 1 0 0 1 1 1v4a1 1 0 0 1-1 1H5a1 1 0 0 1-1-1v-4a1 1 0 0 1 1-1zM17 4v6M14 7h6",
  ],
  "icon-workbench_module": [
    "blue",
    "M12 3l8 4.5v9L12 21l-8-4.5v-9z",
    "M12 3l8 4.5v9L12 21l-8-4.5v-9zM4 7.5l8 4.5 8-4.5M12 12v9",
  ],
} satisfies Record<string, Drawing>;

export type TileGlyph = keyof typeof DRAWINGS;

const drawings = new Map<string, Drawing>(Object.entries(DRAWINGS));
const hues = Object.keys(HUES) as Hue[];

/**
 * A work tile's picture from the icon classes that the menu carries, such as "uifont icon-lijiqiandao
 * i-color-cyan-gradient". `glyph` draws another picture than the classes name, where a menu gives two tiles
 * the same one. A glyph without a drawing shows the common module picture.
 */
export function tile(classes: string, glyph?: TileGlyph): TemplateResult {
  const names = classes.split(/\s+/);
  const named = glyph ?? names.find((name) => name.startsWith("icon-")) ?? "";
  const [usual, shade, lines] = drawings.get(named) ?? DRAWINGS["icon-workbench_module"];
  const hue = hues.find((one) => names.includes(`i-color-${one}-gradient`)) ?? usual;
  return html`<svg class=${classes} width="48" height="48" viewBox="0 0 48 48" color=${HUES[hue]} fill="none" aria-hidden="true">
    <rect width="48" height="48" rx="14" fill="currentColor" fill-opacity=".11"/>
    <g transform="translate(11 11) scale(1.0833)">
      <path d=${shade} fill="currentColor" fill-opacity=".24"/>
      <path d=${lines} stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>
    </g></svg>`;
}
