/** The hierarchies of the tree picker: where each comes from, and what of it can be ticked. */
import { get } from "#core/service";

/** A record as its service nests it; which fields it has depends on the kind. */
type TreeNode = Record<string, unknown>;

export interface TreeItem {
  id: string;
  code?: string;
  name: string;
  /** The server's level number. */
  depth?: string;
  hasBelow: boolean;
  below: TreeItem[];
  /** This item's first-level ancestor. */
  top?: TreeItem;
  node: TreeNode;
}

interface TreeKind {
  title: string;
  endpoint: Parameters<typeof get>[0];
  params?: object;
  /** The field that holds the children. */
  below: string;
  code?: string;
  name?: string;
  /** Which rows can be ticked, if the caller can't choose that. */
  ticks?: (item: TreeItem) => boolean;
  /** Offers "无" only when the opener wants it. */
  isStrict?: boolean;
  /** The confirm button answers, not a tick. */
  waits?: boolean;
  /** With pictures and whether they are on sale; they are answered without a code. */
  isGoods?: boolean;
}

export const treeKinds = {
  agentType: {
    title: "选择客户分类",
    endpoint: "HTTP_AGENT_GETAGENTCATEGORYLISTBYPARENTID",
    params: { idepth: 1 },
    below: "oSubCategories",
  },
  agentRegion: {
    title: "选择客户区域",
    endpoint: "HTTP_AGENT_GETAGENTAREALISTTREE",
    below: "oSubAreas",
  },
  productClass: {
    title: "选择商品分类",
    endpoint: "HTTP_PRODUCT_GETCLASSES",
    below: "lsChildClass",
    isGoods: true,
  },
  knowDir: {
    title: "选择知识目录",
    endpoint: "HTTP_KNOWLEDGE_CATALOGS",
    below: "subCatalog",
    ticks: ({ top }) => top !== undefined,
    isStrict: true,
  },
  parentId: {
    title: "上级连锁机构",
    endpoint: "HTTP_POS_CHAIN_ORG",
    below: "child",
    code: "refCode",
    name: "refName",
    ticks: () => true,
    isStrict: true,
    waits: true,
  },
} satisfies Record<string, TreeKind>;

export type TreeKindName = keyof typeof treeKinds;
export type TreeKinds = Partial<Record<TreeKindName, TreeKind>>;

export const fetchTree = ({ endpoint, params }: TreeKind, searchParams?: object): Promise<unknown> =>
  get(endpoint, { ...searchParams, ...params });

/** The reply is the list of the first level, a page of it, or the ordering side's envelope. Goods classes below `maxDepth` are left out. */
export function itemsOf(reply: unknown, kind: TreeKind, maxDepth = -1): TreeItem[] {
  const isShown = ({ iDepth }: TreeNode) => !kind.isGoods || maxDepth < 0 || Number(iDepth) <= maxDepth;
  const list = (nodes: unknown, top?: TreeItem): TreeItem[] =>
    (Array.isArray(nodes) ? (nodes as TreeNode[]) : []).filter(isShown).map((node) => {
      const { code = "code", name = "name", below } = kind;
      const item: TreeItem = {
        id: String(node["id"]),
        code: kind.isGoods ? undefined : written(node[code]),
        name: written(node[name] ?? node["cName"]) ?? "",
        depth: written(node["iDepth"]),
        hasBelow: Array.isArray(node[below]) && node[below].length > 0,
        below: [],
        top,
        node,
      };
      item.below = list(node[below], top ?? item);
      return item;
    });
  const { content, data } = (reply ?? {}) as { content?: unknown; data?: unknown };
  return list([content, data, reply].find(Array.isArray));
}

const written = (value: unknown): string | undefined =>
  value === undefined || value === null ? undefined : String(value);

/**
 * The items whose name matches the text, with their ancestors. The text is also tried as a pattern; an invalid one
 * gives undefined.
 */
export function found(items: readonly TreeItem[], text: string): Set<TreeItem> | undefined {
  const pattern = patternOf(text);
  if (!pattern) return undefined;
  const visible = new Set<TreeItem>();
  const look = (item: TreeItem): boolean => {
    const isAbove = item.below.filter(look).length > 0;
    const isFound = isAbove || item.name.includes(text) || pattern.test(item.name);
    if (isFound) visible.add(item);
    return isFound;
  };
  items.forEach(look);
  return visible;
}

function patternOf(text: string): RegExp | undefined {
  try {
    return new RegExp(text);
  } catch {
    return undefined;
  }
}

/* ---------- The choice ---------- */

/** A ticked row's entry in the selection; that of "无" has empty fields. */
export interface TreeChoice {
  id?: string;
  code?: string;
  name?: string;
  depth?: string;
}

/** By id. Integer keys come first in an object, and so in the answer. */
export type TreeChoices = Record<string, TreeChoice>;

/** The id of "无". */
export const NONE = "";

export const choiceOf = ({ id, code, name, depth }: TreeItem): TreeChoice => ({ id, code, name, depth });

export function joined(choices: TreeChoices, field: keyof TreeChoice): string {
  return Object.values(choices)
    .map((choice) => choice[field] ?? "")
    .join();
}
