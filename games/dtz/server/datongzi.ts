/*
 * Runs the rounds of a room on top of the shared trick play: it deals, lets moves through, settles
 * the round and then the match. Points are reckoned by side and spread to seats just before they
 * are told, which two private helpers do in either direction. The match record outlasts a round
 * and is added to when a round finishes; the next deal reads from it who begins, and the final
 * settlement reads the totals. Seats count from 0 here, while the chairs in messages count from 1.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Table, Thought } from "#server/game";
import { faceOf, pointsOf } from "../../shared/poker/cards";
import { companyOf } from "../../shared/poker/rules/sides";
import { TrickPlay } from "../../shared/poker/server/trick-play";
import {
  type DtzMatch,
  type DtzPlayReport,
  type DtzRoomRecord,
  type DtzScores,
  type DtzSeatRecord,
  dtzMessages,
  dtzTeams,
} from "../messages";
import { describePlay, type PlayOptions, readPlay } from "../rules/plays";
import { type DTZOptions, type DtzParams, dealOf, inTeams } from "../rules/room";
import { type DtzRound, deal, withRewards } from "../rules/round";
import {
  bothRewards,
  isMatchOver,
  noRewards,
  placesOf,
  pointsFromJokers,
  type Rewards,
  scoreMatch,
  scoreRound,
} from "../rules/scoring";
import { dtzRules } from "../rules/turn";

/** What a gold room's stake stands for. */
const POINTS_A_STAKE = 100;

