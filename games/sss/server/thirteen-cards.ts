import type { Timer } from "#engine/core/clock";
import { NetId, RoomType } from "#protocol/const";
import type { Answer, RunningGame, Table, Thought } from "#server/game";
import { list, numberIn, Refusal, record, whole } from "#server/read";
import {
  Notice,
  type SSSArranged,
  type SSSCompared,
  type SSSComparison,
  type SSSMatch,
  type SSSRoomRecord,
  type SSSSeatRecord,
} from "../messages";
import { deckFor } from "../rules/deck";
import { isSpecial } from "../rules/groups";
import { judge } from "../rules/judge";
import { playbackOf } from "../rules/playback";
import { roomOf, type SssParams } from "../rules/room";
import { poolAfter, type Score, scoresOf } from "../rules/scoring";
import { anyArrangement, recommend } from "../rules/search";
import { answerWith, type Dealt } from "./stand-in";

/** `status` of a room that has dealt. */
const Status = { ARRANGING: 3, COMPARING: 4 } as const;

const HAND = 13;
/** On top of what the comparison takes, for slow devices. */
const GRACE_SECONDS = 5;

interface Hand {
  cards: readonly number[];
  /** good arrangements, the best first; null as long as nobody has asked for them */
  offers: readonly SSSArranged[] | null;
  laid: SSSArranged | null;
}

