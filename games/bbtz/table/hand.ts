import type { CardGroup } from "#games/shared/poker/table/hand-groups";
import { BBTZLogicType as Kind, readPlay } from "../rules/plays";
import { arrange, splitHand } from "../rules/sorting";

/** The name and colour of each combination. Neighbours differ. */
const LOOKS: Readonly<Record<number, Pick<CardGroup, "name" | "mood">>> = {
  // It says what it is itself.
  [Kind.TIANZHA]: { mood: "gold" },
  [Kind.DIZHA]: { name: "地炸", mood: "red" },
  [Kind.TONGHUASHUN]: { name: "同花顺", mood: "jade" },
  [Kind.BOMB]: { name: "炸弹", mood: "red" },
  [Kind.Z510K]: { name: "正510K", mood: "gold" },
  [Kind.F510K]: { name: "510K", mood: "gold" },
};

/** The hand with its combinations in front, as that split finds them; without one, by value. */
export function groupsIn(codes: readonly number[], order: number | undefined): CardGroup[] {
  const { allMatrix, hand } =
    order === undefined ? { allMatrix: [], hand: arrange(codes).cards } : splitHand(codes, order);
  return [...allMatrix.flat().map((cards) => ({ cards, ...LOOKS[readPlay(cards)!.kind] })), { cards: hand }];
}
