import { pack52 } from "../../shared/poker/cards";

/** The one joker, which played alone is the sky bomb. */
export const JOKER = 0x42;

/** What can be chosen for a room, under the names that travel. */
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

/** The options of a room; what nobody has chosen is off, and a four takes one card along. */
export const optionsOf = (params: Readonly<Record<string, unknown>>): BBTZOptions => {
  const of = (name: keyof BBTZOptions, usual = 0) => Number(params[name]) || usual;
  return {
    canHummer: of("canHummer"),
    K510Color: of("K510Color"),
    isZhuDou: of("isZhuDou"),
    isShuangJin: of("isShuangJin"),
    siDai: of("siDai", 1),
    yuPaiCount: of("yuPaiCount"),
  };
};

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
