import { NO_SUIT, type SdhPlay } from "../messages";
import { missingSuits, type Round, seatOf, suitNow, TRUMPS } from "../rules/round";

/** What each play tells of its player's suits; in rooms with 报副留守 also what players have to say of them. */
export class KeptSuits {
  /** by seat: the suit that a player without trumps has said to keep */
  readonly suits: (number | null)[];

  constructor(players: number) {
    this.suits = Array.from({ length: players }, () => null);
  }

  /** Whoever is next has run out of trumps, and says with the play which suit they keep. */
  hasToSay(round: Round): boolean {
    const seat = seatOf(round);
    return (
      round.order.room.tellsSuits &&
      seat !== round.banker &&
      missingSuits(round)[seat]!.has(TRUMPS) &&
      this.suits[seat] === null
    );
  }

  /** The seat that is next before the play makes it; `suit` is what the player says to keep, if they have to. */
  tell(
    before: Round,
    after: Round,
    suit: number,
  ): Pick<SdhPlay, "color_lap" | "shou_color" | "banker_bao_fu"> {
    const seat = seatOf(before);
    const known = missingSuits(before)[seat]!;
    const missing = [...missingSuits(after)[seat]!].find((one) => !known.has(one));
    const hasToSay = this.hasToSay(before);
    if (hasToSay) {
      const holds = before.hands[seat]!.some((card) => suitNow(before.order, card) === suit);
      this.suits[seat] = holds ? suit : NO_SUIT;
    }
    const sideCards = this.sideCards(after);
    return {
      ...(missing !== undefined && { color_lap: missing }),
      ...(hasToSay && { shou_color: this.suits[seat]! }),
      ...(sideCards !== undefined && { banker_bao_fu: sideCards }),
    };
  }

  /** How many side cards the banker has, once somebody has named a suit. */
  sideCards({ order, hands, banker }: Round): number | undefined {
    if (this.suits.every((suit) => suit === null)) return undefined;
    return hands[banker]!.filter((card) => suitNow(order, card) !== TRUMPS).length;
  }
}
