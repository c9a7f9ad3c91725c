import type { Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { BodyOf, Exactly } from "#protocol/bodies";
import type { PropOffer } from "#protocol/bodies/economy";
import type { RoomParams, SeatRecord } from "#protocol/bodies/rooms";
import type { Body } from "#protocol/codec";
import type { MainIDGame, MessageId, RoomType } from "#protocol/const";

/**
 * A game's side of the server. `games/<name>/server/index.ts` exports one as its default; the server finds it there.
 *
 * The server does what all games share: seats, ready, rounds, leaving and dismissing, chat, auto-play, time limits,
 * bots, gold, coming back after a lost connection, and records. The game deals, judges the players' moves and tells
 * them what happened. `tests/high-card/` is a whole one, with turns; in `testing/sealed-cards.ts` all play at once.
 *
 * `Params` are the options of its rooms, by the type of their table: `ParamsOf<typeof options>`.
 */
export interface ServerGame<Params extends object = object> {
  mainType: MainIDGame;
  /** The variants that can be played. All others of the family are refused as not open yet. */
  subTypes: readonly number[];
  /** The client has no table for it yet: players aren't offered it, and can't open a room. */
  isHidden?: boolean;
  /** The message that tells the others who has sat down, when it isn't the usual `S2C_TABLE_USER_INFO`. */
  seated?: MessageId;
  /** How many phrases its players can say with one press, when the table has its own. */
  phrases?: number;
  /** The numbers of players that can play it, the usual one first. */
  players: readonly number[];
  /**
   * How many players a round needs, where free chairs keep nobody from playing. Friends may then come in the middle of
   * the match, even of a round: on a free chair, without cards until the next one, or in the place of a bot. They are
   * ready at once, and before the first round the owner's `ready` begins it.
   */
  fewest?: number;
  /** How its messages ask, for players who lose the connection while they think, or answer too late. */
  prompts?: Prompts;
  /** Looks at the options of a new private room, and may put them right. */
  check?(options: RoomOptions<Params>): void;
  /**
   * How a gold room of the variant is played (one round, if not said otherwise); null or missing when there is none. Of its
   * options it says those that aren't as usual.
   */
  gold?(subType: number): GoldOptions<Params> | null;
  /** Opens a table. Nobody sits there yet. */
  open(table: Table<Params>): RunningGame;
  /**
   * Finds the answer that a table's `choose` leaves to it. That happens on another thread, from nothing but the sight:
   * what takes a bot longer than a move takes the server belongs here.
   */
  think?(sight: object, random: Random): Answer;
}

/** How a room is played. */
export interface RoomOptions<Params extends object = object> {
  subType: number;
  players: number;
  /** 0 when the game itself decides how long a match lasts */
  rounds: number;
  /** The options of the create-room dialog. Whatever was sent or kept, they are as its table allows them. */
  params: RoomParams & Params;
  /** For a match by the clock: the round in which they run out is the last one. `check` sets it. */
  minutes?: number;
  /** Seconds for an answer, where players have a limit without having agreed on auto-play. `check` sets it. */
  seconds?: number;
  /** Nobody may come any more once the first round has begun, although the game allows it. `check` sets it. */
  closes?: boolean;
}

/** The same as somebody asks for it, or as an older version has kept it: `Room` puts its options right. */
export interface RoomWish extends Omit<RoomOptions, "params"> {
  params: object;
}

export interface GoldOptions<Params extends object = object>
  extends Partial<Omit<RoomOptions, "players" | "params">> {
  players: number;
  params: Partial<Params>;
}

export interface PropUse {
  isUsed: boolean;
  /** for who has none, if they can pay for it */
  offer: PropOffer | null;
}

/** How a game's messages ask. */
export interface Prompts {
  /** The messages that ask. Whoever comes back finds the last one that still waits as `lastpacket` of their seat. */
  messages: readonly MessageId[];
  /** Their field with the seconds of a clock, and that of results: whoever comes back finds in it what is left of them. */
  seconds: string;
  /** The field in which an answer repeats its question's number. One to an earlier question is passed over. */
  number?: string;
}

/** A player's place. Chairs count from 1. */
export interface Seat {
  readonly chair: number;
  readonly uid: number;
  readonly name: string;
  readonly head: string;
  /** what the table shows beside the player: the points of the match so far, or the gold in a gold room */
  readonly score: number;
  readonly bot: boolean;
  /** the server plays for this player */
  readonly auto: boolean;
  readonly offline: boolean;
}

/** What a seat is being asked. */
export interface Question {
  readonly number: number;
  /** the moves that answer it */
  readonly moves: readonly string[];
  /** seconds left on the clock */
  readonly secondsLeft: number;
  /** Silence is an answer, too. */
  readonly isForced: boolean;
}

/** Points by chair, those of chair 1 first. Whoever doesn't play has 0; nothing at the end of the list counts as 0. */
export type Points = readonly number[];

/** What a player does: gets the chair and the request, whose fields nobody has checked yet (see read.ts). */
export type Move = (chair: number, request: Body) => void;

/**
 * The game at one table, from the first round to the last.
 *
 * A move that breaks the rules throws a `Refusal` before it has changed anything; the question stays open then.
 */
export interface RunningGame {
  /** A round begins: deals, tells the players and asks whoever is first. */
  deal(): void;
  /** The answers to {@link Table.ask}, by message id. Only a seat that was asked gets here, once for each question. */
  readonly moves: Readonly<Record<string, Move>>;
  /** What any seat may do at any time of a round. */
  readonly anytime?: Readonly<Record<string, Move>>;
  /** What any seat may do before a round, such as choosing a team. What it changes of the `memory` is kept. */
  readonly between?: Readonly<Record<string, Move>>;
  /** Somebody is ready for the next round: a player, a bot, or who is away and has the server do it. */
  readied?(chair: number): void;
  /**
   * A legal answer for a bot, or for a player who is away: one of the `moves` and its request. Or what the game's `think`
   * has to know to find one.
   */
  choose(chair: number): Answer | Thought;
  /** The simplest legal answer, for the day when `choose` is wrong or takes too long. Without it, that ends the room. */
  plain?(chair: number): Answer;
  /** The game's fields of `roomInfo`. Called before the first round too. */
  room?(): Body;
  /** The game's fields of a seat as the player on chair `viewer` may see them: the hand only when it's their own. */
  seat?(chair: number, viewer: number): Body;
  /** Fields beside `roomInfo`. */
  more?(viewer: number): Body;
  /** How a refused move is told. Without it the player sees the text as a toast. */
  refused?(chair: number, id: string, text: string): void;
  /**
   * What a running round brings that the players dismiss, on top of what they have paid in it. If there is either, it
   * counts as a round.
   */
  unpaid?(): Points;
  /** The players have dismissed the room in the middle of the match: tells them its result. */
  dismissed(): void;
}

/** A move as its player sends it: what bots decide, and what the server plays for who is away. */
export type Answer = [id: MessageId, request: Body];

/** Something to think over. */
export interface Thought {
  /** What the player on the chair sees, and no more, in data that another thread can be sent. */
  readonly sight: object;
}

/** What a table offers to its game. */
export interface Table<Params extends object = object> {
  readonly id: number;
  readonly type: RoomType;
  readonly options: Readonly<RoomOptions<Params>>;
  /** What a point is worth in gold; 1 in a private room. */
  readonly base: number;
  /** The running round, or the last one; 0 before the first. */
  readonly round: number;
  /** True in the round that ends the match: its result shows the match's result too. Ask after `endRound`. */
  readonly isLastRound: boolean;
  /** What each round that has ended has brought, for the match's result. Ask after `endRound`. */
  readonly results: readonly Points[];
  /** What is left of the match's `minutes`; null where rounds are counted. */
  readonly matchSecondsLeft: number | null;
  /** How long a player has for a usual answer: what the clocks show. */
  readonly seconds: number;
  /** The same for a clock that begins now: also what the players' tables still need to show what they were told. */
  readonly secondsFromNow: number;
  /** For a round's result: after so many seconds the server goes on to the next one for the player. 0 when it doesn't. */
  secondsToRead(chair: number): number;
  readonly random: Random;
  /**
   * What the game carries on from round to round, such as the banker, a series or the match's totals. Ask for it when the
   * table is opened, and change it in place: the table keeps it, and after a restart of the server the game gets it back
   * as it was when the last round ended. It may hold whatever JSON can say. Parts of a game may ask for fields of their
   * own.
   */
  memory<Fields extends object>(initial: Fields): Fields;
  /** The deck in the order in which it is dealt. Use nothing else to shuffle: tests stack the deck here. */
  shuffled<Card>(deck: readonly Card[]): Card[];
  seat(chair: number): Seat;
  /** Everybody who sits here, by chair. There may be gaps where a game needs no full table. */
  seats(): readonly Seat[];
  /** Gets a seat ready for the next round, as its player's own button does. */
  ready(chair: number): void;
  /**
   * The players change places before the cards are dealt: who has sat on chair `from[0]` is on the first one now, and so
   * on. Gives the seats as they are now, for the game to tell.
   */
  reseat(from: readonly number[]): readonly SeatRecord[];

  /** Tells everybody. Replays show it. */
  tell<Id extends MessageId>(id: Id, body: BodyOf<Id>): void;
  /** Tells one player. Replays don't show it. */
  tellOne<Id extends MessageId>(chair: number, id: Id, body: BodyOf<Id>): void;
  /** Tells everybody their own version, and replays `open`, the one that shows all hands. */
  tellEach<Id extends MessageId, Version, Open>(
    id: Id,
    version: (chair: number) => Exactly<BodyOf<Id>, Version>,
    open?: Exactly<BodyOf<Id>, Open>,
  ): void;

  /** Tells nobody at the table, but replays show it. */
  note<Id extends MessageId>(id: Id, body: BodyOf<Id>): void;

  /**
   * Waits for an answer of the seat: one of `moves`, or any of the game's. Several seats may be asked at once. A bot
   * answers after a moment; so does the server for a player on auto-play, or for one who takes longer than `seconds`
   * where the room has a time limit. Gives back the question's number, for the message that asks.
   *
   * `isForced`: silence is an answer, too, be it the only one or a no. The server gives it in every room when the time is
   * up, and nobody counts as away for that whose device is awake.
   */
  ask(
    chair: number,
    question?: { moves?: readonly MessageId[]; seconds?: number; isForced?: boolean },
  ): number;
  /** What the seat is being asked, if anything. */
  asked(chair: number): Question | null;
  /** Takes back every open question. */
  stopAsking(): void;
  /**
   * Goes on with the round later. Like all clocks, it rests while friends vote about dismissing the room, and while none of
   * them is connected.
   */
  after(ms: number, run: () => void): Timer;

  /**
   * What is being told takes the players' tables so many seconds to show, after all that they still show. Whoever is asked
   * meanwhile may answer at once, but has their time from then on, and bots think no sooner.
   */
  shows(seconds: number): void;
  /** The moment at which everybody has seen all that was told so far, in milliseconds. */
  readonly seenAt: number;
  /** Goes on with the round once everybody has seen what was told: at once, if they have. */
  whenSeen(run: () => void): void;

  /** Uses one of the props of whoever sits there, if they have it. */
  useProp(chair: number, prop: number): PropUse;

  /**
   * The replay of this round begins here: with the table as each player sees it now, followed by all that `tell` and
   * `tellEach` say from now on. Call it when the cards are dealt, before you tell it.
   */
  record(): void;
  /**
   * Moves points between the seats at once, in the middle of a round, or after it for what a match's result has beyond
   * its rounds. Returns what everybody has really won or lost: in a gold room that is gold, and nobody loses more than
   * they have.
   */
  pay(points: Points): Points;
  /**
   * Pays the round's points and ends it. Returns what everybody has won or lost in the whole round. Tell the result
   * after it, in the same move: whoever comes back before the next round is told it again.
   */
  endRound(points: Points): Points;
  /** After this round the match is over, however many rounds were agreed. */
  endMatch(): void;
}
