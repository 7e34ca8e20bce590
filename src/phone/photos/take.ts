/** Where photos come from: the phone's camera and album or, in a browser, a file input. */
import { requestPermission } from "#phone/permission";
import { shell } from "#phone/shell";

let opening = false;

/** Takes a photo with the camera; undefined if the user cancels. */
export async function takePhoto(): Promise<File | undefined> {
  // The camera takes a moment to open, and a second tap would open another one behind it.
  if (opening) return undefined;
  opening = true;
  setTimeout(() => {
    opening = false;
  }, 1000);
  return openCamera().finally(() => {
    opening = false;
  });
}

/** Browsers and iOS use the web view's own camera input. */
export const usesPageCamera = (): boolean => !shell() || shell()?.os.name === "iOS";

async function openCamera(): Promise<File | undefined> {
  const phone = shell();
  if (phone && !(await requestPermission("camera"))) return undefined;
  if (!phone || usesPageCamera()) return chooseFile({ accept: "image/*", capture: true });
  return phone.camera.capture().catch(() => undefined);
}

/** Opens the browser's file chooser. It uses a new input each time, so the same file can be chosen twice in a row. */
export function chooseFile({ accept = "", capture = false } = {}): Promise<File | undefined> {
  const input = Object.assign(document.createElement("input"), {
    type: "file",
    accept,
    hidden: true,
    className: capture ? "uploadh5FileCamera" : "",
  });
  if (capture) input.setAttribute("capture", "environment");
  document.body.append(input);
  return new Promise((resolve) => {
    const end = () => {
      input.remove();
      resolve(input.files?.[0]);
    };
    input.addEventListener("change", end);
    input.addEventListener("cancel", end);
    input.click();
  });
}
