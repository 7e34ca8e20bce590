/** The channels customers come from. */
import { type NamedRow, type Nullable, namedRows } from "#core/nullable";
import { type CallOptions, get } from "#core/service";

/** The code names the form that the channel's customers are added with; ids differ from system to system. */
export type Channel = NamedRow<ChannelRow>;
type ChannelRow = Nullable<{
  id: string;
  code: string;
  name: string;
}>;

/** The channels in which the user may add a customer. */
export const channelsToAdd = async (type: string, options?: CallOptions): Promise<Channel[]> =>
  namedRows(await get<ChannelRow[]>("HTTP_CUSTOMERS_GETSUBMENU", { type }, options));
