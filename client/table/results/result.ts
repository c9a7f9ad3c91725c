import type { GamePlayerData } from "../game-player-data";

/** How a round went for one player. A game adds what only its own rows show, such as the cards that were left. */
export interface RoundRow {
  chair: number;
  /** what the round has brought, in points or in gold */
  gain: number;
  /** what the player has now */
  total: number;
  /** a few words below the gain */
  remark?: string;
  /** kinds of win and the like, each on a plate of its own */
  tags?: readonly string[];
  /** Where the row stands, from 1 on. Without it, the player's own is the first. */
  place?: number;
  banker?: boolean;
  /** won or lost as much as can be */
  capped?: boolean;
  /** On golden ground. Without a word from the game it's whoever has won most. */
  won?: boolean;
}

/**
 * "apart": others have won and lost, and the player has nothing to do with it. "nobody": no hand has won the round,
 * whatever else it has brought.
 */
export type Verdict = "won" | "lost" | "drawn" | "nobody" | "apart";

/** What an advert brings after a game for gold: the loss back, or the gain once more. */
export const Offer = { NONE: 0, NO_LOSS: 1, DOUBLING: 2 } as const;

/** How a round has ended, as the game's own part tells it. */
export interface RoundResult<Row extends RoundRow = RoundRow> {
  rows: readonly Row[];
  /** How it went for the player, where their gain alone doesn't say it. */
  verdict?: Verdict;
  /** It was the last round: the match's result follows. */
  isLast?: boolean;
  /** The game goes on by itself after so many seconds. */
  seconds?: number;
}

/** A player's match. */
export interface MatchRow {
  chair: number;
  total: number;
  /** what each round has brought; null for one that was played before the player came */
  rounds?: readonly (number | null)[];
  /** what the end of the match has brought on top of the rounds: 打鸟, 24 */
  extras?: readonly (readonly [name: string, gain: number])[];
  /** on their portrait, for what they have bet on the match: 鸟 */
  seal?: string;
  /** what the player is called for it, beside the big winner: 炮王 */
  title?: string;
  /** what else is counted, where no rounds are told: 自摸, 2 */
  counts?: readonly (readonly [name: string, times: number])[];
  /** a few words below the total */
  remark?: string;
  /** further lines for the text that players hand on */
  lines?: readonly string[];
}

export interface MatchResult {
  rows: readonly MatchRow[];
}

/** A row with whoever it is about. */
export type Seated<Row> = Row & { player: GamePlayerData; own: boolean };

/** What is drawn of a round's result. */
export interface RoundView<Row extends RoundRow = RoundRow> {
  game: string;
  /** the round; for gold, the stake */
  round: string;
  verdict: Verdict;
  forGold: boolean;
  /** It has been played long ago: there is nothing to go on to. */
  isReplay: boolean;
  rows: readonly (Seated<Row> & { won: boolean; bankrupt: boolean })[];
  isLast: boolean;
  offer: number;
  /** when the offer is over, by the device's time */
  offerEnds?: number;
  /** when the game goes on by itself, by the table's time; 0 when it doesn't */
  ends: number;
}

/** What is drawn of a match's result. */
export interface MatchView {
  game: string;
  players: string;
  rounds: string;
  /** the same in the text that players hand on */
  copiedRounds: string;
  room: number;
  time: string;
  /** what the room had agreed on */
  rules: readonly string[];
  rows: readonly (Seated<MatchRow> & { best: boolean })[];
}
