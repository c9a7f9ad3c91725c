/*
 * Runs a table of Penghu on top of the shared zipai play. It adds bets before the deal, a question
 * to a seat that has four groups of equal cards, and the settling of a round with its streak of
 * banker wins. `deal` clears what belongs to the last round, `ask` puts the question in front of
 * the usual ones, and `finish` pays, names the next banker and tells the result. The round counts
 * seats from 0 while messages and the table count chairs from 1, hence the many steps of one.
 */
import { NetId, RoomType } from "#protocol/const";
import type { Answer, Move, Table, Thought } from "#server/game";
import { Refusal } from "#server/read";
import { dahuType, WuFuState } from "../../shared/zipai/codes";
import { Reason, type ZipaiName, type ZipaiSeatRecord } from "../../shared/zipai/messages";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import { type Bet, Bets } from "../../shared/zipai/server/bets";
import { WEIGHTS, type Weights } from "../../shared/zipai/server/hand-value";
import { ZipaiPlay } from "../../shared/zipai/server/zipai-play";
import { PENGHU_COLUMNS } from "../rules/columns";
import { resultOf, streakTimes } from "../rules/result";
import type { PenghuRoom } from "../rules/room";
import { equalMelds, type PenghuHu } from "../rules/rules";

const BET_SECONDS = 10;
/** Part of a name's record: it is worth so many points. */
const POINTS = 3;

/** Groups of equal cards are paid even to those who don't win, and the third and fourth one dearly. Who plays a card pays for all. */
export const PENGHU_WEIGHTS: Weights = { ...WEIGHTS, point: 0.4, spare: 3, equal: 0.25, risk: 0.04 };

/**
 * The time limit and the `opt_time` that players are told come from the same constant and have to
 * stay equal.
 */
const birdBet = (choices: readonly number[]): Bet => ({
  answer: NetId.C2S_PHZ_DA_NIAO,
  field: "niao_score",
  choices,
  status: 23,
  seconds: BET_SECONDS,
  ask: (table) => table.tell(NetId.S2C_PHZ_DA_NIAO_NOTIFY, { opt_time: BET_SECONDS, choices }),
  tell: (table, id, niao_score) => table.tell(NetId.S2C_PHZ_DA_NIAO, { id, niao_score }),
});

/**
 * Splits the pay again by name: a `xi` of 16 with a `wuDui` of 6 gives 10 for the hand and 6 for
 * the missing pair. The name of the hand has to stay first, since the call of the win reads entry
 * 0.
 */
const namesOf = ({ hu_type, xi, wuDui }: PenghuHu): ZipaiName[] => [
  { hu_type, p_typ: POINTS, value: xi - wuDui },
  ...(wuDui ? [{ hu_type: dahuType.HU_WU_DUI, p_typ: POINTS, value: wuDui }] : []),
];

/** A room of Penghu. */
export class Penghu extends ZipaiPlay {
  /** How often in a row the next banker has won. */
  readonly #series: { wins: number };
  /** The same for the banker of the running round, or the last one. */
  #winsBefore = 0;
  /** The seats that have been asked whether they play for five groups of equal cards. */
  #asked = new Set<number>();

  constructor(
    table: Table,
    private readonly rules: PenghuRoom,
  ) {
    super(table, rules.terms, { hints: rules.hints, pace: rules.pace, sorted: PENGHU_COLUMNS.group });
    // The object comes from the table's memory and is changed in place by `finish`, so the streak
    // goes on from round to round.
    this.#series = table.memory({ wins: 0 });
  }

  protected firstBanker(): number {
    return 0;
  }

  /**
   * Null when the room has no bird choices; a fixed bird alone needs no question.
   */
  protected nextBets(): Bets | null {
    const { birds } = this.rules;
    return birds?.choices.length ? new Bets(this.table, birdBet(birds.choices)) : null;
  }

  /**
   * Both fields are set before `super.deal()`, so that whatever it asks or shows already belongs
   * to the new round.
   */
  override deal(): void {
    this.#asked.clear();
    this.#winsBefore = this.#series.wins;
    super.deal();
  }

