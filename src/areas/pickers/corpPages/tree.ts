/** Picks from a tree, by a tap or by ticks; a search shows the matches and their ancestors. */
import { html, nothing, type TemplateResult } from "lit-html";
import {
  choiceOf,
  fetchTree,
  found,
  itemsOf,
  joined,
  NONE,
  type TreeChoices,
  type TreeItem,
  type TreeKindName,
  type TreeKinds,
  treeKinds,
} from "#areas/pickers/tree";
import { TreeList, type TreeRow } from "#blocks/choice/treeList";
import { PickerPage } from "#blocks/optionPicker/pick";
import { searchBar } from "#blocks/search/searchBar";
import { reportFailure } from "#core/service";
import { parseJSON } from "#core/storage";
import { imgFullUri } from "#screen/helpers";
import { picture } from "#screen/icons";
import { goBack } from "#screen/stack";
import { bottomBar, content, emptytip, navbar, skeletonRows, tag } from "#screen/views";

interface TreeQuery {
  type: TreeKindName;
  /** The caller's field, echoed in the answer. */
  key?: string;
  /** The `data` of an earlier answer. */
  selected?: string;
  /** Only leaves can be ticked. Default: true. */
  finalSelection?: boolean;
  /** The first tick answers. Default: true. */
  singleSelection?: boolean;
  /** Offers "无". */
  showNone?: boolean;
  /** The deepest goods classes that are shown. */
  maxDepth?: number;
  searchParams?: object;
}

export interface TreeAnswer {
  key: string;
  type: TreeKindName;
  /** Of several choices these are joined by ",". */
  id: string;
  code: string;
  name: string;
  data: string;
  /** The whole hierarchy, as the service answered it. */
  dataAll: unknown;
}

export default class TreeController extends PickerPage<TreeQuery, TreeAnswer> {
  protected readonly kinds: TreeKinds = treeKinds;

  private readonly isSingle = this.query.singleSelection ?? true;
  private choices: TreeChoices = parseJSON(this.query.selected || null) ?? {};
  private dataAll: unknown;
  private items?: TreeItem[];
  /** The search text; an invalid pattern doesn't search. */
  private typed = "";
  private searched = "";
  /** The search result, or the whole tree without a search. */
  private visible?: Set<TreeItem>;
  // Both are reset whenever the tree is rebuilt.
  private isNone = false;
  private readonly summaries = new Map<TreeItem, string[]>();

  private readonly tree = this.makeTree();

  private get kind() {
    return this.kinds[this.query.type];
  }

  override async pageInit(): Promise<void> {
    const { kind, query } = this;
    if (!kind) return;
    try {
      this.dataAll = await fetchTree(kind, query.searchParams);
    } catch (failure) {
      reportFailure(failure);
      void goBack();
      return;
    }
    const { typed } = this;
    this.items = itemsOf(this.dataAll, kind, query.maxDepth);
    this.search("");
    if (typed) this.search(typed);
  }

  view(): TemplateResult {
    const { kind, items, isSingle } = this;
    const confirm = { text: "确定", onClick: () => this.answer() };
    const isEmpty = !kind || (items && !this.tree.records?.length && !this.none);
    return html`
      ${navbar({ title: kind?.title, right: kind?.waits ? [confirm] : [] })}
      ${searchBar({ text: this.typed, placeholder: "搜索", onInput: (text) => this.search(text) })}
      ${content(isEmpty ? emptytip() : items ? this.tree.view() : skeletonRows(), this.searched ? "" : "tree-folding")}
      ${isSingle ? nothing : bottomBar([confirm])}`;
  }

  private search(text: string): void {
    this.typed = text;
    this.render();
    const visible = found(this.items ?? [], text);
    if (!visible) return;
    this.searched = text;
    this.visible = text ? visible : undefined;
    this.isNone = false;
    this.summaries.clear();
    this.tree.show(this.fitting(this.items ?? []));
  }

  private fitting(items: TreeItem[]): TreeItem[] {
    const { visible } = this;
    return visible ? items.filter((item) => visible.has(item)) : items;
  }

  /* ---------- Rows ---------- */

  private makeTree(): TreeList<TreeItem> {
    const page = this;
    return new TreeList<TreeItem>(this, {
      row: (item) => this.row(item),
      below: ({ below }) => this.fitting(below),
      folds: ({ hasBelow }, depth) => hasBelow && depth === 0 && !this.searched,
      many: !this.isSingle,
      get first() {
        return page.none;
      },
    });
  }

  /** The "no choice" row. */
  private get none(): TreeRow | undefined {
    const { showNone = !this.kind?.isStrict } = this.query;
    if (!showNone || this.searched) return undefined;
    return { id: NONE, name: "无", radio: this.isNone, onClick: () => this.tickNone() };
  }

  private row(item: TreeItem): TreeRow {
    const { finalSelection = true } = this.query;
    const canTick = this.kind?.ticks?.(item) ?? !(finalSelection && item.hasBelow);
    return {
      id: item.id,
      name: item.name,
      inner: this.inner(item),
      ...(canTick && { radio: item.id in this.choices, onClick: () => this.tick(item) }),
    };
  }

  private inner(item: TreeItem) {
    const summary = this.summaries.get(item)?.join();
    const { cImgUrl, iStatus } = item.node;
    const isOnSale = String(iStatus) === "1";
    return html`
      ${this.kind?.isGoods ? html`<img class="tree-picture" src=${cImgUrl ? imgFullUri(String(cImgUrl)) : picture("nopic")} alt="" loading="lazy" />` : nothing}
      <span class="tree-text">
        ${item.name} ${this.kind?.isGoods ? html`${tag(isOnSale ? "上架" : "下架", isOnSale ? "green" : "grey")}<small>编码:${item.id}</small>` : nothing}
        ${summary ? html`<small class="tree-summary">${summary}</small>` : nothing}
      </span>`;
  }

  /* ---------- Ticks ---------- */

  private tick(item: TreeItem): void {
    const { choices, isSingle } = this;
    const isTicked = item.id in choices;
    if (isSingle) this.choices = isTicked ? {} : { [item.id]: choiceOf(item) };
    else if (isTicked) delete choices[item.id];
    else {
      delete choices[NONE];
      choices[item.id] = choiceOf(item);
    }
    this.isNone = false;
    this.summarise(item, !isTicked);
    this.ticked();
  }

  private tickNone(): void {
    this.isNone = !this.isNone;
    this.choices = this.isNone ? { [NONE]: {} } : {};
    this.summaries.clear();
    this.ticked();
  }

  private ticked(): void {
    this.render();
    if (this.isSingle && !this.kind?.waits) this.answer();
  }

  /** A collapsed row shows what is ticked below it. */
  private summarise({ top, name }: TreeItem, isTicked: boolean): void {
    if (!top || this.isSingle || this.searched) return;
    const names = this.summaries.get(top) ?? [];
    if (isTicked) names.push(name);
    else if (names.includes(name)) names.splice(names.indexOf(name), 1);
    this.summaries.set(top, names);
  }

  private answer(): void {
    const { choices, query, dataAll } = this;
    this.handBack({
      key: query.key ?? "",
      type: query.type,
      id: joined(choices, "id"),
      code: joined(choices, "code"),
      name: joined(choices, "name"),
      data: JSON.stringify(choices),
      dataAll,
    });
  }
}
