/** The menu of channels in which the user can add a customer. */

import { type Channel, channelsToAdd } from "#areas/customers/channel";
import type { CallOptions } from "#core/service";
import { askMenu } from "#screen/menus";

export class AddMenu {
  private channels?: Channel[];

  constructor(private readonly type: string) {}

  /** Call it ahead of the first tap, so that the menu opens at once. */
  async load(options?: CallOptions): Promise<Channel[]> {
    this.channels ??= await channelsToAdd(this.type, options);
    return this.channels;
  }

  /** Resolves with the chosen channel, or nothing. */
  async ask(): Promise<Channel | undefined> {
    const channels = await this.load({ showPreloader: true });
    const names = channels.map(({ id, name }) => [id, name] as const);
    const chosen = await askMenu(names, "新增客户");
    return channels.find(({ id }) => id === chosen);
  }
}
