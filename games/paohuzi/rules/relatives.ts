import { PHZSubGame } from "#protocol/const";

/** Variants that friends can't choose have no options of their own, and are played by those of a relative. */
const RELATIVES: Readonly<Record<number, number>> = {
  [PHZSubGame.CDQMT]: PHZSubGame.CDPHZ,
  [PHZSubGame.HSSHK]: PHZSubGame.HYSHK,
};

/** The variant whose options this one is played by. */
export const optionsLike = (subType: number): number => RELATIVES[subType] ?? subType;
