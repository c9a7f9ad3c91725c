/*
 * Runs the table of a room on top of the shared ZipaiPlay, adding what Paohuzi and WHZ need: bets,
 * the choice of the banker, scoring and the end of a match. A round begins with nextBets and ends
 * in finish, which works out the result, updates the counts, pays, and tells everybody. #match
 * holds what later rounds depend on, so the order of steps in finish matters: the result needs the
 * counts from before the round, and the check for the match's end needs them after it. Seats count
 * from 0, chairs and ids in messages from 1.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Points, Table } from "#server/game";
import { CardGroupType } from "../../shared/zipai/codes";
import type { ZipaiCardGroup } from "../../shared/zipai/groups";
import {
  Reason,
  type ZipaiMatchResult,
  type ZipaiPlayerResult,
  type ZipaiSeatRecord,
} from "../../shared/zipai/messages";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import { Bets, type Choices } from "../../shared/zipai/server/bets";
import { WEIGHTS, type Weights } from "../../shared/zipai/server/hand-value";
import { ZipaiPlay } from "../../shared/zipai/server/zipai-play";
import { PAOHUZI_COLUMNS, WHZ_COLUMNS } from "../rules/columns";
import { type RoundResult, resultOf } from "../rules/result";
import type { PaohuziRoom } from "../rules/room";
import { settled } from "../rules/scoring";
import { Answer, birdBet, piaoBet } from "./bets";

/** Where groups are counted, nearly each of them must bring its hu-xi. */
const WHZ_WEIGHTS: Weights = { ...WEIGHTS, needed: 4, equal: 0.15 };
/** In 益阳歪胡子 some groups bring many. */
const YIYANG_WEIGHTS: Weights = { ...WHZ_WEIGHTS, needed: 1 };

/** What the bots of a room go by. */
export function weightsOf({ terms: { rules } }: PaohuziRoom): Weights {
  // Rooms that keep triples get the usual weights. Among the others, a wei worth more than 1 hu-xi
  // is what tells apart the variant in which some groups bring many.
  if (rules.keepsTriples) return WEIGHTS;
  return rules.xi(CardGroupType.T_WEI, 1) > 1 ? YIYANG_WEIGHTS : WHZ_WEIGHTS;
}

/** How a room's players sort their hands. */
export const columnsOf = ({ terms: { rules } }: PaohuziRoom) =>
  rules.keepsTriples ? PAOHUZI_COLUMNS : WHZ_COLUMNS;

