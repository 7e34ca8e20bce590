/** Which types of messages the user subscribes to. */
import { html } from "lit-html";
import { APPROVAL } from "#areas/information/messages";
import {
  isBooked,
  listSubscriptions,
  type Subscription,
  saveSubscriptions,
} from "#areas/information/subscriptions";
import { pagedList } from "#blocks/list/pagedList";
import { orDash } from "#core/texts";
import { toast } from "#screen/dialogs";
import { type BackRule, Page } from "#screen/page";
import { content, formRow, navbar, switchField } from "#screen/views";

export default class InformationSubscriptionsPage extends Page {
  static override pageName = "InformationSubscriptions";
  private isChanged = false;

  private readonly list = pagedList(this, {
    load: listSubscriptions,
    row: (subscription) => this.row(subscription),
    onFailure: () => toast("取得订阅信息失败", "error"),
    // Unsaved changes would be lost.
    pull: false,
  });

  private row(subscription: Subscription) {
    const { msgTypeName, msgTypeId } = subscription;
    const label = orDash(msgTypeName);
    return formRow({
      label,
      field: switchField({
        label,
        isOn: isBooked(subscription),
        isFixed: msgTypeId === APPROVAL,
        turn: () => this.turn(subscription),
      }),
    });
  }

  private turn(subscription: Subscription): void {
    if (subscription.msgTypeId === APPROVAL) return void toast("审批消息为必须订阅项");
    this.list.replace(subscription, { ...subscription, isBook: isBooked(subscription) ? "0" : "1" });
    this.isChanged = true;
  }

  private save(): Promise<void> {
    return this.write(async () => {
      await saveSubscriptions(this.list.rows);
      this.isChanged = false;
      toast("消息订阅修改成功", "success");
    });
  }

  override backRule(): BackRule {
    return { ask: this.isChanged };
  }

  /** Loading the list again would lose the unsaved changes. */
  override refresh(): void {}

  view() {
    // A list that has not been loaded would wipe the user's subscriptions.
    const isLoaded = this.list.rows.length > 0 || this.list.isEmpty;
    return html`
      ${navbar({ title: "消息订阅", right: [{ text: "保存", hidden: !isLoaded, onClick: () => this.save() }] })}
      ${content(this.list.view(), "subscriptions")}`;
  }
}
