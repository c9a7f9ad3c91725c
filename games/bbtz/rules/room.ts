import type { ParamsOf } from "../../shared/options/table";
import { pack52 } from "../../shared/poker/cards";
import type options from "../options";

/** The one joker, which played alone is the sky bomb. */
export const JOKER = 0x42;

/** All options of a room. */
export type BbtzParams = ParamsOf<typeof options>;

/** Those that change how it is played, under the names that travel. */
export interface BBTZOptions {
  /** 可锤: before the deal, everybody may double their stake. */
  canHummer: number;
  /** 正510K分花色: a pure 510K beats one of a lower suit. */
  K510Color: number;
  /** 助抖: who says 陡 doubles for his partner too. */
  isZhuDou: number;
  /** 反枪双进单出: a banker by 反枪 wins double. */
  isShuangJin: number;
  /** How many cards a four may take along. */
  siDai: number;
  /** 显示剩余牌: everybody sees how many cards each hand has. */
  yuPaiCount: number;
}

/** Whoever has it leads the first trick. */
export const FIRST_CARD = 0x33;

export const deck: readonly number[] = [...pack52(), JOKER];

/** How many cards each seat gets. The short hand moves on by one seat with each round. */
export const handSizes = (round: number): number[] => [0, 1, 2].map((seat) => (seat === round % 3 ? 17 : 18));

/** When a round ends, and who leads for a partner who is out: the two who do not bank play together. */
export const companyOf = (banker: number) => ({
  isOver: (places: readonly number[]): boolean => places.includes(banker) || places.length === 2,
  partnerOf: (seat: number): number | undefined => (seat === banker ? undefined : 3 - banker - seat),
});
