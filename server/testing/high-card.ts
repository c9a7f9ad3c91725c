/*
 * A small game that drives a table through whole rounds. A deal hands out the cards and asks chair
 * 1; each card played asks the next chair, and the last one settles the round through the table.
 * The hands and the cards played are all its state, and both are replaced at each deal.
 */
import { MainIDGame, NetId, THLSubGame } from "#protocol/const";
import type { Play, ServerGame, Table } from "../game";
import { Refusal, whole } from "../read";

/**
 * The smallest game there is: everybody has three cards and plays one of them in turn; the highest card takes a point
 * from each of the others. No two cards are alike.
 */
export const highCard: ServerGame = {
  mainType: MainIDGame.GT_THL,
  subTypes: [THLSubGame.THL],
  players: [4, 2, 3],
  check({ params }) {
    if (params.wild) throw new Refusal("不支持百搭");
  },
  gold: () => ({ players: 3, params: {} }),
  open: (table) => new HighCard(table),
};

const HAND = 3;

export class HighCard implements Play {
  #hands: number[][] = [];
  /**
   * In order of chairs, since chair 1 begins and each asks the next: index 0 is chair 1's card.
   */
  #played: number[] = [];

  constructor(private readonly table: Table) {}

  deal(): void {
    const deck = this.table.shuffled(Array.from({ length: 52 }, (_, i) => i + 1));
    // Chair 2 has index 1 and gets the cards at 3 to 5 of the deck.
    this.#hands = this.table.seats().map((_, i) => deck.slice(i * HAND, (i + 1) * HAND));
    this.#played = [];
    this.table.record();
    this.table.tellEach(NetId.S2C_TONGHUALE_DEAL, (chair) => ({ cards: this.#hands[chair - 1] }));
    this.table.ask(1);
  }

  readonly moves = {
    [NetId.C2S_TONGHUALE_OUT_CARD]: (chair: number, { card }: { card?: unknown }) => {
      const hand = this.#hands[chair - 1]!;
      const at = hand.indexOf(whole(card));
      if (at < 0) throw new Refusal("您没有这张牌");
      this.#played.push(...hand.splice(at, 1));
      this.table.tell(NetId.S2C_TONGHUALE_OUT_CARD, { index: chair, card });
      if (chair < this.#hands.length) this.table.ask(chair + 1);
      else this.#finish();
    },
  };

  choose(chair: number): [typeof NetId.C2S_TONGHUALE_OUT_CARD, { card: number }] {
    return [NetId.C2S_TONGHUALE_OUT_CARD, { card: Math.max(...this.#hands[chair - 1]!) }];
  }

  seat(chair: number, viewer: number) {
    // Before the first deal there are no hands, so even the viewer's own is empty.
    return { hand_cards: chair === viewer ? (this.#hands[chair - 1] ?? []) : [] };
  }

  more() {
    return { played: this.#played };
  }

  dismissed(): void {
    this.table.tell(NetId.S2C_TONGHUALE_GAME_TOTAL_END, {
      scores: this.table.seats().map(({ score }) => score),
    });
  }

  #finish(): void {
    const best = this.#played.indexOf(Math.max(...this.#played));
    // Cards 7, 40 and 12 give -1, 2 and -1: the points add up to zero.
    const points = this.#played.map((_, i) => (i === best ? this.#played.length - 1 : -1));
    // Comes before the message: it may end the match when time is up, which isLastRound then
    // reflects.
    const gains = this.table.endRound(points);
    this.table.tell(NetId.S2C_TONGHUALE_GAME_ROUND_END, { gains, isOver: this.table.isLastRound });
  }
}
