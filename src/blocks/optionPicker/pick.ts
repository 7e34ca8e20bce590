/**
 * The one way to get an answer from another page:
 *
 *     const dealer = await pick("corpPages/newAgentOptions", { type: "customerId" });
 *     if (dealer) this.customerId = dealer.id;
 *
 * It resolves with `undefined` when the user leaves without choosing. A page becomes a picker by extending
 * `PickerPage<Query, Answer>` and calling `this.handBack(answer)`; `pick` takes both types from the class.
 *
 * A picker of several steps opens the next one with `{ ...samePick(this.query) }`. Whichever step answers,
 * all of them close.
 */
import { currentWriter, whenShown } from "#core/owner";
import { type PageClasses, type PagePath, type QueryOf, type UncheckedUrl, unchecked } from "#screen/links";
import { Page, type PageRecord } from "#screen/page";
import { currentPage, goBack, openPage, removePage } from "#screen/stack";

/** Addresses known only at run time answer with an untyped record. */
export type AnswerOf<U> = U extends keyof PageClasses
  ? PageClasses[U] extends new (
      ...args: never
    ) => { answerType?: infer Answer extends object }
    ? Answer
    : never
  : Record<string, unknown>;

interface PickRequest {
  resolve(answer?: object): void;
  /** The open steps. When the last one has gone, the pick is cancelled. */
  pages: Set<PageRecord<object>>;
}

/**
 * A symbol, so that the request travels in the query without being sent or stored with it. After an update on the server
 * the picker may bring a copy of this module along, which finds the request by `Symbol.for` alone.
 */
const REQUEST = Symbol.for("pick request");
const requestOf = (query: object): PickRequest | undefined => (query as { [REQUEST]?: PickRequest })[REQUEST];

export async function pick<U extends PagePath | UncheckedUrl>(
  page: U,
  query: NoInfer<QueryOf<U>>,
): Promise<AnswerOf<U> | undefined> {
  const request: PickRequest = { resolve: () => {}, pages: new Set() };
  const answer = new Promise<object | undefined>((resolve) => {
    request.resolve = resolve;
  });
  await openPage(addressOf(page, query as object), { ...query, [REQUEST]: request });
  // The page could not be loaded, or this was a second tap while it was loading.
  if (request.pages.size === 0) request.resolve();
  const chosen = (await answer) as AnswerOf<U> | undefined;
  return whenShown(() => chosen);
}

/** The part of a picker's query that lets its next step answer the same `pick`. */
export const samePick = (query: object): object => ({ [REQUEST]: requestOf(query) });

export abstract class PickerPage<Q extends object, Answer extends object> extends Page<Q> {
  /** Never set: `pick` reads the answer's type from it. */
  declare readonly answerType?: Answer;
  private readonly pickRequest = requestOf(this.query);
  private hasAnswered = false;

  constructor(...args: ConstructorParameters<typeof Page<Q>>) {
    super(...args);
    this.pickRequest?.pages.add(this.page);
  }

  /** False when the page was opened by `openPage`, from a menu for instance. */
  protected get isPicking(): boolean {
    return this.pickRequest !== undefined;
  }

  /** While another page waits for its answer. A forced back, such as that of a push's page, would cancel the pick. */
  override get isInUse(): boolean {
    return this.isPicking || super.isInUse;
  }

  /** Only the first tap counts, and none while the page is sliding away. */
  protected get mayAnswer(): boolean {
    return !this.hasAnswered && currentPage() === this.page;
  }

  /** Resolves the `pick` and returns to the page that called it. A write that was covered does so when shown again. */
  protected handBack(answer: Answer): void {
    const close = () => {
      if (!this.mayAnswer) return;
      this.hasAnswered = true;
      this.pickRequest?.resolve(answer);
      for (const step of [...(this.pickRequest?.pages ?? [])]) if (step !== this.page) removePage(step.url);
      void goBack();
    };
    if (currentWriter()) void whenShown(close);
    else close();
  }

  override release(): void {
    super.release();
    this.pickRequest?.pages.delete(this.page);
    if (this.pickRequest?.pages.size === 0) this.pickRequest.resolve();
  }
}

/** Pickers read their kind, and the field that asks, from the address. */
function addressOf(page: string, query: object): UncheckedUrl {
  const { type, selectedTag } = query as { type?: string; selectedTag?: string };
  const named = Object.entries({ type, selectedTag }).filter(([, value]) => value !== undefined);
  const search = new URLSearchParams(named as [string, string][]).toString();
  return unchecked(search && !page.includes("?") ? `${page}?${search}` : page);
}
