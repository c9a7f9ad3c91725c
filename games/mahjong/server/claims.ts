import { isChi } from "../rules/melds";
import { MahjongOperationType as Op } from "../rules/operations";
import type { Offer } from "../rules/seat";

export interface Claim {
  seat: number;
  offer: Offer;
}

/** A win comes before a peng or gang, and that before a run. */
const weightOf = ({ action_id }: Offer): number =>
  action_id === Op.WIK_CHI_HU ? 3 : isChi(action_id) ? 1 : 2;

/** Several seats may want the same tile: who gets it. */
export class Claims {
  readonly #answers = new Map<number, Offer | null>();

  /** `from` has given the tile. Of equal claims the next seat's comes first, but `severalWin` lets all wins stand. */
  constructor(
    private readonly offers: ReadonlyMap<number, readonly Offer[]>,
    private readonly from: number,
    private readonly players: number,
    private readonly severalWin: boolean,
  ) {}

  answer(seat: number, offer: Offer | null): void {
    this.#answers.set(seat, offer);
  }

  /** The claims that are granted, or nothing while somebody still thinks who might come before them. */
  get granted(): Claim[] | undefined {
    const claims = [...this.#answers].flatMap(([seat, offer]) => (offer ? { seat, offer } : []));
    claims.sort((a, b) => this.#rank(b) - this.#rank(a));
    const [best] = claims;
    const wins = this.severalWin ? claims.filter(({ offer }) => weightOf(offer) === 3) : [];
    for (const [seat, offers] of this.offers) {
      if (this.#answers.has(seat)) continue;
      const mayWin = this.severalWin && offers.some((offer) => weightOf(offer) === 3);
      if (!best || mayWin || offers.some((offer) => this.#rank({ seat, offer }) > this.#rank(best)))
        return undefined;
    }
    return wins.length > 0 ? wins : claims.slice(0, 1);
  }

  #rank({ seat, offer }: Claim): number {
    return weightOf(offer) * this.players - ((seat - this.from + this.players) % this.players);
  }
}
