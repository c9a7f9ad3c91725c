import { optionTableOf } from "#games/option-tables";
import { roomOptions } from "#games/shared/options/sending";
import { gameOf, MainIDGame, PHZSubGame, RoomType } from "#protocol/const";
import type { GoldOptions, ServerGame } from "#server/game";
import { option } from "#server/read";
import { roomOf } from "../rules/room";
import type { Params } from "../rules/variant";
import { variants } from "../rules/variants";
import { Paohuzi } from "./paohuzi";

/** Variants that only gold rooms know, and what they are in the options of another one. */
const AS: Readonly<Record<number, { subType: number; params: Params }>> = {
  [PHZSubGame.CDQMT]: { subType: PHZSubGame.CDPHZ, params: { wanfa_model: 6 } },
  [PHZSubGame.HSSHK]: { subType: PHZSubGame.HYSHK, params: {} },
};

/** 内元不可见, 暗歪/暗溜: groups lie open. 花胡子, 天胡不单歪, 过歪不可再歪: what they would change is not settled. */
const NOT_PLAYED: readonly string[] = [
  ...["is_nei_yuan_hide", "is_hide_wai_liu"],
  ...["has_hua_hu_zi", "is_tian_hu_no_wei", "is_over_wei_no_wei"],
];

/** How a variant's gold rooms are played, if it has any: by what a friend would find chosen. */
function goldRoomOf(subType: number): GoldOptions | null {
  if (!gameOf(MainIDGame.GT_PAOHUZI, subType)?.rooms.includes(RoomType.gold)) return null;
  const { subType: like, params } = AS[subType] ?? { subType, params: {} };
  const table = optionTableOf(gameOf(MainIDGame.GT_PAOHUZI, like)!.subID)!;
  return { players: 3, params: roomOptions(table, { count_limit: 3, ...params }) };
}

const game: ServerGame = {
  mainType: MainIDGame.GT_PAOHUZI,
  subTypes: Object.keys(variants).map(Number),
  players: [3, 2, 4],
  prompts: { messages: [], seconds: "opt_time", number: "action_flag" },
  plays: (name) => !NOT_PLAYED.includes(name),
  gold: goldRoomOf,
  open(table) {
    const { subType, players, params } = table.options;
    const read = Object.fromEntries(Object.entries(params).map(([key, value]) => [key, option(value)]));
    return new Paohuzi(table, roomOf(subType, players, read));
  },
};

export default game;
