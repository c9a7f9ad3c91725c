import type { CardGroup } from "#games/shared/poker/table/hand-groups";
import { dealGroups, KINDS, playable, THLLogicType } from "../rules/groups";
import { type THLOptions, tongHuaOf } from "../rules/room";

/** The hand in piles, one for each group, the strongest first. A tap takes the whole pile. */
export const pilesOf =
  (room: Pick<THLOptions, "ji_fu_pai">) =>
  (cards: readonly number[]): CardGroup[] =>
    playable(dealGroups(cards, tongHuaOf(room)))
      .reverse()
      .map(({ type, cards }) => ({
        cards,
        isPlain: true,
        name: `${KINDS[type]}\n${cards.length}张`,
        isWhole: true,
        mood: type === THLLogicType.TONG_HUA ? "gold" : type === THLLogicType.BOMB ? "red" : "night",
      }));
