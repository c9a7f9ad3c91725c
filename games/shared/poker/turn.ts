import { without } from "../cards";

/** Cards read as a pattern of their game. */
export interface Play {
  kind: number;
  /** Decides against another play of the same kind and size. */
  rank: number;
  /** As they lie on the table: the deciding cards first, then those that they take along. */
  cards: readonly number[];
}

/** What a player to act has before them. */
export interface Turn<Rules = unknown> {
  hand: readonly number[];
  /** The play to beat; empty for a player who leads. */
  standing: readonly number[];
  /** What the room's options change about the plays. */
  rules: Rules;
}

/** What a game says of its plays. */
export interface PlayRules<Rules> {
  /** The cards, in any order, as a play; nothing when they are none. */
  readPlay(cards: readonly number[], rules: Rules): Play | undefined;
  /** True when `play` may be put on `standing`. */
  beats(play: Play, standing: Play, rules: Rules): boolean;
  /** What can be played, the best offer first; empty exactly when nothing can, and then one has to pass. */
  offersFor(turn: Turn<Rules>): Play[];
}

/** What follows from the plays of a game about a player's turn. */
export function turnsOf<Rules>({ readPlay, beats, offersFor }: PlayRules<Rules>) {
  /** The play that `cards` make in this turn, or the reason why they can't be played, in the words that players read. */
  const judge = (cards: readonly number[], { hand, standing, rules }: Turn<Rules>): Play | string => {
    if (cards.length === 0) return "请选择要出的牌";
    const play = readPlay(cards, rules);
    if (!play || !without(hand, cards)) return "牌型不正确";
    const target = readPlay(standing, rules);
    if (!target || beats(play, target, rules)) return play;
    return play.kind === target.kind && play.rank <= target.rank ? "牌型大小错误" : "牌型选择错误";
  };
  return {
    judge,
    /** The play that `cards` make in this turn, or nothing when the rules forbid them. */
    legalPlay(cards: readonly number[], turn: Turn<Rules>): Play | undefined {
      const play = judge(cards, turn);
      return typeof play === "string" ? undefined : play;
    },
    /** Whether the hand has anything to play. Who follows and has nothing must pass. */
    canPlay: (turn: Turn<Rules>): boolean => offersFor(turn).length > 0,
  };
}
