/** Addresses of stored pictures. */
import { appContext } from "#core/config";
import { picture } from "#screen/icons";

type Path = string | null | undefined;

export const stored = (path: string): string => appContext.fileServiceUrl + path;

/** Resolves a file-service path ("/g…") or an app picture's name to its URL; anything else is a URL already. */
const addressOr = (usual: string) => (path: Path) => {
  if (!path) return picture(usual);
  if (path.startsWith("/g")) return stored(path);
  return path.startsWith("img/") ? picture(path) : path;
};

export const imgFullUri = addressOr("img/error-img.png");

/** For the ordering side, whose services also give paths below their own address. */
export function shopImgUri(path: Path): string {
  const isBelowService = path && !/^(\/g|img\/|\/\/|[a-z]+:)/i.test(path);
  return isBelowService ? `${appContext.serviceUrl}/${path.replace(/^\//, "")}` : imgFullUri(path);
}

export const knowItemImg = addressOr("img/knowledge/know-item-img-default.png");
export const knowStoreImg = addressOr("img/knowledge/knowstore-default.png");

/** Some avatars still carry the old file server's host, which is replaced by the current one. */
export function avatarImg(path: Path): string {
  if (!path) return picture("img/knowledge/avatar-default.png");
  if (/^\d+\.\d+\.\d+\.\d+/.test(path)) return `http://${path}`;
  if (path.startsWith("img/")) return picture(path);
  const start = path.indexOf("/g");
  return start < 0 ? path : stored(path.slice(start));
}

/**
 * A stored picture's thumbnail: 100 × 100 by default, or by one side ("50h", "50w"), or by height and width. The app's
 * own pictures have no thumbnails.
 */
export function thumbImage(address: Path, ...size: (string | number)[]): string {
  if (size.length > 2) throw new Error("请为自定义Helper:thumbImage提供合法参数");
  if (!address || address.startsWith("img/")) return address ?? "";
  const [height = 100, width = 100] = size;
  return `${address}@${size.length === 1 ? height : `${height}h_${width}w`}`;
}

const FILE_KINDS = ["excel xls xlsx", "word doc docx", "ppt pptx", "txt", "pdf", "zip", "mp3", "mp4"].map(
  (endings) => endings.split(" "),
);

/** The icon of a file type; unknown types get the generic attachment icon. */
export function fileExtImg(extension: Path): string {
  const kind = FILE_KINDS.find((endings) => endings.includes(extension ?? ""))?.[0];
  return picture(`img/knowledge/attach-${kind ?? "defaultimg"}.png`);
}
