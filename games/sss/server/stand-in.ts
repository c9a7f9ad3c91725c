/*
 * Turns an arrangement into the message a player would send, so that bots' answers pass the same
 * judging as anybody's.
 */
import { NetId } from "#protocol/const";
import type { Answer } from "#server/game";
import type { SSSArranged } from "../messages";
import { isSpecial, Place } from "../rules/groups";
import type { SSSOrder } from "../rules/rows";
import { recommend } from "../rules/search";

/** What a player sees who has to arrange. */
export interface Dealt {
  readonly cards: readonly number[];
  readonly order: SSSOrder;
}

/**
 * A special hand carries its kind on the back row, so special_type is read there.
 */
export const answerWith = (cards_groups: SSSArranged): Answer => [
  NetId.C2S_SHISANSHUI_LI_CARD,
  {
    cards_groups,
    is_special: Number(isSpecial(cards_groups)),
    special_type: cards_groups[Place.back]!.cardsType,
  },
];

/** How a bot arranges its cards. */
export const bestAnswer = ({ cards, order }: Dealt): Answer => answerWith(recommend(cards, order, 1)[0]!);