/** A room of any variant of Paohuzi or WHZ. */
export class Paohuzi extends ZipaiPlay {
  /** What goes on from round to round. */
  readonly #match: {
    /** 打鸟 holds for the whole match: what each seat has chosen, once they were asked. */
    birds: Choices | null;
    /** How many rounds nobody has won, in all and since the last win. */
    drawn: number;
    drawnInRow: number;
    /**
     * The seat that won the round before, or null if that round was drawn or there was none.
     */
    lastWinner: number | null;
  };

  constructor(
    table: Table,
    private readonly rules: PaohuziRoom,
  ) {
    super(table, rules.terms, { hints: true, tellsPayments: true, sorted: columnsOf(rules).group });
    this.#match = table.memory({ birds: null, drawn: 0, drawnInRow: 0, lastWinner: null });
  }

  /**
   * The random number is below 1, so the seat lies between 0 and players - 1. Other rooms begin
   * with seat 0.
   */
  protected firstBanker(): number {
    return this.rules.startsAnywhere ? Math.floor(this.table.random() * this.terms.players) : 0;
  }

  /**
   * Gives the question to be asked before a round, or null for none. Since birds is set as soon as
   * the bet is made, 打鸟 comes up once in a match. It returns first, so a room with both bets would
   * not ask for 飘 in that round.
   */
  protected nextBets(): Bets | null {
    const { bird, piao } = this.rules;
    if (bird && !this.#match.birds) {
      const bets = new Bets(this.table, birdBet);
      this.#match.birds = bets.choices;
      return bets;
    }
    return piao ? new Bets(this.table, piaoBet(piao)) : null;
  }

  /** What each seat has bet. */
  #stakes(choices: Choices | null | undefined, stake = 0): number[] {
    // Seats that declined, haven't answered or were never asked stake 0. With a stake of 30, the
    // answers YES and NO give 30 and 0.
    return this.table.seats().map((_, seat) => (choices?.[seat] === Answer.YES ? stake : 0));
  }

  protected finish(round: ZipaiRound): void {
    const { table, rules } = this;
    // Must come before #count, which overwrites the draws in a row and the last winner that the
    // scoring asks for.
    const result = resultOf(rules, round, {
      drawn: this.#match.drawnInRow,
      winner: this.#match.lastWinner,
      piao: this.#stakes(this.bets?.choices, rules.piao),
    });
    // Has to precede #isDecided, so that a draw or the hu-xi of this very round can end the match.
    this.#count(round, result);
    const isGold = table.type === RoomType.gold;
    // Asked before endRound, because #isDecided adds this round's points to the scores itself.
    if (!isGold && this.#isDecided(result.points)) table.endMatch();
    const { gains, tempPoints } = this.endRound(result.points);
    // Gold rooms settle nothing beyond the round. Where more stays null, the message has no
    // gameresult.
    const more = table.isLastRound && !isGold ? this.settle() : null;
    const { win } = round;
    table.tell(NetId.S2C_PHZ_HU, {
      ...(win && { id: win.seat + 1, card: win.card, provider: win.by + 1 }),
      reason: win ? Reason.HU : Reason.DRAWN,
      fangpao_index: result.discarder === undefined ? -1 : result.discarder + 1,
      result: table.seats().map(({ chair }) => ({
        ...this.playerResult(chair, gains, round.seats[chair - 1]),
        ...(result.xi?.[chair - 1] && { cards_xi: result.xi[chair - 1] }),
        ...(win?.seat === chair - 1 && winnersPart(round, result)),
      })),
      left_cards: round.deck,
      ...(rules.xing === 1 && result.xing && { xing_cards: [result.xing.card] }),
      ...(result.climbs && { papoScore: 2 }),
      ...(rules.pays && {
        tempPoints,
        all_ti_long_cards: round.seats.map(({ melds }) => paidCards(rules, melds)),
      }),
      ...(isGold && { add_gold: gains }),
      ...(more && { gameresult: this.matchResult(more) }),
    });
  }

  #count(round: ZipaiRound, { xi, discarder }: RoundResult): void {
    const { win, banker } = round;
    const match = this.#match;
    match.lastWinner = win?.seat ?? null;
    // The winner is the next banker; after a draw it is the seat that follows the present one.
    this.next.banker = win?.seat ?? round.next(banker);
    if (!win) {
      match.drawn++;
      match.drawnInRow++;
      return;
    }
    // Only the row of draws ends with a win. The count of all draws goes on, as mostDrawn is
    // measured against it.
    match.drawnInRow = 0;
    this.tallies.countWin(win.seat, xi!, discarder, win.seat === banker);
  }

  /** Whether the match ends with this round, however many were agreed. */
  #isDecided(points: Points): boolean {
    // A limit that is 0 or missing is switched off. A room with none of the three never ends early
    // by this method.
    const { lastXi, lastPoints, mostDrawn } = this.rules;
    // The scores don't hold this round's points yet: 90 and a win of 12 already reach a lastPoints
    // of 100.
    const most = Math.max(...this.table.seats().map(({ chair, score }) => score + points[chair - 1]!));
    return (
      (!!mostDrawn && this.#match.drawn >= mostDrawn) ||
      (!!lastPoints && most >= lastPoints) ||
      (!!lastXi && this.tallies.mostXi >= lastXi)
    );
  }

  /** However the match ends: some rooms have no other end than a vote. */
  protected override settle(): Points {
    // Works on the total scores, and pays the difference through the table. Without a bird bet the
    // stakes are all 0.
    const { settlement, bird } = this.rules;
    const totals = this.table.seats().map(({ score }) => score);
    return this.table.pay(settled(totals, { ...settlement, birds: this.#stakes(this.#match.birds, bird) }));
  }

  protected override matchResult(more?: Points): ZipaiMatchResult[] {
    return super.matchResult(more).map((result, seat) => ({
      ...result,
      is_da_niao: Number(this.#match.birds?.[seat] === Answer.YES),
    }));
  }

  /**
   * is_daniao is 0 until the seat has chosen, then 1 for yes or 2 for no. is_piao is 0 in rooms
   * without that bet and while no bet is there to look up.
   */
  override seat(chair: number, viewer: number): Partial<ZipaiSeatRecord> {
    return {
      ...super.seat(chair, viewer),
      is_daniao: this.#match.birds?.[chair - 1] ?? 0,
      is_piao: (this.rules.piao && this.bets?.of(chair - 1)) || 0,
    };
  }
}

/** A card of each group that was paid at once. */
const paidCards = ({ pays }: PaohuziRoom, melds: readonly ZipaiCardGroup[]): number[] =>
  melds.filter(({ typ }) => pays?.[typ]).map(({ cards }) => cards[0]!);

/**
 * Called only for the seat that won, which is why win, hand and score are taken as present. finish
 * spreads it last, so its cards_xi replaces the one set from result.xi.
 */
function winnersPart({ win }: ZipaiRound, { hand, score, xing }: RoundResult): Partial<ZipaiPlayerResult> {
  return {
    allcards: { groups: win!.hu.melds },
    handgroups: win!.hu.groups,
    hu_log: score!.names,
    cards_xi: hand!.xi,
    fan_count: score!.fan,
    tun_count: score!.tun,
    ...(xing && { fanxin_log: [xing] }),
  };
}
