/** The channels customers come from. */
import { getRows, rowsOf } from "#blocks/list/source";
import { type NamedRow, type Nullable, namedRows } from "#core/nullable";
import { type CallOptions, get } from "#core/service";

/** The code names the form that the channel's customers are added with; ids differ from system to system. */
export type Channel = NamedRow<ChannelRow>;
type ChannelRow = Nullable<{
  id: string;
  code: string;
  name: string;
}>;

/** `pid` "0" converts a prospect straight into a customer, "1" into a customer application. */
type ConversionTarget = ChannelRow & Nullable<{ pid: string | number }>;

export const conversionTargets = async (): Promise<NamedRow<ConversionTarget>[]> =>
  namedRows(
    rowsOf(await get<ConversionTarget[]>("HTTP_CUSTOMERS_GETTRANSTYPES", {}, { showPreloader: true })),
  );

/** The client firm's distribution channels. */
export async function distributionChannels(): Promise<Channel[]> {
  const params = { page: 0, size: 25, "search_EQ_custDoc.code": "QY033" };
  return namedRows(await getRows<ChannelRow>("HTTP_CUST_DOC", params));
}

/** The channels in which the user may add a customer. */
export const channelsToAdd = async (type: string, options?: CallOptions): Promise<Channel[]> =>
  namedRows(await get<ChannelRow[]>("HTTP_CUSTOMERS_GETSUBMENU", { type }, options));
