/**
 * Finds the server's form template for a business object and its context. Lookups and templates are cached until the
 * next login or publication.
 *
 * The last template looked up is stored as the "current" one, for pages that need it later. An open form keeps its
 * own reference instead.
 */

import { readSchema, type TemplateSchema } from "#blocks/form/schema";
import { digest } from "#core/digest";
import type { Maybe } from "#core/nullable";
import { get, post } from "#core/service";
import {
  getValueFromLocalStorage,
  parseJSON,
  readLocalDB,
  setValueToLocalDB,
  setValueToLocalStorage,
} from "#core/storage";

/** The context that selects the template. An absent field and an empty one give different contexts. */
export interface TemplateOptions {
  busiObject: string;
  templateType: "mob-edit" | "mob-detail" | "mob-list" | "mob-search";
  busiCatalog?: string;
  busiType?: string;
  organizationId?: string;
  areaId?: string;
  departmentId?: string;
  channelType?: string;
  terminalType?: string;
  terminalGrade?: string;
  actScheme?: string;
  inspectType?: string;
  customerChannelType?: string;
  userId?: string;
  roleId?: string;
  /** False: the form shows its head only. */
  showTabsContent?: boolean;
}

/** A published version of a template. */
export interface TemplateIdRecord {
  templateId: string;
  publishTime?: Maybe<string | number>;
  templateName?: Maybe<string>;
}

export interface Template extends TemplateIdRecord {
  schema: TemplateSchema;
}

/** Undefined if the server has no template for the context. Rejects if the request fails. */
export async function findTemplate(options: TemplateOptions): Promise<Template | undefined> {
  const version = await findVersion(options);
  if (!version?.templateId) return undefined;
  const schema = parseJSON<TemplateSchema>(await readLocalDB(schemaKey(version)));
  if (!schema) return download(version.templateId);
  const template = { ...version, schema: readSchema(schema) };
  if (getValueFromLocalStorage(schemaKey(version)) === null) keep(schemaKey(version), schema);
  keepSignUpItems(template);
  return template;
}

async function findVersion(options: TemplateOptions): Promise<TemplateIdRecord | undefined> {
  const query = templateQuery(options);
  const key = `${digest(JSON.stringify(query))}_templeSearchKey`;
  const version =
    parseJSON<TemplateIdRecord>(await readLocalDB(key)) ??
    (await post<TemplateIdRecord>("HTTP_BASE_TEMPLE_PROVIDE", query));
  if (!version?.templateId) return undefined;
  keep("currentTemplateIdStr", version);
  keep("currentTemplateGetParam", options);
  setValueToLocalDB(key, JSON.stringify(version));
  return { ...version, templateId: version.templateId };
}

/** The field order is part of the cache key. */
const templateQuery = (options: TemplateOptions) => ({
  busiObject: options.busiObject,
  templateType: options.templateType,
  busiCatalog: options.busiCatalog,
  busiType: options.busiType,
  organizationId: options.organizationId,
  areaId: options.areaId,
  departmentId: options.departmentId,
  channelType: options.channelType,
  terminalType: options.terminalType,
  terminalGrade: options.terminalGrade,
  actScheme: options.actScheme,
  inspectType: options.inspectType,
  customerChannelType: options.customerChannelType,
  user: options.userId,
  role: options.roleId,
});

async function download(templateId: string): Promise<Template | undefined> {
  const reply = await get<Template>("HTTP_BASE_TEMPLE_GAINBYID", { templateId });
  if (!reply?.schema) return undefined;
  const { publishTime, schema } = reply;
  // Read first: a schema that can't be used must not be cached, or the form would stay broken.
  const template = { ...reply, templateId, schema: readSchema(schema) };
  if (!hasFields(template.schema)) return undefined;
  const key = schemaKey({ templateId, publishTime });
  keep(key, schema);
  setValueToLocalDB(key, JSON.stringify(schema));
  keepSignUpItems(template);
  keep("currentTemplateIdStr", { templateId: reply.templateId, publishTime });
  return template;
}

const hasFields = ({ head, tabs }: TemplateSchema): boolean =>
  [head, ...(tabs ?? [])].some((part) => part?.comps?.some(({ items }) => items?.length));

export const schemaKey = ({ templateId, publishTime }: TemplateIdRecord): string =>
  `${templateId}_${publishTime}_tempStr`;

/** Sign-ups are saved with the fields that their form had. */
function keepSignUpItems({ templateName, schema }: Template): void {
  if (templateName?.includes("报名")) keep("currentTemplateItems", schema.head?.comps?.[0]?.items ?? []);
}

export function keep(key: string, value: unknown): void {
  try {
    setValueToLocalStorage(key, JSON.stringify(value));
  } catch {
    // The storage is full: the form on screen works without these entries.
  }
}
