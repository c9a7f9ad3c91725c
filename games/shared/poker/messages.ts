/**
 * What games tell in which the tricks bring points: whose turn it is, each play, what lies in the trick and who has taken
 * it. Chairs count from 1, and lists go by chair. A game declares its bodies with these, and adds its own.
 */
import type { BodyOf, IdOf } from "#protocol/bodies";
import type { MessageId } from "#protocol/const";

/** The ids of a game's messages, for its server and its table. */
export interface TrickMessages {
  /** The request to play `cards`; none are a pass. */
  readonly play: MessageId;
  readonly played: IdOf<PlayReport>;
  /** Missing where the game says this in its own way, like the next one. */
  readonly turn?: IdOf<TurnNotice>;
  readonly points?: IdOf<TablePoints>;
  readonly trick: IdOf<TrickReport>;
  readonly place: IdOf<PlaceReport>;
}

/** What a game's message has beyond what all such games say. */
export type Details<Id extends string, Said> = Omit<BodyOf<Id>, keyof Said>;

/** Somebody is to play. */
export interface TurnNotice {
  index: number;
  /** the player leads */
  first: boolean;
  /** the play to beat */
  last_out_card?: readonly number[];
  opt_time: number;
}

/** Somebody has played, or passed with no cards. */
export interface PlayReport {
  index: number;
  cards?: readonly number[];
  /** how many cards that player has left */
  hand_cards_num?: number;
  /** Why the play was refused. Then there are no cards. */
  msg?: string;
}

/** The points in the running trick, and which cards bring them. */
export interface TablePoints {
  score: number;
  eachFenValue: { cap5FenValue: number; cap10FenValue: number; capKFenValue: number };
}

/** Somebody has taken the trick, with so many points. */
export interface TrickReport {
  max_id: number;
  cur_round_score: number;
}

/** Somebody has no cards left, as the first, the second ... */
export interface PlaceReport {
  index: number;
  rank: number;
}

/** `status` of a room that has dealt; before that, a game may have something else to decide. */
export const Status = { BEFORE_DEAL: 1, PLAYING: 3 } as const;

/** The round in the record of a room that has dealt. */
export interface TrickRoomRecord {
  status?: number;
  /** the banker */
  host_id?: number;
  /** whose turn it is, and the seconds that are left */
  cur_user?: number;
  opt_time?: number;
  /** the play to beat */
  last_out_cards?: readonly number[];
  /** what each has done since somebody last led: no cards are a pass */
  out_logs?: readonly (readonly number[] | null)[];
  table_score?: TablePoints;
}

/** The same for a seat. */
export interface TrickSeatRecord {
  /** the cards, where the player may see them */
  hand_cards?: readonly number[];
  hands_num?: number;
  /** the place of who is out; -1 while they are in */
  round_rank?: number;
}
