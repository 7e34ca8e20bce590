/** The full-screen photo gallery itself. It knows nothing of the page stack, so pages outside the app can use it too. */
import type PhotoSwipe from "photoswipe";
import type { SlideData } from "photoswipe";

export interface ViewerItem {
  src: string;
  /** The photo's own size, where the caller knows it. */
  w?: number;
  h?: number;
  /** The small picture on the page that the photo grows out of. */
  el?: HTMLElement | null;
  caption?: string;
}

/** The bars above and below a photo. */
const BAR = 100;

export const galleryOptions = (items: ViewerItem[], index: number, isCalm = false) => ({
  dataSource: items.map(slide),
  index,
  loop: false,
  // Only the neighbours. A photo loaded further ahead has no slide yet, and would never tell its size.
  preload: [1, 1] as [number, number],
  // In a wide window the app is only a column.
  getViewportSizeFn: () => ({ x: document.body.clientWidth, y: innerHeight }),
  padding: { top: BAR, bottom: BAR, left: 0, right: 0 },
  maxZoomLevel: 5,
  bgOpacity: 1,
  showHideAnimationType: isCalm ? ("none" as const) : ("zoom" as const),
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
    // A photo of unknown size takes the screen's until it has loaded.
    ...(width && height ? { width, height } : { width: innerWidth, height: innerHeight, unmeasured: true }),
    ...(small ? { msrc: small.currentSrc, thumbCropped: getComputedStyle(small).objectFit === "cover" } : {}),
    element: el ?? undefined,
  };
}

export function showGallery(photos: PhotoSwipe): PhotoSwipe {
  photos.addFilter("thumbEl", (_, { element }) => element as HTMLElement);
  photos.on("loadComplete", ({ content, slide }) => {
    const { data, element } = content;
    if (!data["unmeasured"] || !(element instanceof HTMLImageElement) || !element.naturalWidth) return;
    const size = { width: element.naturalWidth, height: element.naturalHeight };
    Object.assign(data, size, { unmeasured: false });
    Object.assign(content, size);
    Object.assign(slide, size);
    // Any other zoom level would be kept, and with it the assumed size.
    slide.currZoomLevel = slide.zoomLevels.initial;
    slide.resize();
  });
  photos.on("uiRegister", () =>
    photos.ui?.registerElement({ name: "caption", appendTo: "root", onInit: (line) => write(line) }),
  );
  function write(line: HTMLElement) {
    photos.on("change", () => {
      line.textContent = photos.currSlide?.data.alt ?? "";
    });
  }
  photos.init();
  // A zoom during the opening animation keeps it from ending, and the gallery can't be closed until it has.
  photos.element?.addEventListener("click", (tap) => photos.opener.isOpen || tap.stopPropagation(), true);
  photos.element?.setAttribute("aria-hidden", "false");
  photos.element?.setAttribute("aria-label", "查看图片");
  return photos;
}
