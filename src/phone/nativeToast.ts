/** A toast that native views, such as a map or the share sheet, don't cover. A plain one in a browser. */
import { shell } from "#phone/shell";
import { toast } from "#screen/dialogs";

export function nativeToast(text: string): void {
  const phone = shell();
  if (phone) phone.nativeUI.toast(text);
  else void toast(text);
}
