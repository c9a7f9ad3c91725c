import type { Timer } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { BodyOf } from "#protocol/bodies";
import type { Body } from "#protocol/codec";
import type { MainIDGame, MessageId, RoomType } from "#protocol/const";

/**
 * A game's side of the server. `games/<name>/server/index.ts` exports one as its default; the server finds it there.
 *
 * The server does what all games share: seats, ready, rounds, leaving and dismissing, chat, auto-play, time limits,
 * bots, gold, coming back after a lost connection, and records. The game deals, judges the players' moves and tells
 * them what happened. `testing/high-card.ts` is a whole one.
 */
export interface ServerGame {
  mainType: MainIDGame;
  /** The variants that can be played. All others of the family are refused as not open yet. */
  subTypes: readonly number[];
  /** The message that tells the others who has sat down, when it isn't the usual `S2C_TABLE_USER_INFO`. */
  seated?: MessageId;
  /** The numbers of players that can play it, the usual one first. */
  players: readonly number[];
  /** Looks at the options of a new private room. Throws a `Refusal` for what can't be played; may put options right. */
  check?(options: RoomOptions): void;
  /** How a gold room of the variant is played; null or missing when there is none. */
  gold?(subType: number): { players: number; params: Body } | null;
  /** Opens a table. Nobody sits there yet. */
  open(table: Table): Play;
  /** The reply that shows the room to a player, for families whose reply has another shape than {@link RoomReply}. */
  reply?(reply: RoomReply, table: Table): Body;
  /** The same for the beginning of a replay, where every seat shows its hand. */
  replay?(reply: RoomReply, table: Table): Body;
}

/** What a private room was created with. */
export interface RoomOptions {
  subType: number;
  players: number;
  /** 0 when the game itself decides how long a match lasts */
  rounds: number;
  /** The options of the create-room dialog. They come from a player: check what you compute with. */
  params: Body;
}

/** Create, join and rejoin replies, and the beginning of a replay. */
export interface RoomReply extends Body {
  roomInfo: Body;
  /** the seat of the player who gets the reply */
  selfInfo: Body;
  othersInfo: Body[];
  /** the level of a gold room */
  cnf?: Body;
  /** a vote about dismissing the room */
  vote?: Body;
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

/** What a player does: gets the chair and the request, whose fields nobody has checked yet (see read.ts). */
export type Move = (chair: number, request: Body) => void;

/**
 * The game at one table, from the first round to the last.
 *
 * A move that breaks the rules throws a `Refusal` before it has changed anything; the question stays open then.
 */
export interface Play {
  /** A round begins: deals, tells the players and asks whoever is first. */
  deal(): void;
  /** The answers to {@link Table.ask}, by message id. Only a seat that was asked gets here, once for each question. */
  readonly moves: Readonly<Record<string, Move>>;
  /** What any seat may do at any time of a round. */
  readonly anytime?: Readonly<Record<string, Move>>;
  /** A legal answer for a bot, or for a player who is away: one of the `moves` and its request. */
  choose(chair: number): [id: MessageId, request: Body];
  /** The game's fields of `roomInfo`. Called before the first round too. */
  room?(): Body;
  /** The game's fields of a seat as the player on chair `viewer` may see them: the hand only when it's their own. */
  seat?(chair: number, viewer: number): Body;
  /** Fields beside `roomInfo`. */
  more?(viewer: number): Body;
  /** How a refused move is told. Without it the player sees the text as a toast. */
  refused?(chair: number, id: string, text: string): void;
  /** The players have dismissed the room in the middle of the match: tells them its result. */
  dismissed(): void;
}

/** What a table offers to its game. */
export interface Table {
  readonly id: number;
  readonly type: RoomType;
  readonly options: Readonly<RoomOptions>;
  /** What a point is worth in gold; 1 in a private room. */
  readonly base: number;
  /** The running round, or the last one; 0 before the first. */
  readonly round: number;
  /** True in the round that ends the match: its result shows the match's result too. */
  readonly isLastRound: boolean;
  /** How long a player has for a usual answer: what the clocks show. */
  readonly seconds: number;
  readonly random: Random;
  seat(chair: number): Seat;
  /** Everybody who sits here, by chair. */
  seats(): readonly Seat[];

  /** Tells everybody. Replays show it. */
  tell<Id extends MessageId>(id: Id, body: BodyOf<Id>): void;
  /** Tells one player. Replays don't show it. */
  tellOne<Id extends MessageId>(chair: number, id: Id, body: BodyOf<Id>): void;
  /** Tells everybody their own version, and replays `open`, the one that shows all hands. */
  tellEach<Id extends MessageId>(id: Id, version: (chair: number) => BodyOf<Id>, open?: BodyOf<Id>): void;

  /**
   * Waits for an answer of the seat. A bot answers after a moment; so does the server for a player on auto-play, or
   * for one who takes longer than `seconds` where the room has a time limit.
   */
  ask(chair: number, seconds?: number): void;
  /** Takes back every open question. */
  stopAsking(): void;
  isAsked(chair: number): boolean;
  /** Goes on with the round later. */
  after(ms: number, run: () => void): Timer;

  /**
   * The replay of this round begins here: with the table as each player sees it now, followed by all that `tell` and
   * `tellEach` say from now on. Call it when the cards are dealt, before you tell it.
   */
  record(): void;
  /**
   * Ends the round with each seat's points, by chair. Returns what everybody has really won or lost: in a gold room
   * that is gold, and nobody loses more than they have. Tell the result after it, in the same move.
   */
  endRound(points: readonly number[]): readonly number[];
  /** After this round the match is over, however many rounds were agreed. */
  endMatch(): void;
}
