import type { BodyOf } from "#protocol/bodies";
import type { MessageId } from "#protocol/const";
import type { Move, Table } from "#server/game";
import { faceOf, pointsOf } from "../cards";
import type {
  Details,
  PlayReport,
  TablePoints,
  TrickMessages,
  TrickReport,
  TrickRoomRecord,
  TrickSeatRecord,
  TurnNotice,
} from "../messages";
import { Status } from "../messages";
import type { companyOf } from "../rules/sides";
import { afterMove, swept, type Trick, type Tricks } from "../rules/tricks";
import type { PlayRules, Turn } from "../rules/turn";
import type { TeamMessages, TeamRecord } from "../teams";
import { SheddingPlay } from "./shedding-play";
import { TeamChoice } from "./team-choice";

/** What a game says once of its rounds. */
interface TrickGame<Room, Ids> {
  messages: Ids;
  rules: PlayRules<Room>;
  /** what the room's options change about the plays */
  room: Room;
  company: ReturnType<typeof companyOf>;
  /** how players choose their partners before the first round; null where everybody plays alone */
  teams?: TeamMessages | null;
}

/**
 * The rounds of a game in which the tricks bring points, and in which everybody may pass. All that `messages.ts` knows is
 * told and judged here; a game deals, says what it tells beyond that, and settles.
 */
export abstract class TrickPlay<
  R extends Tricks & { readonly banker: number },
  Room,
  Ids extends TrickMessages,
> extends SheddingPlay<R> {
  protected readonly playId: MessageId;
  readonly moves: Readonly<Record<string, Move>>;
  readonly #teams: TeamChoice | null;

  constructor(
    table: Table,
    protected readonly game: TrickGame<Room, Ids>,
  ) {
    super(table);
    this.playId = game.messages.play;
    this.#teams = game.teams ? new TeamChoice(table, game.teams) : null;
    this.moves = { [this.playId]: (chair, { cards }) => this.play(chair, cards), ...this.ownMoves };
  }

  /** Partners sit opposite each other before the first cards come. */
  deal(): void {
    if (this.table.round === 1) this.#teams?.settle();
    this.begin();
  }
  /** Deals the round and tells it, and goes on with `askNext`. */
  protected abstract begin(): void;

  get between(): Readonly<Record<string, Move>> {
    return this.#teams?.moves ?? {};
  }
  readied(chair: number): void {
    this.#teams?.readied(chair);
  }

  /** What players do beyond playing. */
  protected get ownMoves(): Readonly<Record<string, Move>> {
    return {};
  }
  /** What the game tells with each turn. */
  protected turnDetails(_round: R): Partial<Details<NonNullable<Ids["turn"]>, TurnNotice>> {
    return {};
  }
  /** What the game tells with each play. */
  protected playDetails(_round: R, _cards: readonly number[]): Partial<Details<Ids["played"], PlayReport>> {
    return {};
  }
  /** What the game tells with each trick: what everybody has now. */
  protected abstract trickDetails(round: R): Details<Ids["trick"], TrickReport>;

  protected turnOf({ hands, seat, standing }: R): Turn<Room> {
    return { hand: hands[seat]!, standing, room: this.game.room };
  }

  protected override canBeat(round: R): boolean {
    return this.game.rules.offersFor(this.turnOf(round)).length > 0;
  }

  protected override follow(round: R, cards: readonly number[]): R | string {
    const passes = cards.length === 0 && round.standing.length > 0;
    const play = passes || this.game.rules.judge(cards, this.turnOf(round));
    return typeof play === "string" ? play : { ...round, ...afterMove(round, cards, this.game.company) };
  }

  // --- what is told ---

  protected override tellTurn(chair: number, round: R): void {
    const { standing } = round;
    const first = standing.length === 0;
    const notice: TurnNotice = {
      index: chair,
      first,
      opt_time: this.hasToPass(round) ? 0 : this.table.secondsFromNow,
      ...(!first && { last_out_card: standing }),
    };
    const { turn } = this.game.messages;
    if (turn) this.table.tell(turn, { ...notice, ...this.turnDetails(round) });
  }

  protected override tellPlay(chair: number, cards: readonly number[], round: R): void {
    const { table } = this;
    const { played, points, place } = this.game.messages;
    const left = round.hands[chair - 1]!.length;
    const report: PlayReport = { index: chair, cards, hand_cards_num: left };
    table.tell(played, { ...report, ...this.playDetails(round, cards) });
    if (points && !round.won && pointsOf(cards)) table.tell(points, pointsIn(round.pile));
    if (!left) table.tell(place, { index: chair, rank: round.places.length });
  }

  protected override tellTrick({ winner, cards }: Trick, round: R): void {
    const report: TrickReport = { max_id: winner + 1, cur_round_score: pointsOf(cards) };
    const body = { ...report, ...this.trickDetails(round) };
    this.table.tell(this.game.messages.trick, body as BodyOf<Ids["trick"]>);
  }

  refused(chair: number, _id: string, msg: string): void {
    this.table.tellOne(chair, this.game.messages.played, { index: chair, msg });
  }

  // --- what the table looks like ---

  room(): TrickRoomRecord & Partial<TeamRecord> {
    const { round, secondsLeft, table } = this;
    if (!round) return { ...(table.round === 0 && this.#teams?.record) };
    return {
      ...(!round.isOver && { status: Status.PLAYING, cur_user: round.seat + 1 }),
      // Who has to pass isn't asked, and nobody waits for them.
      ...(!round.isOver && secondsLeft !== undefined && { opt_time: secondsLeft }),
      host_id: round.banker + 1,
      last_out_cards: round.standing,
      // The last trick is taken, too.
      out_logs: round.isOver ? swept(round.last) : round.last,
      table_score: pointsIn(round.pile),
    };
  }

  seat(chair: number, viewer: number): TrickSeatRecord {
    const { round } = this;
    if (!round) return {};
    const hand = round.hands[chair - 1]!;
    return {
      hand_cards: chair === viewer ? hand : [],
      hands_num: hand.length,
      round_rank: round.places.indexOf(chair - 1) + 1 || -1,
    };
  }
}

/** The points that lie in a trick. */
function pointsIn(cards: readonly number[]): TablePoints {
  const of = (face: number) => pointsOf(cards.filter((card) => faceOf(card) === face));
  return {
    score: pointsOf(cards),
    eachFenValue: { cap5FenValue: of(5), cap10FenValue: of(10), capKFenValue: of(13) },
  };
}
