/**
 * Asks the user through a page of its own:
 *
 *     const dealer = await pick("corpPages/newAgentOptions", { type: "customerId" });
 *     if (dealer) this.customerId = dealer.id;
 *
 * A picker that was left without a choice answers nothing: the field stays as it is. Whoever opens a picker by
 * `openPage` finds the same answer in its `handedBack` when it is shown again.
 *
 * A page becomes a picker by extending `PickerPage` and entering itself into `PickerPages`:
 *
 *     declare module "#blocks/optionPicker/pick" {
 *       interface PickerPages {
 *         "corpPages/tree": { query: TreeQuery; answer: TreeAnswer };
 *       }
 *     }
 */
import { whenShown } from "#core/owner";
import { unchecked } from "#screen/links";
import { Page } from "#screen/page";
import { currentPage, goBack, mainView, openPage } from "#screen/stack";

/** What each picker is asked with, and what it hands back. */
// biome-ignore lint/suspicious/noEmptyInterface: the pickers enter themselves
export interface PickerPages {}

type Address = keyof PickerPages;
type QueryOf<A extends Address> = PickerPages[A] extends { query: infer Query extends object }
  ? Query
  : never;
type AnswerOf<A extends Address> = PickerPages[A] extends { answer: infer Answer extends object }
  ? Answer
  : never;

type Hear = (answer?: object) => void;
/** Under this sign a picker's query holds the one who waits for the answer. */
const HEAR = Symbol("hear");

export async function pick<A extends Address>(page: A, query: QueryOf<A>): Promise<AnswerOf<A> | undefined> {
  const { promise, hear } = waiting();
  await openPage(unchecked(addressOf(page, query)), { ...query, [HEAR]: hear });
  // The page could not be fetched, or a second tap came before it was there.
  const isOpen = mainView()?.history.some((record) => heardBy(record.query) === hear);
  if (!isOpen) return undefined;
  const answer = (await promise) as AnswerOf<A> | undefined;
  return whenShown(() => answer);
}

export abstract class PickerPage<Q extends object, Answer extends object> extends Page<Q> {
  private readonly hear = heardBy(this.query);
  private hasAnswered = false;

  /** True for an opener that waits for the answer itself. */
  protected get isAwaited(): boolean {
    return this.hear !== undefined;
  }

  /** Only the first tap counts, and none while the page is sliding away. */
  protected get mayAnswer(): boolean {
    return !this.hasAnswered && currentPage() === this.page;
  }

  /** Goes back with the answer. */
  protected handBack(answer: Answer, query: object | undefined = answer): void {
    if (!this.mayAnswer) return;
    this.hasAnswered = true;
    this.hear?.(answer);
    void goBack({ query });
  }

  override release(): void {
    super.release();
    this.hear?.();
  }
}

function waiting(): { promise: Promise<object | undefined>; hear: Hear } {
  let hear: Hear = () => {};
  const promise = new Promise<object | undefined>((resolve) => {
    hear = resolve;
  });
  return { promise, hear };
}

const heardBy = (query: object): Hear | undefined => (query as { [HEAR]?: Hear })[HEAR];

/** The kind, and the field that asks, stand in the address. */
function addressOf(page: string, query: object): string {
  const { type, selectedTag } = query as { type?: string; selectedTag?: string };
  const named = Object.entries({ type, selectedTag }).filter(([, value]) => value !== undefined);
  const search = new URLSearchParams(named as [string, string][]).toString();
  return search ? `${page}?${search}` : page;
}
