/** The menu of channels in which the user can add a customer. */

import { type Channel, channelsToAdd } from "#areas/customers/channel";
import { reportFailure, whileWaiting } from "#core/service";
import { askMenu } from "#screen/menus";

export class AddMenu {
  private channels?: Promise<Channel[] | undefined>;

  constructor(private readonly type: string) {}

  /** Fetches the channels ahead of the first tap. After a failure the next tap tries again. */
  load(): Promise<Channel[] | undefined> {
    this.channels ??= channelsToAdd(this.type).catch((failure) => {
      this.channels = undefined;
      reportFailure(failure);
      return undefined;
    });
    return this.channels;
  }

  /** Answers the chosen channel, or nothing. */
  async ask(): Promise<Channel | undefined> {
    const channels = await whileWaiting(() => this.load());
    if (!channels) return undefined;
    const names = channels.map(({ id, name }) => [id, name] as const);
    const chosen = await askMenu(names, "新增客户");
    return channels.find(({ id }) => id === chosen);
  }
}