/** The rounds of a room: everybody arranges at once, and then everybody is compared with everybody. */
export class ThirteenCards implements RunningGame {
  readonly #room;
  /** By chair. Whoever sits down in the middle of a round has none. */
  #hands = new Map<number, Hand>();
  /** The last one, until the next deal. */
  #comparison: SSSComparison | null = null;
  /** What goes on from round to round. */
  readonly #match: {
    /** How often each chair has won since somebody last took the pool. */
    wins: readonly number[];
    /** What the match's result counts, by chair. */
    counts: readonly SSSMatch[];
    /** How many rounds were over before each chair had cards. */
    missed?: readonly number[];
  };
  /** Who has not seen the whole comparison yet, and when the round ends without them. */
  #watching = new Set<number>();
  #end: Timer | null = null;

  constructor(private readonly table: Table<SssParams>) {
    this.#room = roomOf(table.options.params);
    this.#match = table.memory({ wins: [], counts: [] });
  }

  // --- a round ---

  deal(): void {
    const { table } = this;
    const seats = table.seats();
    const deck = table.shuffled(deckFor(seats.length));
    this.#comparison = null;
    this.#hands = new Map(
      seats.map(({ chair }, i) => {
        const cards = deck.slice(i * HAND, (i + 1) * HAND);
        return [chair, { cards, offers: null, laid: null }];
      }),
    );
    table.record();
    for (const { chair } of seats) table.ask(chair, { moves: [NetId.C2S_SHISANSHUI_LI_CARD] });
    const game_time = table.matchSecondsLeft;
    table.tellEach(NetId.S2C_SHI_SAN_SHUI_DEAL, (index) => ({
      index,
      handcards: this.#hands.get(index)!.cards,
      hand_groups: this.#offersFor(index),
      opt_time: table.seconds,
      cur_ju: table.round,
      ...(game_time !== null && { game_time }),
      user_score: this.#byChair((chair) => table.seat(chair).score, 0),
    }));
  }

  /** Where everybody arranges by hand, they are only told that they hold something special. Bots need no telling. */
  #offersFor(chair: number): readonly SSSArranged[] {
    const hand = this.#hands.get(chair);
    if (!hand || this.table.seat(chair).bot) return [];
    const { order, byHand } = this.#room;
    hand.offers ??= recommend(hand.cards, order);
    return byHand ? hand.offers.filter(isSpecial) : hand.offers;
  }

  readonly moves = {
    [NetId.C2S_SHISANSHUI_LI_CARD]: (
      chair: number,
      { cards_groups, is_special }: { cards_groups?: unknown; is_special?: unknown },
    ) => {
      const hand = this.#hands.get(chair)!;
      const rows = list(cards_groups, 3, (row) => list(record(row).cards, HAND, (card) => whole(card)));
      const laid = judge(hand.cards, { rows, isSpecial: numberIn(is_special) === 1 }, this.#room.order);
      if (typeof laid === "string") throw new Refusal(laid);
      hand.laid = laid;
      const told = { index: chair, is_special: isSpecial(laid) };
      const open = { ...told, group: laid };
      this.table.tellEach(NetId.S2C_SHISANSHUI_LI_CARD, (to) => (to === chair ? open : told), open);
      if ([...this.#hands.values()].every((one) => one.laid)) this.#compare();
    },
  };

  refused(chair: number, _id: string, msg: string): void {
    this.table.tellOne(chair, NetId.S2C_SHI_SAN_SHUI_NOTIFY, { notify_type: Notice.REFUSED, msg });
  }

  #compare(): void {
    const { table } = this;
    const laid = this.#byChair((chair) => this.#hands.get(chair)?.laid ?? undefined, undefined);
    const scores = scoresOf(laid, this.#room);
    const totals = scores.map((score) => score?.total);
    const { wins, paid } = poolAfter(this.#match.wins, totals, this.#room);
    this.#match.wins = wins;
    const gains = table.pay(totals.map((total = 0, i) => total + paid[i]!));
    this.#match.counts = scores.map((score, i) => added(this.#match.counts[i], score));
    this.#match.missed = scores.map((score, i) => (this.#match.missed?.[i] ?? 0) + Number(!score));
    this.#comparison = {
      compare_data: scores
        .map((score, i) => score && told(laid[i]!, score, { mvp_score: paid[i]!, zong_score: gains[i]! }))
        .map((one) => one ?? null),
      user_score: this.#byChair((chair) => table.seat(chair).score, 0),
      mvp_counts: wins,
    };
    table.tell(NetId.S2C_SHISANSHUI_COMPARE_CARD, this.#comparison);
    this.#watching = new Set(
      table.seats().flatMap(({ chair, bot, offline }) => (bot || offline ? [] : [chair])),
    );
    const seconds = playbackOf(this.#comparison, 0).at(-1)!.at + GRACE_SECONDS;
    this.#end = table.after(seconds * 1000, () => this.#finish());
  }

  readonly anytime = {
    [NetId.C2S_SHISANSHUI_COMPARE_OVER]: (chair: number) => {
      if (this.#watching.delete(chair) && this.#watching.size === 0) this.#finish();
    },
  };

  /** Everybody has seen the comparison. Its points are paid already. */
  #finish(): void {
    const { table } = this;
    this.#end?.stop();
    this.#end = null;
    this.#watching.clear();
    table.endRound([]);
    const resultFor = (chair: number) => ({ opt_time: table.secondsToRead(chair) });
    table.tellEach(NetId.S2C_SHI_SAN_SHUI_GAME_ROUND_END, resultFor, { opt_time: 0 });
    if (table.isLastRound && table.type !== RoomType.gold) this.#tellMatch();
  }

  /** Before the first round the owner's button begins it. */
  readonly between = {
    [NetId.C2S_SHISANSHUI_START_GAME]: (chair: number) => this.table.ready(chair),
  };

  #tellMatch(): void {
    const chair_infos = this.#byChair<SSSMatch | null>((chair) => {
      const match = this.#match.counts[chair - 1] ?? added(undefined, undefined);
      const missed = this.#match.missed?.[chair - 1] ?? 0;
      const scores = this.table.results.map((points, i) => (i < missed ? null : (points[chair - 1] ?? 0)));
      return { ...match, total_score: this.table.seat(chair).score, scores };
    }, null);
    this.table.tell(NetId.S2C_SHI_SAN_SHUI_GAME_TOTAL_END, { chair_infos });
  }

  dismissed(): void {
    this.#tellMatch();
  }

  // --- who arranges for those who are away ---

  choose(chair: number): Answer | Thought {
    const { cards, offers } = this.#hands.get(chair)!;
    if (offers) return answerWith(offers[0]!);
    const sight: Dealt = { cards, order: this.#room.order };
    return { sight };
  }

  plain(chair: number): Answer {
    const { cards, offers } = this.#hands.get(chair)!;
    return answerWith(offers?.[0] ?? anyArrangement(cards, this.#room.order));
  }

  // --- what the table looks like ---

  room(): SSSRoomRecord & { status?: number } {
    const { table } = this;
    const asked = table.seats().find(({ chair }) => table.asked(chair));
    const isArranging = this.#hands.size > 0 && !this.#comparison;
    return {
      ...(isArranging && { status: Status.ARRANGING }),
      ...(this.#end && { status: Status.COMPARING }),
      opt_time: asked ? table.asked(asked.chair)!.secondsLeft : 0,
      comparison: this.#comparison,
    };
  }

  seat(chair: number, viewer: number): SSSSeatRecord {
    const mvp_count = this.#match.wins[chair - 1] ?? 0;
    const hand = this.#hands.get(chair);
    if (!hand || this.#comparison) return { mvp_count };
    const isLiPaied = hand.laid !== null;
    if (chair !== viewer) return { mvp_count, hasCards: true, isLiPaied };
    return {
      mvp_count,
      hasCards: true,
      isLiPaied,
      handcards: hand.cards,
      hand_groups: this.#offersFor(chair),
      out_cards_group: hand.laid,
    };
  }

  /** A list with one entry for each chair of the room. */
  #byChair<T>(of: (chair: number) => T, free: T): T[] {
    const chairs = this.table.seats().map(({ chair }) => chair);
    return Array.from({ length: this.table.options.players }, (_, i) =>
      chairs.includes(i + 1) ? of(i + 1) : free,
    );
  }
}

const told = (
  group: SSSArranged,
  { rows: [wei_score, zhong_score, tou_score], shots, isHomeRun, total }: Score,
  paid: Pick<SSSCompared, "mvp_score" | "zong_score">,
): SSSCompared => ({
  group,
  tou_score,
  zhong_score,
  wei_score,
  daqiang_player: shots.map(({ target, points }) => ({ index: target + 1, score: points })),
  is_quanleida: isHomeRun,
  total_score: total,
  ...paid,
});

/** The match of a chair, with one more round. */
const added = (before: SSSMatch | undefined, score: Score | undefined): SSSMatch => ({
  total_score: 0,
  scores: [],
  sheng_count: (before?.sheng_count ?? 0) + Number((score?.total ?? 0) > 0),
  daqiang_count: (before?.daqiang_count ?? 0) + (score?.shots.length ?? 0),
  qld_count: (before?.qld_count ?? 0) + Number(score?.isHomeRun ?? false),
});