/** The rounds of a room. Partners have the same points: a side is as a player who sits on two chairs. */
export class Datongzi extends TrickPlay<DtzRound, PlayOptions, typeof dtzMessages> {
  readonly #options: DTZOptions;
  readonly #players: number;
  readonly #areTeams: boolean;
  /** What the rounds before have brought, by side. */
  readonly #match: {
    totals: readonly number[];
    /** the part of them that comes from cards */
    cards: readonly number[];
    rewards: readonly Rewards[];
    /** who was out first, second ... in the last round */
    order: readonly number[];
  };

  constructor(table: Table<DtzParams>) {
    const { players, params: options } = table.options;
    const areTeams = inTeams(players, options);
    const company = companyOf(players, areTeams);
    // Teams and company are worked out in locals because nothing on this instance can be touched
    // before the base constructor has run.
    super(table, {
      messages: dtzMessages,
      company,
      rules: dtzRules,
      teams: areTeams ? dtzTeams : null,
      room: options,
    });
    this.#options = options;
    this.#players = players;
    this.#areTeams = areTeams;
    // One array of zeros serves both totals and cards. That works as long as they are replaced and
    // not written into, which is how a finished round updates them.
    const sides = Array.from({ length: areTeams ? 2 : players }, () => 0);
    this.#match = table.memory({
      totals: sides,
      cards: sides,
      rewards: sides.map(() => noRewards),
      order: [],
    });
  }

  /** What each side has of what its seats have. */
  #sides<T>(bySeat: readonly T[], add: (one: T, other: T) => T): T[] {
    // Partners sit opposite each other: seats with 10, 20, 30 and 40 become sides with 40 and 60.
    // Without teams a seat is its own side, and the result is a copy.
    return this.#areTeams ? [0, 1].map((side) => add(bySeat[side]!, bySeat[side + 2]!)) : [...bySeat];
  }
  /** Partners are told the same. */
  #bySeat<T>(sides: readonly T[]): T[] {
    // The remainder finds a seat's side: 40 and 60 for four players become 40, 60, 40, 60. With as
    // many sides as players it changes nothing.
    return Array.from({ length: this.#players }, (_, seat) => sides[seat % sides.length]!);
  }

  // --- a round ---

  protected override begin(): void {
    const { table } = this;
    const options = this.#options;
    // Whoever was out first in the last round begins. The order is empty before the first round
    // has finished, and the room's option sets it aside; -1 then calls for a random banker.
    const [first = -1] = options.suiJiZhuang ? [] : this.#match.order;
    const banker = first < 0 ? Math.floor(table.random() * this.#players) : first;
    const deck = table.shuffled(dealOf(this.#players, options).deck);
    const round = deal(deck, this.#players, banker, options);
    this.round = round;
    table.record();
    this.showDeal(round.hands);
    // Players are told their own cards and merely the number left in the stock.
    table.tellEach(NetId.S2C_DATONGZI_GAME_START, (chair) => ({
      cards: round.hands[chair - 1]!,
      host_id: banker + 1,
      cur_ju: table.round,
      paiDunLeftCardsCount: round.stock.length,
    }));
    this.askNext();
  }

  /**
   * A string refuses the move and is the reason given. The duty to beat is checked first, as it
   * concerns passes alone; rewards are added only to a round that has accepted the move.
   */
  protected override follow(round: DtzRound, cards: readonly number[]): DtzRound | string {
    if (cards.length === 0 && this.#mustBeat(round)) return "有牌必打，不能不出";
    const after = super.follow(round, cards);
    return typeof after === "string" ? after : withRewards(after, this.game.room);
  }

  /** 有牌必打: who can beat has to, and who can't has no choice either. */
  #mustBeat(round: DtzRound): boolean {
    return this.#options.youPaiBiDa === 1 && this.canBeat(round);
  }

  /**
   * Where passing is free this stays false even for a hand that can't beat, so the choice is left
   * to the player.
   */
  protected override hasToPass(round: DtzRound): boolean {
    return this.#options.youPaiBiDa === 1 && !this.canBeat(round);
  }

  protected override playDetails(_: DtzRound, cards: readonly number[]): Partial<DtzPlayReport> {
    const play = readPlay(cards, this.game.room);
    // Cards that don't read as a play add nothing to the report.
    return play ? { roundCardLogicType: describePlay(play) } : {};
  }

  protected override trickDetails(round: DtzRound): DtzScores {
    const points = this.#sides(round.taken.map(pointsOf), (one, other) => one + other);
    const rewards = this.#bySeat(this.#sides(round.rewards, bothRewards));
    // Despite its name the group score has one entry per seat, so partners appear with equal
    // points.
    return {
      group_score: this.#bySeat(points).map((points) => ({ round: points })),
      totalXiFen: rewards.map(({ xiFen }) => xiFen),
      totalTongZiFen: rewards.map(({ tongZiFen }) => tongZiFen),
    };
  }

  protected override finish(round: DtzRound): void {
    const { table } = this;
    const match = this.#match;
    const options = this.#options;
    const isGold = table.type === RoomType.gold;
    const plus = (one: number, other: number) => one + other;

    const order = placesOf(round);
    const end = scoreRound(round);
    const taken = this.#sides(end.cards, (one, other) => [...one, ...other]);
    const cards = taken.map(pointsOf);
    const places = this.#sides(end.places, plus);
    const rewards = this.#sides(round.rewards, bothRewards);
    // A side with 120 points in cards, 40 for places and 100 in rewards has 260 in this round.
    const totals = cards.map((points, side) => points + places[side]! + pointsFrom(rewards[side]!));
    match.order = order;
    match.totals = match.totals.map((before, side) => before + totals[side]!);
    match.cards = match.cards.map((before, side) => before + cards[side]!);
    match.rewards = match.rewards.map((before, side) => bothRewards(before, rewards[side]!));
    // This round's totals have to be in the match before it is asked whether the match is over,
    // and a match ended here must be known before the last round is looked up below.
    if (isMatchOver(match.totals, options)) table.endMatch();

    // The settlement for a match is used on this one round's totals; its result is by seat, unlike
    // the totals.
    const stakes = scoreMatch(totals, this.#players, options, order).shengFuFen;
    // Gold rooms pay in stakes, so 250 points are 2.5. Elsewhere partners are each credited with
    // the full total of their side.
    const gains = table.endRound(isGold ? stakes.map((all) => all / POINTS_A_STAKE) : this.#bySeat(totals));
    const is_last = table.isLastRound && !isGold;
    // Counts one face among all cards a side has taken and gives both partners the same number.
    const count = (face: number) =>
      this.#bySeat(taken.map((all) => all.filter((card) => faceOf(card) === face).length));
    const [fives, tens, kings] = [5, 10, 13].map(count);
    const bySeat = this.#bySeat(rewards);
    table.tell(NetId.S2C_DATONGZI_GAME_ROUND_END, {
      player_info: round.hands.map((leftCards, seat) => ({
        rank: order.indexOf(seat) + 1,
        cap5FenCount: fives![seat]!,
        cap10FenCount: tens![seat]!,
        capKFenCount: kings![seat]!,
        ex_score: end.places[seat]!,
        round_score: gains[seat]!,
        leftCards,
        total_score: table.seat(seat + 1).score,
      })),
      group_score: this.#bySeat(
        totals.map((preScore, side) => ({ preScore, cap_score: cards[side]!, ex_score: places[side]! })),
      ),
      tongzicount_group_round: bySeat.map(({ tongzi }) => tongzi),
      xizicount_group_round: bySeat.map(({ xi }) => xi),
      tongZiFen: bySeat.map(({ tongZiFen }) => tongZiFen),
      xiZiFen: bySeat.map(({ xiFen }) => xiFen),
      wangXiFen: bySeat.map(pointsFromJokers),
      user_leftCards: round.hands,
      paiDunLeftCards: round.stock,
      is_last,
    });
    // The result of the match follows the end of its last round. Gold rooms don't get here, as
    // they settle round by round.
    if (is_last) this.#tellMatch(order);
  }

  /**
   * With no finishing order to hand over, the settlement gets an empty one.
   */
  dismissed(): void {
    this.#tellMatch();
  }

  /** The match is settled in the end: what its rounds have brought decides what the players get. */
  #tellMatch(order: readonly number[] = []): void {
    const { table } = this;
    const { jiangLiFen } = this.#options;
    const match = this.#match;
    const { best = -1, zongFen, shengFuFen } = scoreMatch(match.totals, this.#players, { jiangLiFen }, order);
    const before = this.#bySeat(match.totals);
    // The rounds have already credited the seats with these totals, so just the difference is
    // paid: a settled 300 after 500 gives -200.
    table.pay(shengFuFen.map((score, seat) => score - before[seat]!));
    const rewards = this.#bySeat(match.rewards);
    const result: DtzMatch = {
      daLeYiJu: table.results.length > 0,
      tongzicount_group_total: rewards.map(({ tongzi }) => tongzi),
      xizicount_group_total: rewards.map(({ xi }) => xi),
      otherFen: rewards.map(pointsFrom),
      paiMianFen: this.#bySeat(match.cards),
      zongFen: this.#bySeat(zongFen),
      shengFuFen,
      jiangLiFen,
      winJiangLiFenGroupIndex: best + 1,
    };
    table.tell(NetId.S2C_DATONGZI_GAME_TOTAL_END, result);
  }

  // --- who plays for those who are away ---

  choose(): Thought {
    const round = this.round!;
    // Other hands keep their length but lose their faces: twelve cards become twelve zeros.
    // Together with the emptied stock this keeps hidden cards out of what the bot is given, while
    // it can still count them.
    const hands = round.hands.map((hand, seat) => (seat === round.seat ? hand : hand.map(() => 0)));
    return { sight: { round: { ...round, hands, stock: [] }, options: this.#options } };
  }

  /**
   * The simplest legal move: pass if that is allowed, otherwise the first offer. An offer is
   * relied on in both remaining cases, when the player leads and when he can beat and therefore
   * must.
   */
  plain(): Answer {
    const turn = this.turnOf(this.round!);
    const mayPass = turn.standing.length > 0 && !this.#mustBeat(this.round!);
    return [dtzMessages.play, { cards: mayPass ? [] : dtzRules.offersFor(turn)[0]!.cards }];
  }

  // --- what the table looks like ---

  override room(): DtzRoomRecord {
    // Before the first deal there is no round; the trick's details are then left out and the stock
    // counts as 0.
    const { round } = this;
    return {
      ...super.room(),
      ...(round && this.trickDetails(round)),
      total_scores: this.#bySeat(this.#match.totals),
      paiDunLeftCardsCount: round?.stock.length ?? 0,
    };
  }

  /** Friends go on seeing the points of the match when it is settled. */
  override seat(chair: number, viewer: number): DtzSeatRecord & { score?: number } {
    const isGold = this.table.type === RoomType.gold;
    const total = this.#bySeat(this.#match.totals)[chair - 1]!;
    return { ...super.seat(chair, viewer), ...(!isGold && { score: total }) };
  }
}

const pointsFrom = ({ tongZiFen, xiFen }: Rewards): number => tongZiFen + xiFen;
