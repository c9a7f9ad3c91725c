import type { ParamsOf } from "../../shared/options/table";
import { faceOf, pack52 } from "../../shared/poker/cards";
import type options from "../options";

/** All options of a room. */
export type ThlParams = ParamsOf<typeof options>;

/** Those that change how it is played, under the names that travel. */
export interface THLOptions {
  /** Packs: 16 or 21. */
  ji_fu_pai: number;
  /** 沉死: 1 all to the opponents, 0 half of it. */
  has_chen_si_fen: number;
  /** 倒负: 1 counts below nothing stand. */
  is_dao_fu_jie_suan: number;
  /** 喜分 of a tong hua: 1 adds for every card, 2 doubles up to `tong_hua_chen_fa_jia` cards. */
  tong_hua_suan_fa: number;
  tong_hua_chen_fa_jia: number;
  tong_hua_jia_fen: number;
  /** What the first one out gets from the other of two players. */
  jie_suan_reward: number;
  /** 显示剩余牌: everybody sees how many cards the others hold. */
  is_show_shen_yu_card_count: number;
  /** 可投降: a player may ask the others to end the round. */
  can_tou_xiang: number;
}

/** The deck of a room, and how many cards each player gets: a quarter, however many they are. */
export function dealOf({ ji_fu_pai }: Pick<THLOptions, "ji_fu_pai">): { deck: number[]; handSize: number } {
  const pack = pack52().filter((card) => faceOf(card) !== 8);
  const deck = Array.from({ length: ji_fu_pai }, () => pack).flat();
  return { deck, handSize: deck.length / 4 };
}

/** How many equal cards make a tong hua. The table has room for 26 groups, so more packs ask for more cards. */
export const tongHuaOf = ({ ji_fu_pai }: Pick<THLOptions, "ji_fu_pai">): number => (ji_fu_pai > 16 ? 8 : 7);

/** How gold rooms are played, by three. */
export const goldOptions: THLOptions = {
  ji_fu_pai: 16,
  has_chen_si_fen: 1,
  is_dao_fu_jie_suan: 0,
  jie_suan_reward: 0,
  tong_hua_suan_fa: 2,
  tong_hua_chen_fa_jia: 9,
  tong_hua_jia_fen: 500,
  is_show_shen_yu_card_count: 1,
  can_tou_xiang: 0,
};
