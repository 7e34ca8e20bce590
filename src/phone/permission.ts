/** Requests phone permissions, and offers to open the settings after a refusal. */
import { type PermissionAction, shell, withTimeout } from "#phone/shell";

const PROMPTS: Record<PermissionAction, string> = {
  camera: "请在设置中允许使用相机权限",
  photo: "请在设置中允许使用相册权限",
  map: "请在设置中允许使用地图定位权限",
  audio: "请在设置中开启麦克风权限",
};

/** True if the permission is granted. Always false outside the shell. */
export async function requestPermission(action: PermissionAction): Promise<boolean> {
  const phone = shell();
  if (!phone) return false;
  try {
    const { granted, refusedForGood } = await withTimeout(phone.permission.request(action));
    if (refusedForGood) void offerSettings(action);
    return granted;
  } catch (failure) {
    console.error("permission not asked", failure);
    return false;
  }
}

let isOffering = false;

/** Shows one prompt at a time, since every page that opens may trigger it. */
async function offerSettings(action: PermissionAction): Promise<void> {
  if (isOffering) return;
  isOffering = true;
  try {
    const tapped = await shell()!.nativeUI.confirm(PROMPTS[action], "", ["去设置", "取消"]);
    if (tapped === 0) shell()!.runtime.openSettings();
  } finally {
    isOffering = false;
  }
}
