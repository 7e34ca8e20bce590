/** The channels customers come from. */
import { type CallOptions, get } from "#core/service";

/** The code names the form that the channel's customers are added with; ids differ from system to system. */
export interface Channel {
  id: string;
  code: string;
  name: string;
}

/** The channels in which the user may add a customer. */
export const channelsToAdd = (type: string, options?: CallOptions): Promise<Channel[] | undefined> =>
  get("HTTP_CUSTOMERS_GETSUBMENU", { type }, options);
