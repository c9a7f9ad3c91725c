/*
 * Runs the rounds of a room on top of `TrickPlay`, which supplies the common course of a trick
 * game. `begin` deals and asks for the first move, plays come in through `ownMoves`, `follow` adds
 * the 喜分, and `finish` scores the round and updates the records. A request to end the round puts a
 * vote in between: while `#vote` is set, the moves chosen for absent players answer the vote
 * instead of the turn. Chairs count from 1, while seats, used in the lists of a round, count from
 * 0.
 */
import { type MessageId, NetId, RoomType } from "#protocol/const";
import type { Answer, Move, Table, Thought } from "#server/game";
import { Refusal, whole } from "#server/read";
import { pointsOf } from "../../shared/poker/cards";
import { companyOf } from "../../shared/poker/rules/sides";
import { TrickPlay } from "../../shared/poker/server/trick-play";
import {
  RoundEnd,
  type ThlRecord,
  type ThlRoomRecord,
  type ThlScores,
  type ThlSeatRecord,
  type ThlVote,
  thlMessages,
  thlTeams,
} from "../messages";
import { dealGroups, THLLogicType } from "../rules/groups";
import { dealOf, type THLOptions, type ThlParams, tongHuaOf } from "../rules/room";
import { deal, type ThlRound, withXi } from "../rules/round";
import { scoreRound } from "../rules/scoring";
import { thlRules } from "../rules/turn";
import { agrees, answerWith } from "./bot";

/** What a gold room's stake stands for. */
const POINTS_A_STAKE = 100;

/** For each answer to a request to end the round. */
const VOTE_SECONDS = 30;

const { C2S_TONGHUALE_SURRENDER_START: SURRENDER, C2S_TONGHUALE_SURRENDER: VOTE } = NetId;

/**
 * All seats start with this same object, so records are replaced by new ones and not changed in
 * place.
 */
const noRecord: ThlRecord = {
  first_rank_times: 0,
  last_rank_times: 0,
  total_xi_score: 0,
  max_tong_hua: 0,
  max_round_score: 0,
};

