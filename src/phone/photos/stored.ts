/** The type of a displayed photo, and its conversion from a record's stored paths. */

import { appContext } from "#core/config";
import { isPresent, type Maybe } from "#core/nullable";

export interface StripPhoto {
  id: string | number;
  /** The stored path, once there is one. */
  path: string;
  /** What is shown; empty while the photo is being made ready. */
  src: string;
  state?: "uploading" | "uploadSuccess" | "uploadError";
  /** Upload progress, from 0 to 1. */
  progress?: number;
}

/** Stored paths come in a list or joined by ",". */
export function storedPhotos(paths: Maybe<string | readonly Maybe<string>[]>): StripPhoto[] {
  const list = typeof paths === "string" ? paths.split(",") : (paths ?? []);
  return list
    .filter(isPresent)
    .filter(Boolean)
    .map((path, index) => ({ id: `${index} ${path}`, path, src: appContext.fileServiceUrl + path }));
}

/** What tells a photo from others. A service may sign its address anew at each read. */
export const withoutSignature = (path: string): string => path.split("?")[0]!;
