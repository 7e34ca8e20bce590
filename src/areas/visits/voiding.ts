/** Voiding a visit, with reasons. What was entered is kept until it has been accepted. */

import { html, type TemplateResult } from "lit-html";
import { cancelVisit, type Side } from "#areas/visits/visit";
import type { Maybe } from "#core/nullable";
import { saveConfirm, toast } from "#screen/dialogs";

const REASONS = ["客户停业", "客户外出", "行程冲突", "天气或道路原因"];
const LONGEST = 100;

export class Voiding {
  private text = "";
  private readonly chosen = new Set<string>();

  constructor(private readonly side: Side) {}

  /** Asks for the reasons and voids the visit; false if the user cancels. */
  async ask(id: Maybe<string>, { warnsOfLength = false } = {}): Promise<boolean> {
    const isMeant = await new Promise<boolean>((resolve) =>
      saveConfirm({
        title: "作废原因",
        className: "visit-void-dialog",
        text: this.view(warnsOfLength),
        button: [{ text: "取消" }, { text: "确定", strong: true, onClick: () => resolve(true) }],
        onClose: () => resolve(false),
      }),
    );
    if (isMeant) await cancelVisit(this.side, id, this.reason);
    return isMeant;
  }

  /** The user's own words first. */
  get reason(): string {
    return [this.text, ...REASONS.filter((reason) => this.chosen.has(reason))].filter(Boolean).join(",");
  }

  private view(warnsOfLength: boolean): TemplateResult {
    const typed = ({ target }: Event) => {
      this.text = (target as HTMLTextAreaElement).value;
      if (warnsOfLength && this.text.length >= LONGEST)
        toast(`作废原因的字符不能超过${LONGEST}个!`, "success");
    };
    const ticked =
      (reason: string) =>
      ({ target }: Event) => {
        if ((target as HTMLInputElement).checked) this.chosen.add(reason);
        else this.chosen.delete(reason);
      };
    return html`<div class="visit-void">
      ${REASONS.map(
        (reason) =>
          html`<label><input type="checkbox" .checked=${this.chosen.has(reason)} @change=${ticked(reason)} /><span>${reason}</span></label>`,
      )}
      <textarea rows="3" placeholder="其他原因" aria-label="其他原因" .value=${this.text} @input=${typed}></textarea>
    </div>`;
  }
}
