/** Puts another SKU in a cart line's place, once, even if an answer gets lost. */
import { type CartItem, type CartLine, getCartLines, replaceLine } from "#areas/ordering/cart/cartCalls";
import { CHANGED_MEANWHILE, LostSaves } from "#core/lostSaves";
import { ServiceError } from "#core/service";

export class SkuReplacement {
  private readonly lost = new LostSaves<CartItem>();

  /** `before` is the cart when the line was chosen. */
  constructor(
    private readonly line: CartLine,
    private readonly before: readonly CartLine[],
  ) {}

  async send(item: CartItem): Promise<void> {
    const target = this.lost.any ? await this.findTarget() : this.line;
    await this.lost.send(item, (sent) => replaceLine(target.id, sent));
  }

  /** The line itself, or the one that an earlier try has put in its place. */
  private async findTarget(): Promise<CartLine> {
    const lines = await getCartLines();
    const target =
      lines.find(({ id }) => id === this.line.id) ??
      this.lost.find(lines, { fields: ["iSKUId", "iQuantity"], before: this.before });
    if (!target) throw new ServiceError("business", { message: CHANGED_MEANWHILE });
    return target;
  }
}
