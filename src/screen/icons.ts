/** The app's icons and pictures by name: one icon for one meaning, on every screen. */
import { html, type TemplateResult } from "lit-html";

/** Our names and the icon font's. Names with "icon-" are also set as a class on the element. */
const GLYPHS = {
  back: "chevron_left",
  forward: "chevron_right",
  close: "xmark",
  done: "checkmark_alt",
  more: "ellipsis",
  edit: "square_pencil",
  delete: "trash",
  filter: "line_horizontal_3_decrease",
  scan: "qrcode_viewfinder",
  voice: "mic",
  call: "phone",
  place: "placemark",
  locate: "scope",
  navigate: "location_north",
  date: "calendar",
  upload: "camera",
  download: "square_arrow_down",
  share: "square_arrow_up",
  like: "hand_thumbsup",
  collect: "star",
  collected: "star_fill",
  comment: "bubble_left",
  refresh: "arrow_clockwise",
  warning: "exclamationmark_triangle_fill",

  // Fields and rows
  "icon-dropdown": "chevron_down",
  "icon-dropup": "chevron_up",
  "icon-loginclear": "xmark_circle_fill",
  "icon-clean_upx": "xmark_circle_fill",
  "icon-customer_deletex1": "minus_circle_fill",
  "icon-customer_clean_upx": "exclamationmark_circle_fill",
  "icon-show-password": "eye",
  "icon-speechx": "mic",
  "icon-speechx-resourcesupport": "mic",
  "icon-customer_detailed_ad": "placemark",
  "icon-customer_locationx": "placemark",
  "icon-newly": "plus",
  "icon-add": "plus_circle",
  "icon-cart-add": "plus_circle",
  "icon-cart-less": "minus_circle",
  "icon-cart-ok": "checkmark_circle_fill",

  // Figures and states
  "icon-xing1": "star_fill",
  "icon-add_greenx": "arrowtriangle_up_fill",
  "icon-reduce_redx": "arrowtriangle_down_fill",
  "icon-free_state1": "pencil_circle",
  "icon-ziyoutai": "pencil_circle",
  "icon-yitijiao": "paperplane",
  "icon-yifabu": "checkmark_circle",
  "icon-shenheshibai": "xmark_circle",
  "icon-yixiajia": "minus_circle",
  "icon-customer_requisition1": "checkmark_seal",
  "icon-customer_completed1": "checkmark_circle",

  // Work modules as inline icons; `tile` renders their tiles
  "icon-customer": "person",
  "icon-lijiqiandao": "placemark",
  "icon-workbench_customer1": "house_alt",
  "icon-customer_requisition3": "doc_text",
  "icon-peripheral_customers": "map_pin_ellipse",
  "icon-delivery_plan_tracki": "arrow_branch",
  "icon-delivery_plan_report": "calendar",
  "icon-nanny_promotion": "ticket",
  "icon-workbench_zhongduan": "gift",
  "icon-workbench_zhuanxiang": "speaker_2",
  "icon-workbench_e_ax": "checkmark_seal",
  "icon-workbench_w_report": "square_list",
  "icon-workbench_r_listx": "rosette",
  "icon-workbench_morex": "square_grid_2x2",
} as const;

export type Glyph = keyof typeof GLYPHS;
type Other = string & Record<never, never>;

const signs = new Map<string, string>(Object.entries(GLYPHS));

/** An icon by our name, or by the icon font's own name. It is hidden from screen readers. */
export function icon(name: Glyph | Other, className = ""): TemplateResult {
  const classes = ["f7-icons uifont", name.startsWith("icon-") ? name : "", className].filter(Boolean);
  return html`<i class=${classes.join(" ")} aria-hidden="true">${signs.get(name) ?? name}</i>`;
}

/** These stay bitmaps: the native map and the apps that show a shared link can't display SVG. */
const BITMAP = /(^|\/)img\/(logo\/logo_144|(jingxiao|lingshou|zhixiao|zhongtian|peifei|qian)[a-z-]*)\.png$/;

/**
 * The URL of an app picture, from a bare name such as "no-network" or a stored address such as "img/error-img.png". The
 * pictures are SVG, whatever extension the address has.
 */
export function picture(name: string): string {
  if (name === "empty") return "img/knowledge/customer_no_data@3x.svg";
  if (!name.includes("/")) return `img/${name}.svg`;
  return BITMAP.test(name) ? name : name.replace(/\.(png|jpe?g)$/, ".svg");
}
