import { pack52 } from "#games/shared/poker/cards";
import { MainIDGame, NetId, RoomType, THLSubGame } from "#protocol/const";
import type { Answer, RunningGame, ServerGame, Table } from "#server/game";
import { Refusal, whole } from "#server/read";
import "./messages";

const HAND = 3;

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

export class HighCard implements RunningGame {
  #hands: number[][] = [];
  #played: number[] = [];

  constructor(private readonly table: Table) {}

  deal(): void {
    const deck = this.table.shuffled(pack52());
    this.#hands = this.table.seats().map((_, i) => deck.slice(i * HAND, (i + 1) * HAND));
    this.#played = [];
    this.table.record();
    this.table.tellEach(NetId.S2C_TONGHUALE_DEAL, (chair) => ({
      cards: [...this.#hands[chair - 1]!],
      seconds: this.table.seconds,
    }));
    this.table.ask(1);
  }

  readonly moves = {
    [NetId.C2S_TONGHUALE_OUT_CARD]: (chair: number, request: { card?: unknown }) => {
      const hand = this.#hands[chair - 1]!;
      const card = whole(request.card);
      if (!hand.includes(card)) throw new Refusal("您没有这张牌");
      hand.splice(hand.indexOf(card), 1);
      this.#played.push(card);
      this.table.tell(NetId.S2C_TONGHUALE_OUT_CARD, { index: chair, card, seconds: this.table.seconds });
      if (chair < this.#hands.length) this.table.ask(chair + 1);
      else this.#finish();
    },
  };

  choose(chair: number): Answer {
    return [NetId.C2S_TONGHUALE_OUT_CARD, { card: Math.max(...this.#hands[chair - 1]!) }];
  }

  seat(chair: number, viewer: number) {
    return { hand_cards: chair === viewer ? [...(this.#hands[chair - 1] ?? [])] : [] };
  }

  more() {
    const { table } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    return { played: [...this.#played], seconds: asked ? table.asked(asked.chair)!.secondsLeft : 0 };
  }

  dismissed(): void {
    const { results } = this.table;
    this.table.tell(NetId.S2C_TONGHUALE_GAME_TOTAL_END, { scores: this.#scores, rounds: results });
  }

  get #scores(): number[] {
    return this.table.seats().map(({ score }) => score);
  }

  #finish(): void {
    const best = this.#played.indexOf(Math.max(...this.#played));
    const points = this.#played.map((_, i) => (i === best ? this.#played.length - 1 : -1));
    const gains = this.table.endRound(points);
    const { isLastRound: isOver, type } = this.table;
    this.table.tell(NetId.S2C_TONGHUALE_GAME_ROUND_END, { gains, scores: this.#scores, isOver });
    if (isOver && type === RoomType.srf) this.dismissed();
  }
}
