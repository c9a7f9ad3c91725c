import { NetId, RoomType } from "#protocol/const";
import type { Points, Table } from "#server/game";
import { type ZipaiMatchResult, type ZipaiPlayerResult, Reason } from "../../shared/zipai/messages";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import type { ZipaiSeat } from "../../shared/zipai/seat";
import { type Bet, Bets } from "../../shared/zipai/server/bets";
import { ZipaiPlay } from "../../shared/zipai/server/zipai-play";
import { PAOHUZI_COLUMNS } from "../rules/columns";
import { type RoundResult, resultOf } from "../rules/result";
import type { PaohuziRoom } from "../rules/room";
import { settled } from "../rules/scoring";
import { Answer, birdBet, piaoBet } from "./bets";

/** How the match has gone for a seat. */
interface Tally {
  xi: number;
  /** how often others have won with its cards */
  discards: number;
  points: number[];
}

/** A room of any Paohuzi variant. */
export class Paohuzi extends ZipaiPlay {
  /** 打鸟 holds for the whole match. */
  #birds: Bets | null = null;
  readonly #tallies: Tally[];
  #drawn = 0;
  #drawnInRow = 0;
  #winner: number | null = null;

  constructor(
    table: Table,
    private readonly rules: PaohuziRoom,
  ) {
    super(table, rules.terms);
    this.#tallies = Array.from({ length: rules.terms.players }, () => ({ xi: 0, discards: 0, points: [] }));
  }

  protected firstBanker(): number {
    const { players } = this.terms;
    return this.rules.startsAnywhere ? Math.floor(this.table.random() * players) : 0;
  }

  protected nextBets(): Bets | null {
    const { bird, piao } = this.rules;
    if (bird && !this.#birds) {
      this.#birds = new Bets(this.table, birdBet);
      return this.#birds;
    }
    return piao ? new Bets(this.table, piaoBet(piao)) : null;
  }

  /** What each seat has bet. */
  #stakes(bets: Bets | null, stake = 0): number[] {
    return this.#tallies.map((_, seat) => (bets?.choices[seat] === Answer.YES ? stake : 0));
  }

  protected finish(round: ZipaiRound): void {
    const { table, rules } = this;
    const result = resultOf(rules, round, {
      drawn: this.#drawnInRow,
      winner: this.#winner,
      piao: this.#stakes(this.bets, rules.piao),
    });
    this.#count(round, result);
    if (this.#isDecided(result.points)) table.endMatch();
    const gains = table.endRound(result.points);
    for (const [seat, tally] of this.#tallies.entries()) tally.points.push(gains[seat]!);

    const isGold = table.type === RoomType.gold;
    const more = table.isLastRound && !isGold ? this.#settle() : null;
    const { win } = round;
    table.tell(NetId.S2C_PHZ_HU, {
      ...(win && { id: win.seat + 1, card: win.card, provider: win.by + 1 }),
      reason: win ? Reason.HU : Reason.DRAWN,
      fangpao_index: result.discarder === undefined ? -1 : result.discarder + 1,
      result: table.seats().map(({ chair }) => this.#playerResult(chair, round, result, gains)),
      left_cards: round.deck,
      ...(rules.xing === 1 && result.xing && { xing_cards: [result.xing.card] }),
      ...(result.climbs && { papoScore: 2 }),
      ...(isGold && { add_gold: gains }),
      ...(more && { gameresult: this.#matchResult(more) }),
    });
  }

  #count(round: ZipaiRound, { hand, score, discarder }: RoundResult): void {
    const { win, banker } = round;
    this.#winner = win?.seat ?? null;
    this.banker = win?.seat ?? round.next(banker);
    if (!win) {
      this.#drawn++;
      this.#drawnInRow++;
      return;
    }
    this.#drawnInRow = 0;
    this.#tallies[win.seat]!.xi += this.rules.scoring.tun ? hand!.xi : score!.points;
    if (discarder !== undefined) this.#tallies[discarder]!.discards++;
  }

  /** Whether the match ends with this round, however many were agreed. */
  #isDecided(points: Points): boolean {
    const { lastXi, lastPoints, mostDrawn } = this.rules;
    if (this.table.type === RoomType.gold) return false;
    const most = Math.max(...this.table.seats().map(({ chair, score }) => score + points[chair - 1]!));
    return (
      (!!mostDrawn && this.#drawn >= mostDrawn) ||
      (!!lastPoints && most >= lastPoints) ||
      (!!lastXi && this.#tallies.some(({ xi }) => xi >= lastXi))
    );
  }

  /** Pays what the end of the match brings on top. */
  #settle(): Points {
    const { settlement, bird } = this.rules;
    const totals = this.table.seats().map(({ score }) => score);
    return this.table.pay(settled(totals, { ...settlement, birds: this.#stakes(this.#birds, bird) }));
  }

  #playerResult(chair: number, round: ZipaiRound, result: RoundResult, gains: Points): ZipaiPlayerResult {
    const { win, seats } = round;
    const { hand, score, xing } = result;
    const base = { ...this.#inResult(chair), points: result.points[chair - 1]! };
    const total = this.table.type === RoomType.gold ? gains[chair - 1]! : base.score;
    if (win?.seat !== chair - 1) return { ...base, score: total, ...this.#shown(seats[chair - 1]!) };
    return {
      ...{ ...base, score: total },
      allcards: { groups: win.hu.melds },
      handgroups: win.hu.groups,
      hu_log: score!.names,
      cards_xi: hand!.xi,
      fan_count: score!.fan,
      tun_count: score!.tun,
      ...(xing && { fanxin_log: [xing] }),
    };
  }

  #inResult(chair: number) {
    const { uid, name, head, score } = this.table.seat(chair);
    return { index: chair, uid, name, head, score };
  }

  /** The cards of who hasn't won. */
  #shown({ hand, melds }: ZipaiSeat): Pick<ZipaiPlayerResult, "allcards" | "handgroups"> {
    const columns = PAOHUZI_COLUMNS.group(hand);
    return { allcards: { groups: melds }, handgroups: columns.map((cards) => ({ cards })) };
  }

  #matchResult(more: Points): ZipaiMatchResult[] {
    return this.table.seats().map(({ chair, uid, score }) => {
      const { xi, discards, points } = this.#tallies[chair - 1]!;
      return {
        ...{ index: chair, uid, score, zong_hu_xi: xi, dianpao_count: discards, points_list: points },
        is_da_niao: Number(this.#birds?.choices[chair - 1] === Answer.YES),
        more_points: more[chair - 1] ?? 0,
      };
    });
  }

  override seat(chair: number, viewer: number) {
    const choice = (bets: Bets | null, bet: Bet["field"]) =>
      bets?.bet.field === bet ? bets.choices[chair - 1]! : 0;
    return {
      ...super.seat(chair, viewer),
      is_daniao: choice(this.#birds, "daniao"),
      is_piao: choice(this.bets, "is_piao"),
    };
  }

  dismissed(): void {
    const { round, table } = this;
    const nothing = { melds: [], hand: [] };
    table.tell(NetId.S2C_PHZ_HU, {
      reason: Reason.DISMISSED,
      fangpao_index: -1,
      result: table.seats().map(({ chair }) => ({
        ...this.#inResult(chair),
        ...{ points: 0, ...this.#shown(round?.seats[chair - 1] ?? nothing) },
      })),
      left_cards: round?.deck ?? [],
      gameresult: this.#matchResult([]),
    });
  }
}
