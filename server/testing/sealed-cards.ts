import { TEST_GAMES, TestGame } from "../../tests/family";
import type { Answer, Points, RunningGame, ServerGame, Table } from "../game";
import { Refusal, whole } from "../read";

/** The requests and messages, by what they mean here. */
export const Sealed = {
  START: "sc00",
  HAND: "sc01",
  LAY: "sc02",
  LAID: "sc03",
  OFFER: "sc04",
  DARE: "sc05",
  RESULT: "sc06",
} as const;

declare module "#protocol/bodies" {
  interface Bodies {
    [Sealed.START]: object;
    [Sealed.HAND]: { cards: readonly number[]; opt_time: number };
    [Sealed.LAY]: { card: number };
    [Sealed.LAID]: { cards: readonly number[]; gains: Points };
    [Sealed.OFFER]: { action_flag: number; opt_time: number };
    [Sealed.DARE]: { action: number; action_flag?: number };
    [Sealed.RESULT]: { gains?: Points; isOver: boolean };
  }
}

/**
 * A game without turns. Everybody lays down one of three cards at once, and the highest takes a point from each of the
 * others at once. They may dare the winner: whoever has the higher card left takes two points more. In the end the
 * owner gets a point for the tea. Two players are enough; others may come at any time.
 */
export const sealedCards: ServerGame<{ total_time?: number }> = {
  mainType: TEST_GAMES,
  subTypes: [TestGame.SEALED_CARDS],
  players: [4, 2, 3, 5, 6],
  fewest: 2,
  prompts: { messages: [Sealed.HAND, Sealed.OFFER], seconds: "opt_time", number: "action_flag" },
  check(options) {
    options.seconds = 30;
    options.minutes = options.params.total_time ?? 0;
  },
  gold: () => ({ players: 3, rounds: 2, params: {} }),
  open: (table) => new SealedCards(table),
};

const HAND = 3;

export class SealedCards implements RunningGame {
  /** By chair. Whoever sits down in the middle of a round has none. */
  #hands = new Map<number, number[]>();
  #laid = new Map<number, number>();
  #winner = 0;
  #dares: number[] = [];

  constructor(private readonly table: Table) {}

  readonly between = { [Sealed.START]: (chair: number) => this.table.ready(chair) };

  deal(): void {
    const { table } = this;
    const deck = table.shuffled(Array.from({ length: 52 }, (_, i) => i + 1));
    this.#hands = new Map(table.seats().map(({ chair }, i) => [chair, deck.slice(i * HAND, (i + 1) * HAND)]));
    this.#laid.clear();
    this.#dares = [];
    table.record();
    for (const [chair, cards] of this.#hands) {
      table.ask(chair, { moves: [Sealed.LAY] });
      table.tellOne(chair, Sealed.HAND, { cards, opt_time: table.seconds });
    }
  }

  readonly moves = {
    [Sealed.LAY]: (chair: number, { card }: { card?: unknown }) => {
      const hand = this.#hands.get(chair)!;
      const at = hand.indexOf(whole(card));
      if (at < 0) throw new Refusal("您没有这张牌");
      this.#laid.set(chair, hand.splice(at, 1)[0]!);
      if (this.#laid.size === this.#hands.size) this.#compare();
    },
    [Sealed.DARE]: (chair: number, { action }: { action?: unknown }) => {
      if (whole(action, 0, 1)) this.#dares.push(chair);
      if (![...this.#hands.keys()].some((other) => this.table.asked(other))) this.#finish();
    },
  };

  choose(chair: number): Answer {
    const asked = this.table.asked(chair)!;
    if (asked.moves.includes(Sealed.LAY)) return [Sealed.LAY, { card: Math.max(...this.#hands.get(chair)!) }];
    return [Sealed.DARE, { action: Number(this.#best(chair) > 40), action_flag: asked.number }];
  }

  plain(chair: number): Answer {
    const lays = this.table.asked(chair)!.moves.includes(Sealed.LAY);
    return lays ? [Sealed.LAY, { card: this.#hands.get(chair)![0] }] : [Sealed.DARE, { action: 0 }];
  }

  dismissed(): void {
    this.table.tell(Sealed.RESULT, { isOver: true });
  }

  #compare(): void {
    const { table } = this;
    [this.#winner] = [...this.#laid].reduce((best, one) => (one[1] > best[1] ? one : best));
    const gains = table.pay(this.#points([...this.#hands.keys()], 1));
    table.tell(Sealed.LAID, { cards: [...this.#laid.values()], gains });
    for (const chair of this.#hands.keys()) {
      if (chair === this.#winner) continue;
      const action_flag = table.ask(chair, { moves: [Sealed.DARE], seconds: 10 });
      table.tellOne(chair, Sealed.OFFER, { action_flag, opt_time: 10 });
    }
  }

  #finish(): void {
    const lost = this.#dares.filter((chair) => this.#best(chair) < this.#best(this.#winner));
    const won = this.#dares.filter((chair) => !lost.includes(chair));
    const [taken, given] = [this.#points(lost, 2), this.#points(won, -2)];
    const gains = this.table.endRound(taken.map((points, i) => points + given[i]!));
    if (this.table.isLastRound) this.table.pay([1]);
    this.table.tell(Sealed.RESULT, { gains, isOver: this.table.isLastRound });
  }

  #best(chair: number): number {
    return Math.max(...this.#hands.get(chair)!);
  }

  /** The winner takes as many points from each of these chairs. */
  #points(chairs: readonly number[], each: number): Points {
    const others = chairs.filter((chair) => chair !== this.#winner);
    return Array.from({ length: this.table.options.players }, (_, i) => {
      if (i + 1 === this.#winner) return each * others.length;
      return others.includes(i + 1) ? -each : 0;
    });
  }
}
