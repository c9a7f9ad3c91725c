import { without } from "../../cards";
import type { Play, PlayRules } from "./turn";

/** A play with the rank that decides against another one of the same kind. */
export interface RankedPlay extends Play {
  rank: number;
}

/** How a game judges where cards may be played whenever they are a play, and beat the standing one. */
export const judgeBy =
  <Room, P extends RankedPlay>(
    readPlay: (cards: readonly number[], room: Room) => P | undefined,
    beats: (play: P, standing: P, room: Room) => boolean,
  ): PlayRules<Room, P>["judge"] =>
  (cards, { hand, standing, room: rules }) => {
    if (cards.length === 0) return "请选择要出的牌";
    const play = readPlay(cards, rules);
    if (!play || !without(hand, cards)) return "牌型不正确";
    const target = readPlay(standing, rules);
    if (!target || beats(play, target, rules)) return play;
    return play.kind === target.kind && play.rank <= target.rank ? "牌型大小错误" : "牌型选择错误";
  };
