/**
 * Sanitizes rich text from outside the app: notices, messages, knowledge articles. Only layout markup is kept. Links
 * must lead to web pages, and pictures must come from the file service.
 *
 *     html`<div>${safeMarkup(notice.content)}</div>`
 *
 * Pages usually want `article` of `#blocks/article`, which also opens the links and pictures.
 */
import createPurifier from "dompurify";
import { guard } from "lit-html/directives/guard.js";
import { appContext } from "#core/config";
import { imgFullUri } from "#screen/helpers";

const TAGS = [
  ...[
    "p",
    "div",
    "br",
    "hr",
    "h1",
    "h2",
    "h3",
    "h4",
    "h5",
    "h6",
    "blockquote",
    "pre",
    "figure",
    "figcaption",
  ],
  ...["ul", "ol", "li", "dl", "dt", "dd"],
  ...["table", "caption", "colgroup", "col", "thead", "tbody", "tfoot", "tr", "th", "td"],
  ...["a", "img", "span", "font", "b", "strong", "i", "em", "u", "s", "strike", "del", "ins"],
  ...["small", "sub", "sup", "code"],
];
const ATTRIBUTES = ["href", "src", "alt", "title", "width", "height", "colspan", "rowspan", "align", "color"];
/** The allowed inline styles; positioning could cover the app. */
const STYLES = ["color", "background-color", "font-weight", "font-style", "text-align", "text-decoration"];

// A private instance, so that its hooks affect no other user of the library.
const purifier = createPurifier(window);

purifier.addHook("uponSanitizeAttribute", (element, attribute) => {
  if (attribute.attrName !== "style") return;
  const { style } = element as HTMLElement;
  const kept = STYLES.map((name) => [name, style.getPropertyValue(name)]).filter(([, value]) => value);
  attribute.attrValue = kept.map((pair) => pair.join(":")).join(";");
});

purifier.addHook("afterSanitizeAttributes", (element) => {
  if (element.nodeName === "A") keepWebLink(element);
  if (element.nodeName === "IMG") keepStoredPicture(element);
});

function keepWebLink(link: Element): void {
  if (!/^\s*https?:\/\//i.test(link.getAttribute("href") ?? "")) return void link.removeAttribute("href");
  // The widget kit leaves links of this class to the browser.
  link.className = "external";
  link.setAttribute("target", "_blank");
  link.setAttribute("rel", "noopener noreferrer");
}

/** An external picture would tell third parties who reads the text, and when. Its alt text is kept. */
function keepStoredPicture(image: Element): void {
  const address = storedAddress(image.getAttribute("src") ?? "");
  if (address) image.setAttribute("src", address);
  else image.removeAttribute("src");
  // Without any alt text, a screen reader spells out the address.
  if (!image.hasAttribute("alt")) image.setAttribute("alt", "");
}

function storedAddress(source: string): string {
  if (/^data:image\/(png|jpe?g|gif|webp);/i.test(source)) return source;
  if (!/^(https?:)?\//i.test(source)) return "";
  const service = new URL(appContext.fileServiceUrl, location.href);
  // Parse it as the browser does, which is more lenient than other parsers.
  const picture = Object.assign(document.createElement("a"), { href: imgFullUri(source) });
  if (picture.host !== service.host) return "";
  // Older texts may still use the service's http address.
  picture.protocol = service.protocol;
  return picture.href;
}

const clean = (markup: string): DocumentFragment | null =>
  purifier.sanitize(markup, {
    ALLOWED_TAGS: TAGS,
    ALLOWED_ATTR: [...ATTRIBUTES, "style"],
    ALLOW_DATA_ATTR: false,
    ALLOW_ARIA_ATTR: false,
    RETURN_DOM_FRAGMENT: true,
  });

/** The sanitized elements, cached until the text changes. */
export const safeMarkup = (markup: string | null | undefined) => guard([markup], () => clean(markup ?? ""));