  /** What a seat has bet on the round. */
  #bird(seat: number): number {
    return (this.rules.birds?.fixed ?? 0) + (this.bets?.of(seat) ?? 0);
  }

  // --- 五福 ---

  override get moves(): Readonly<Record<string, Move>> {
    return {
      ...super.moves,
      // A yes is declared in the round and told to everybody; a no is not announced. Play goes on
      // in both cases, and as the seat is in `#asked` by now, the next `ask` takes the usual way.
      [NetId.C2S_PHZ_WU_FU]: (chair, { isbj }) => {
        if (typeof isbj !== "boolean") throw new Refusal();
        if (isbj) {
          this.round!.declare(chair - 1, dahuType.HU_WU_FU);
          this.table.tell(NetId.S2C_PHZ_WU_FU, { id: chair });
        }
        this.goOn();
      },
    };
  }

  /** Before it plays a card, a seat with four groups of equal cards says whether it plays for the fifth. */
  protected override ask(): void {
    const { offers, player = null, seats } = this.round!;
    if (offers.size) {
      // The offers go into a note with neither actions nor a flag, as it is a record and not a
      // question to anybody.
      const all = [...offers].map(([seat, actions]) => ({ index: seat + 1, actions }));
      this.table.note(NetId.S2C_PHZ_OPERATE_NOTIFY, {
        actions: [],
        action_flag: 0,
        opt_time: 0,
        offers: all,
      });
    }
    // Exactly four groups bring the question, once a round for each seat. Whoever is not about to
    // play a card, or has been asked already, is left to the shared play.
    if (player === null || this.#asked.has(player) || equalMelds(seats[player]!.melds) !== 4) {
      super.ask();
      return;
    }
    // Marked before the question goes out, so that it cannot come up again after the answer.
    this.#asked.add(player);
    const id = player + 1;
    this.table.ask(id, { moves: [NetId.C2S_PHZ_WU_FU], isForced: true });
    this.table.tell(NetId.S2C_PHZ_WU_FU_NOTIFY, { id, opt_time: this.table.seconds });
  }

  #isAskedForFive(chair: number): boolean {
    return this.table.asked(chair)?.moves.includes(NetId.C2S_PHZ_WU_FU) ?? false;
  }

  override choose(chair: number): Answer | Thought {
    return this.#isAskedForFive(chair) ? this.plain(chair) : super.choose(chair);
  }
  /**
   * The answer for a player who gives none is yes. `choose` comes here too, so a bot reports the
   * fifth group as well.
   */
  override plain(chair: number): Answer {
    return this.#isAskedForFive(chair)
      ? [NetId.C2S_PHZ_WU_FU, { id: chair, isbj: true }]
      : super.plain(chair);
  }

  // --- the result ---

  protected finish(round: ZipaiRound): void {
    const { table, rules } = this;
    const { win, banker } = round;
    const birds = round.seats.map((_, seat) => this.#bird(seat));
    // The round is priced by the streak as it stood at the deal. If the banker had won twice and
    // wins again, `times` comes from 2, and only the series moves on to 3.
    const wins = this.#winsBefore;
    const { points, hu, discarder } = resultOf(rules, round, wins, birds);
    const times = streakTimes(rules, wins);
    // Without a winner this is false, so a drawn round ends the streak, and the next seat becomes
    // banker. Otherwise the winner does.
    const stays = win?.seat === banker;
    this.#series.wins = stays ? wins + 1 : 0;
    this.next.banker = win?.seat ?? round.next(banker);
    if (win) {
      const xi = round.seats.map((_, seat) => (seat === win.seat ? hu!.xi : 0));
      this.tallies.countWin(win.seat, xi, discarder, stays);
    }

    const { gains, tempPoints } = this.endRound(points);
    const isGold = table.type === RoomType.gold;
    table.tell(NetId.S2C_PHZ_HU, {
      ...(win && { id: win.seat + 1, card: win.card, provider: win.by + 1 }),
      reason: win ? Reason.HU : Reason.DRAWN,
      fangpao_index: discarder === undefined ? -1 : discarder + 1,
      result: table.seats().map(({ chair }) => ({
        ...this.playerResult(chair, gains, round.seats[chair - 1]),
        niao_score: birds[chair - 1]!,
        ...(win?.seat === chair - 1 && {
          allcards: { groups: hu!.melds },
          handgroups: hu!.groups,
          hu_log: namesOf(hu!),
          cards_xi: hu!.xi,
          fan_count: times,
          tun_count: 0,
        }),
      })),
      left_cards: round.deck,
      tempPoints,
      ...(isGold && { add_gold: gains }),
      ...(table.isLastRound && !isGold && { gameresult: this.matchResult() }),
    });
  }

  // --- what the table looks like ---

  protected override places() {
    // Shows the streak from before the round, even once `finish` has moved the series on.
    return { ...super.places(), zhuang_count: this.#winsBefore };
  }

  /**
   * The open question about the fifth group is shown to the asked player alone, who gets it back
   * on return; others see only what has been declared. A `niao_score` of -1 means that the bet is
   * still open, 0 that there are no bets.
   */
  override seat(chair: number, viewer: number): Partial<ZipaiSeatRecord> {
    const { bets } = this;
    const declared = this.round?.seats[chair - 1]?.declared ?? [];
    const isAsked = this.#isAskedForFive(chair);
    const reported = declared.includes(dahuType.HU_WU_FU) ? WuFuState.BAOJIN : WuFuState.NONE;
    return {
      ...super.seat(chair, viewer),
      ...(isAsked && chair === viewer && { lastpacket: { cmd: NetId.S2C_PHZ_WU_FU_NOTIFY } }),
      niao_score: bets ? (bets.of(chair - 1) ?? -1) : 0,
      points: this.paid[chair - 1] ?? 0,
      wu_fu_tips_flag: isAsked && chair === viewer ? WuFuState.NOTIFY : reported,
      is_wu_dui: Number(declared.includes(dahuType.HU_WU_DUI)),
    };
  }
}
