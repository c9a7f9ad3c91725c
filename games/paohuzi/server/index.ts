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
  plays: () => true,
  gold: goldRoomOf,
  open(table) {
    const { subType, players, params } = table.options;
    const read = Object.fromEntries(Object.entries(params).map(([key, value]) => [key, option(value)]));
    return new Paohuzi(table, roomOf(subType, players, read));
  },
};

export default game;
