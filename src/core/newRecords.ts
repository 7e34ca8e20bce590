/**
 * Finds the record that a lost save has created, where only a list can tell: it wasn't there when the form opened, and
 * equals what was sent.
 *
 *     private readonly newest = new NewRecords<Claim>(listNewestClaims, getClaim);
 *
 *     if (this.isNew) void this.newest.remember();
 *     const stored = await this.newest.find(this.lost, { fields: ["customerId", "remark"] });
 */
import type { LostSaves, OwnRows } from "#core/lostSaves";
import type { Maybe } from "#core/nullable";
import { isRefusal } from "#core/service";

interface Settings<R> extends Pick<OwnRows<R>, "fields" | "lists"> {
  /** Those of the fields that the list tells, too: no other record is loaded. */
  listed?: readonly string[];
}

export class NewRecords<R extends { id?: Maybe<string> }> {
  /** What the list held when the form opened; undefined if it couldn't be loaded. */
  private before?: readonly R[];

  constructor(
    private readonly list: () => Promise<readonly R[]>,
    private readonly load: (id: string) => Promise<Maybe<R>>,
  ) {}

  /** Call it when the form opens. */
  async remember(): Promise<void> {
    this.before = await this.list().catch(() => undefined);
  }

  async find(lost: LostSaves<R>, { fields, lists, listed = [] }: Settings<R>): Promise<R | undefined> {
    const { before } = this;
    if (!lost.any || !before) return undefined;
    for (const row of (await unlessRefused(this.list())) ?? []) {
      const { id } = row;
      if (!id || before.some((one) => one.id === id) || !lost.hasStored(row, { fields: listed })) continue;
      const stored = await unlessRefused(this.load(id));
      if (stored && lost.hasStored(stored, { fields, lists })) return stored;
    }
    return undefined;
  }
}

/** Who may not look for the record has to be able to save it all the same. */
export const unlessRefused = <T>(reply: Promise<T>): Promise<Maybe<T>> =>
  reply.catch((failure) => {
    if (isRefusal(failure)) return undefined;
    throw failure;
  });
