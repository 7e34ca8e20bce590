/**
 * The channel templates, brands and product lines. Each table is fetched when it is first needed after a login and
 * then read from local storage. A failure rejects, so it never passes for an empty table.
 *
 *     const code = templateCodeOf(await channelTemplates(), customer.channelTypeId) ?? customer.channelTypeCode;
 */
import { cache } from "#core/cache";
import { constant } from "#core/constant";
import { type Maybe, type Nullable, namedRows } from "#core/nullable";
import type { EndpointKey } from "#core/router";
import { get, type Paged, ServiceError } from "#core/service";
import { readJSON, writeJSON } from "#core/storage";

export interface TableEntry {
  id: string;
  name: string;
  code: string;
}

/** `id` is a channel type's; `code` names the form template of its customers. */
export type ChannelTemplate = Pick<TableEntry, "id" | "code">;

type Entries = Nullable<TableEntry>[];

const table =
  (key: string, endpoint: EndpointKey, params: object) =>
  async ({ fresh = false } = {}): Promise<TableEntry[]> => {
    // Logout empties the cache, so the next user fetches the table again.
    const stored = !fresh && cache.get(key) && readJSON<TableEntry[]>(key);
    if (Array.isArray(stored)) return stored;

    const reply = await get<Entries | Paged<TableEntry>>(endpoint, params);
    const rows = Array.isArray(reply) ? reply : reply?.content;
    if (!Array.isArray(rows)) throw new ServiceError("server");
    const entries = namedRows(rows).map(({ id, name, code }) => ({ id: String(id), name, code: code ?? "" }));
    writeJSON(key, entries);
    cache.set(key, true);
    return entries;
  };

const ALL = { page: 0, size: 9999 };

export const channelTemplates: (options?: { fresh?: boolean }) => Promise<ChannelTemplate[]> = table(
  constant.KEY_STORE_CLIENT_TEMPLATE_JSON,
  "HTTP_CUSTOMERS_GETCHNLTEMP",
  { type: "2" },
);
export const brandTable = table(constant.KEY_STORE_CLIENT_BRAND_JSON, "HTTP_CUSTOMERS_REFER_BRAND", ALL);
export const productLineTable = table(
  constant.KEY_STORE_CLIENT_LINE_JSON,
  "HTTP_CUSTOMERS_REFER_PRODUCTLINE",
  ALL,
);

export const templateCodeOf = (
  templates: ChannelTemplate[],
  channelTypeId: Maybe<string>,
): string | undefined => templates.findLast(({ id }) => id === String(channelTypeId))?.code || undefined;

/**
 * `fallback` is the code that the record or the menu entry carries, for a channel that the table lacks, or for when the
 * table can't be had.
 */
export async function loadTemplateCode(
  channelTypeId: Maybe<string>,
  fallback: Maybe<string>,
): Promise<string> {
  const templates = await channelTemplates().catch((failure: unknown) => {
    if (!fallback) throw failure;
    return [];
  });
  return templateCodeOf(templates, channelTypeId) ?? fallback ?? "";
}

export const isRetailerTemplate = (code: Maybe<string>): boolean =>
  code === constant.KEY_TEMPLATE_SECONDCUTOMER_ID;

export const isProspectiveRetailerTemplate = (code: Maybe<string>): boolean =>
  code === constant.KEY_TEMPLATE_POTENTIAL_SECONDCUTOMER_ID_;

export const isProspectTemplate = (code: Maybe<string>): boolean =>
  code === constant.KEY_TEMPLATE_POTENTIAL_GENERALAGENT_ID_ || isProspectiveRetailerTemplate(code);
