/*
 * Runs the rounds of the test game on the server: each chair gets three cards and lays one in
 * turn, and the best card wins from all the others. `deal` asks chair 1, each accepted card asks
 * the next chair, and the last one ends the round. Hands and played cards are ordered by chair, so
 * index 0 belongs to chair 1.
 */
import type { ParamsOf } from "#games/shared/options/table";
import { pack52 } from "#games/shared/poker/cards";
import { RoomType } from "#protocol/const";
import type { Answer, RunningGame, ServerGame, Table } from "#server/game";
import { Refusal, whole } from "#server/read";
import { TEST_GAMES, TestGame } from "../family";
import { HighCardId } from "./messages";
import type { highCardOptions } from "./options";
import "./options";

type Params = ParamsOf<typeof highCardOptions>;

const HAND = 3;

export const highCard: ServerGame<Params> = {
  mainType: TEST_GAMES,
  subTypes: [TestGame.HIGH_CARD],
  players: [4, 2, 3],
  gold: () => ({ players: 3, params: {} }),
  open: (table) => new HighCard(table),
};

export class HighCard implements RunningGame {
  #hands: number[][] = [];
  #played: number[] = [];

  constructor(private readonly table: Table<Params>) {}

  deal(): void {
    const deck = this.table.shuffled(pack52());
    // Each seat takes the next three cards of the deck: chair 2 (i = 1) gets those at 3 to 5.
    this.#hands = this.table.seats().map((_, i) => deck.slice(i * HAND, (i + 1) * HAND));
    this.#played = [];
    this.table.record();
    this.table.tellEach(HighCardId.DEAL, (chair) => ({
      cards: [...this.#hands[chair - 1]!],
      seconds: this.table.seconds,
    }));
    this.table.ask(1);
  }

  readonly moves = {
    // The card is looked for in the hand before anything changes, so a refused move leaves hand
    // and turn as they were.
    [HighCardId.PLAY]: (chair: number, request: { card?: unknown }) => {
      const hand = this.#hands[chair - 1]!;
      const card = whole(request.card);
      if (!hand.includes(card)) throw new Refusal("您没有这张牌");
      hand.splice(hand.indexOf(card), 1);
      this.#played.push(card);
      this.table.tell(HighCardId.PLAYED, { index: chair, card, seconds: this.table.seconds });
      if (chair < this.#hands.length) this.table.ask(chair + 1);
      else this.#finish();
    },
  };

  choose(chair: number): Answer {
    return [HighCardId.PLAY, { card: Math.max(...this.#hands[chair - 1]!) }];
  }

  /**
   * Viewers of another chair get an empty hand, and so does the player before the first deal. The
   * copy keeps the reply apart from the hand that later moves splice.
   */
  seat(chair: number, viewer: number) {
    return { hand_cards: chair === viewer ? [...(this.#hands[chair - 1] ?? [])] : [] };
  }

  more() {
    const { table } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    // Without a chair that is asked, the seconds are 0.
    return { played: [...this.#played], seconds: asked ? table.asked(asked.chair)!.secondsLeft : 0 };
  }

  dismissed(): void {
    const { results } = this.table;
    this.table.tell(HighCardId.MATCH_END, { scores: this.#scores, rounds: results });
  }

  get #scores(): number[] {
    return this.table.seats().map(({ score }) => score);
  }

  #finish(): void {
    const { low_wins, double } = this.table.options.params;
    const best = this.#played.indexOf((low_wins ? Math.min : Math.max)(...this.#played));
    const stake = double ? 2 : 1;
    // The points add up to zero: with three players, double stakes and the best card from chair 2,
    // they are -2, 4, -2.
    const points = this.#played.map((_, i) => stake * (i === best ? this.#played.length - 1 : -1));
    const gains = this.table.endRound(points);
    const { isLastRound: isOver, type } = this.table;
    // `#scores` is read after `endRound` has taken the points, so the order of these lines
    // matters.
    this.table.tell(HighCardId.ROUND_END, { gains, scores: this.#scores, isOver });
    if (isOver && type === RoomType.srf) this.dismissed();
  }
}
