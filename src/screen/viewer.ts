/** Shows photos full screen: swipe for the next, pinch to zoom, drag to close. */
import type PhotoSwipe from "photoswipe";
import { rest } from "#core/config";
import { notices } from "#core/notices";
import { calm } from "#screen/app";
import { galleryOptions, showGallery, type ViewerItem } from "#screen/gallery";
import { addOverlay, type Overlay, removeOverlay } from "#screen/overlays";
import { currentPage } from "#screen/stack";

export type { ViewerItem };

/** Holds the open viewer, so that the back key can close it. */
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

let opening = false;

/** Opens the photos at the given one, the first unless told otherwise. */
export async function openWerper(items: ViewerItem[], index = 0, place = viewer): Promise<void> {
  if (opening || place.photos || !items.length) return;
  opening = true;
  try {
    const page = currentPage();
    const { default: Gallery } = await import("photoswipe");
    if (page !== currentPage()) return;
    const photos = showGallery(new Gallery(galleryOptions(items, index, calm())));
    photos.on("destroy", () => {
      place.photos = undefined;
    });
    addOverlay(overlayOf(photos));
    place.photos = photos;
  } catch (failure) {
    console.error("photos not shown", failure);
    notices.toast(rest.runtime.netError, "error");
  } finally {
    opening = false;
  }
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