/** The rounds of a room. Players name the groups that they play; everything else here goes by cards. */
export class Tonghua extends TrickPlay<ThlRound, THLOptions, typeof thlMessages> {
  readonly #match: {
    /** who was out first in the last round, from 0 on; -1 for nobody */
    leader: number;
    /** by chair */
    records: readonly ThlRecord[];
  };
  /** A player has asked the others to end the round, and waits for them. */
  #vote: { asker: number; agreed: readonly number[] } | null = null;
  /** Who has done so in this round. */
  #asked: readonly number[] = [];

  constructor(table: Table<ThlParams>) {
    const { players, params: room } = table.options;
    const areTeams = players === 4;
    super(table, {
      messages: thlMessages,
      rules: thlRules,
      room,
      company: companyOf(players, areTeams),
      teams: areTeams ? thlTeams : null,
    });
    // Leader and records live in the object from `table.memory`, so they are updated as its
    // properties and not by putting another object here.
    this.#match = table.memory({ leader: -1, records: Array.from({ length: players }, () => noRecord) });
  }

  // --- a round ---

  protected override begin(): void {
    const { table } = this;
    const { room } = this.game;
    const { players } = table.options;
    const { leader } = this.#match;
    // Nobody leads from before in the first round, or when the last one was given up before
    // anybody was out; then chance decides.
    const banker = leader < 0 ? Math.floor(table.random() * players) : leader;
    const round = deal(table.shuffled(dealOf(room).deck), players, banker, room);
    // This has to be set before a turn is told, since `tellTurn` looks at `this.round` through
    // `#mayAskForEnd`.
    this.round = round;
    this.#vote = null;
    this.#asked = [];
    table.record();
    this.showDeal(round.hands);
    // Each player sees only their own groups; of the other hands only the sizes are sent.
    table.tellEach(NetId.S2C_TONGHUALE_DEAL, (chair) => ({
      cur_ju: table.round,
      hand_groups: this.#groupsOf(round, chair),
      all_hand_cards_num: round.hands.map(({ length }) => length),
    }));
    this.askNext();
  }

  /**
   * The ids that players name come from this grouping, both when the cards are dealt and when
   * `#play` looks one up, so both have to use it.
   */
  #groupsOf = ({ hands }: ThlRound, chair: number) =>
    dealGroups(hands[chair - 1]!, tongHuaOf(this.game.room));

  protected override get ownMoves(): Readonly<Record<string, Move>> {
    return {
      [thlMessages.play]: (chair, { group_id }) => this.#play(chair, group_id),
      [SURRENDER]: (chair) => this.#askForEnd(chair),
      // Anything but a plain `true` counts as a refusal.
      [VOTE]: (chair, { is_agree }) => this.#answer(chair, is_agree === true),
    };
  }

  protected override get turnMoves(): readonly MessageId[] {
    return [thlMessages.play, SURRENDER];
  }

  /** Plays a whole group; none is a pass. */
  #play(chair: number, id: unknown): void {
    if (id === undefined) {
      this.move(chair, []);
      return;
    }
    const wanted = whole(id);
    // Only the groups in the player's own hand are searched, so an unknown id is refused before
    // any card moves.
    const group = this.#groupsOf(this.round!, chair).find((one) => one.id === wanted);
    if (!group) throw new Refusal("请选择要出的牌");
    this.move(chair, group.cards);
  }

  protected override follow(round: ThlRound, cards: readonly number[]): ThlRound | string {
    const after = super.follow(round, cards);
    // The 喜分 go to `round.seat`, from before the move, because the turn may have passed on in
    // `after`. A pass reads as no play and adds nothing; a refusal is handed on as text.
    return typeof after === "string" ? after : withXi(after, round.seat, cards, this.game.room);
  }

  protected override tellTurn(chair: number, round: ThlRound): void {
    const last = thlRules.readPlay(round.standing, this.game.room)?.group;
    this.table.tell(NetId.S2C_TONGHUALE_OUT_CARD_NOTIFY, {
      index: chair,
      first: !last,
      wait_time: this.table.secondsFromNow,
      ...(last && { last_out_card: last }),
      can_surrender: Number(this.#mayAskForEnd(chair)),
    });
  }

  protected override tellPlay(chair: number, cards: readonly number[], round: ThlRound): void {
    const { table } = this;
    const left = round.hands[chair - 1]!.length;
    const group = thlRules.readPlay(cards, this.game.room)?.group;
    table.tell(NetId.S2C_TONGHUALE_OUT_CARD, {
      index: chair,
      hand_cards_num: left,
      ...(group && { card_group: group }),
    });
    if (!group) return;
    if (group.type === THLLogicType.TONG_HUA) this.#noteTongHua(chair, cards.length);
    const round_zhua_score = pointsOf(round.pile);
    if (!round.won) table.tell(NetId.S2C_TONGHUALE_TABLE_SCORE, { round_zhua_score, ...this.#scores(round) });
    // The seat that has just run out is the newest in `places`, so the length is its rank: with
    // one player out before it, 2.
    if (!left) table.tell(NetId.S2C_TONGHUALE_OUT_CARD_RANK, { index: chair, rank: round.places.length });
  }

  protected override trickDetails = (round: ThlRound): ThlScores => this.#scores(round);

  #scores({ taken, xi }: ThlRound): ThlScores {
    return {
      all_scores: taken.map((cards, seat) => ({ zhua_score: pointsOf(cards), xi_score: xi[seat]! })),
    };
  }

  // --- a round that somebody gives up ---

  /** From the second trick on, once a round. */
  #mayAskForEnd(chair: number): boolean {
    // Cards land in `taken` only when a trick is won, so any there mean that the first trick is
    // over.
    const isLate = this.round!.taken.some(({ length }) => length > 0);
    return this.game.room.can_tou_xiang === 1 && isLate && !this.#asked.includes(chair);
  }

  #askForEnd(chair: number): void {
    if (!this.#mayAskForEnd(chair)) throw new Refusal("现在不能投降");
    this.#asked = [...this.#asked, chair];
    // The asker is in the list from the start. With three players two more voices fill it, and
    // `#answer` can compare its length with the number of players.
    this.#vote = { asker: chair, agreed: [chair] };
    for (const other of this.table.seats())
      if (other.chair !== chair)
        this.table.ask(other.chair, { moves: [VOTE], seconds: VOTE_SECONDS, isForced: true });
    this.#tellVote();
  }

  #answer(chair: number, agrees: boolean): void {
    const vote = this.#vote!;
    if (!agrees) {
      this.#endVote(false);
      return;
    }
    this.#vote = { ...vote, agreed: [...vote.agreed, chair] };
    if (this.#vote.agreed.length === this.table.options.players) this.#endVote(true);
    else this.#tellVote();
  }

  #tellVote(): void {
    this.table.tell(NetId.S2C_TONGHUALE_SURRENDER_NOTIFY, this.#voteTold!);
  }
  get #voteTold(): ThlVote | undefined {
    const { asker, agreed } = this.#vote ?? {};
    return agreed && { index: asker!, agree_indexs: agreed, remain_time: this.secondsLeft ?? VOTE_SECONDS };
  }

  /** One who refuses is enough to go on. */
  #endVote(is_success: boolean): void {
    // Cleared before anybody is asked again, or `choose` and `plain` would still answer the vote.
    this.#vote = null;
    this.table.stopAsking();
    this.table.tell(NetId.S2C_TONGHUALE_SURRENDER_NOTIFY, { is_success });
    // Points in an unfinished trick go to nobody, as `finish` counts only `taken`. After a refusal
    // the round is unchanged, so the same seat is asked again.
    if (is_success) this.finish({ ...this.round!, isOver: true }, true);
    else this.askNext();
  }

  override refused(chair: number, id: string, msg: string): void {
    if (id === SURRENDER) this.table.tellOne(chair, NetId.S2C_TONGHUALE_SURRENDER_START, { msg });
    else if (id === VOTE) this.table.tellOne(chair, NetId.S2C_TONGHUALE_SURRENDER, { msg });
    else super.refused(chair, id, msg);
  }

  // --- results ---

  #noteTongHua(chair: number, size: number): void {
    this.#note((record, seat) =>
      seat + 1 === chair ? { ...record, max_tong_hua: Math.max(size, record.max_tong_hua) } : record,
    );
  }
  #note(change: (record: ThlRecord, seat: number) => ThlRecord): void {
    this.#match.records = this.#match.records.map(change);
  }

  protected override finish(round: ThlRound, surrendered = false): void {
    const { table } = this;
    const { taken, xi, places, hands } = round;
    this.round = round;
    const zhua = taken.map(pointsOf);
    const end = scoreRound({ taken: zhua, xi, order: places, hands, surrendered }, this.game.room);
    const isGold = table.type === RoomType.gold;
    // Gold rooms settle in stakes: a score of 1300 becomes 13.
    const points = isGold ? end.round_score.map((all) => all / POINTS_A_STAKE) : end.round_score;
    this.#match.leader = places[0] ?? -1;
    // Records and messages use the gains that `endRound` returns, not `points`. It comes before
    // the message below, which reads the total scores.
    const gains = table.endRound(points);
    this.#note((record, seat) => ({
      ...record,
      first_rank_times: record.first_rank_times + Number(places[0] === seat),
      last_rank_times: record.last_rank_times + Number(!surrendered && !places.includes(seat)),
      total_xi_score: record.total_xi_score + xi[seat]!,
      max_round_score: Math.max(record.max_round_score, gains[seat]!),
    }));
    const is_last = table.isLastRound && !isGold;
    table.tell(NetId.S2C_TONGHUALE_GAME_ROUND_END, {
      type: end.round_score.every((all) => all === 0) ? RoundEnd.DRAWN : RoundEnd.DECIDED,
      chair_infos: hands.map((cards, seat) => ({
        round_score: gains[seat]!,
        total_score: table.seat(seat + 1).score,
        rank: places.indexOf(seat) + 1,
        chen_si_score: end.chen_si_score[seat]!,
        fa_score: end.fa_score[seat]!,
        zhua_score: zhua[seat]!,
        xi_score: xi[seat]!,
        cards,
      })),
      cur_ju: table.round,
      room_id: table.id,
      is_last,
    });
    if (is_last) this.dismissed();
  }

  dismissed(): void {
    const { table } = this;
    table.tell(NetId.S2C_TONGHUALE_GAME_TOTAL_END, {
      room_id: table.id,
      chair_infos: this.#match.records.map((record, seat) => ({
        ...record,
        total_score: table.seat(seat + 1).score,
      })),
    });
  }

  // --- who plays for those who are away ---

  choose(chair: number): Answer | Thought {
    const round = this.round!;
    const vote = this.#vote;
    // Nobody gives a round up for a player who is away.
    if (vote) {
      const is_agree = this.table.seat(chair).bot && agrees(round, chair - 1, vote.asker - 1);
      return [VOTE, { is_agree }];
    }
    // The bot's own hand stays; the others become zeros of the same length, so that it can deal
    // imagined hands of the right sizes without learning the cards.
    const hands = round.hands.map((hand, seat) => (seat === round.seat ? hand : hand.map(() => 0)));
    return { sight: { round: { ...round, hands }, room: this.game.room } };
  }

  plain(): Answer {
    if (this.#vote) return [VOTE, { is_agree: false }];
    const turn = this.turnOf(this.round!);
    // Passes if there is something to beat. Whoever leads has to play, and gets the first offer.
    return answerWith(turn.standing.length ? [] : thlRules.offersFor(turn)[0]!.cards, this.game.room);
  }

  // --- what the table looks like ---

  override room(): ThlRoomRecord {
    const { round } = this;
    const surrender = this.#voteTold;
    return {
      ...super.room(),
      ...(round && this.#scores(round)),
      ...(surrender && { surrender }),
    };
  }

  override seat(chair: number, viewer: number): ThlSeatRecord {
    const { round } = this;
    const isAsked = !!round && !round.isOver && round.seat + 1 === chair;
    const can_surrender = Number(isAsked && this.#mayAskForEnd(chair));
    // A 0 adds no field, so `can_surrender` appears only for a player who may ask now.
    return { ...super.seat(chair, viewer), ...(can_surrender && { can_surrender }) };
  }
}
