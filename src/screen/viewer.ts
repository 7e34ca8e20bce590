/** Shows photos full screen: swipe from one to the next, spread to zoom, drag away to close. */
import type PhotoSwipe from "photoswipe";
import type { SlideData } from "photoswipe";
import { rest } from "#core/config";
import { notices } from "#core/notices";
import { calm } from "#screen/app";
import { addOverlay, type Overlay, removeOverlay } from "#screen/overlays";
import { currentPage } from "#screen/stack";

export interface ViewerItem {
  src: string;
  /** The photo's own size, where the caller knows it. */
  w?: number;
  h?: number;
  /** The small picture on the page that the photo grows out of. */
  el?: HTMLElement | null;
  caption?: string;
}

/** Holds the photos on show, so that the back key can close them. */
class Showing {
  photos?: PhotoSwipe;
  /** False when there is nothing to close. */
  close(): boolean {
    this.photos?.close();
    return this.photos !== undefined;
  }
}

export const viewer = new Showing();
/** A page's own album, which closes before a home page leaves the app. */
export const photoBrowser = new Showing();

/** The bars above and below a photo. */
const BAR = 100;
let opening = false;

/** Opens the photos at the given one, the first unless told otherwise. */
export async function openWerper(items: ViewerItem[], index = 0, place = viewer): Promise<void> {
  if (opening || place.photos || !items.length) return;
  opening = true;
  try {
    const page = currentPage();
    const { default: Gallery } = await import("photoswipe");
    if (page !== currentPage()) return;
    place.photos = show(new Gallery(options(items, index)), () => {
      place.photos = undefined;
    });
  } catch (failure) {
    console.error("photos not shown", failure);
    notices.toast(rest.runtime.netError, "error");
  } finally {
    opening = false;
  }
}

const options = (items: ViewerItem[], index: number) => ({
  dataSource: items.map(slide),
  index,
  loop: false,
  // In a wide window the app is only a column.
  getViewportSizeFn: () => ({ x: document.body.clientWidth, y: innerHeight }),
  padding: { top: BAR, bottom: BAR, left: 0, right: 0 },
  maxZoomLevel: 5,
  bgOpacity: 1,
  showHideAnimationType: calm() ? ("none" as const) : ("zoom" as const),
  closeTitle: "关闭",
  zoomTitle: "放大",
  arrowPrevTitle: "上一张",
  arrowNextTitle: "下一张",
  errorMsg: "图片加载失败",
});

function slide({ src, w, h, el, caption }: ViewerItem): SlideData {
  const small = el instanceof HTMLImageElement ? el : undefined;
  const [width, height] = [w || small?.naturalWidth, h || small?.naturalHeight];
  return {
    src,
    alt: caption ?? "",
    // Until the photo has told its size it takes the screen's.
    ...(width && height ? { width, height } : { width: innerWidth, height: innerHeight, unmeasured: true }),
    ...(small ? { msrc: small.currentSrc, thumbCropped: getComputedStyle(small).objectFit === "cover" } : {}),
    element: el ?? undefined,
  };
}

function show(photos: PhotoSwipe, closed: () => void): PhotoSwipe {
  photos.addFilter("thumbEl", (_, { element }) => element as HTMLElement);
  photos.on("loadComplete", ({ content }) => {
    const { data, element, index } = content;
    if (!data["unmeasured"] || !(element instanceof HTMLImageElement) || !element.naturalWidth) return;
    Object.assign(data, { w: element.naturalWidth, h: element.naturalHeight, unmeasured: false });
    Object.assign(data, { width: element.naturalWidth, height: element.naturalHeight });
    photos.refreshSlideContent(index);
  });
  photos.on("uiRegister", () =>
    photos.ui?.registerElement({ name: "caption", appendTo: "root", onInit: (line) => write(line) }),
  );
  function write(line: HTMLElement) {
    photos.on("change", () => {
      line.textContent = photos.currSlide?.data.alt ?? "";
    });
  }
  photos.on("destroy", closed);
  photos.init();
  photos.element?.setAttribute("aria-hidden", "false");
  photos.element?.setAttribute("aria-label", "查看图片");
  addOverlay(overlayOf(photos));
  return photos;
}

function overlayOf(photos: PhotoSwipe): Overlay {
  const overlay: Overlay = {
    el: photos.element!,
    // The gallery handles Escape and the focus itself.
    onEscape: () => {},
    close: () => {
      // It ignores `close` until its opening animation has ended.
      photos.on("openingAnimationEnd", () => photos.close());
      photos.close();
    },
  };
  photos.on("close", () => removeOverlay(overlay));
  return overlay;
}
