import { gameOf, MainIDGame, PHZSubGame, RoomType } from "#protocol/const";
import type { GoldOptions, RoomOptions, ServerGame } from "#server/game";
import { bestAnswer, type ZipaiQuestion } from "../../shared/zipai/server/stand-in";
import { type PaohuziRoom, roomOf } from "../rules/room";
import type { Params } from "../rules/variant";
import { variants } from "../rules/variants";
import { Paohuzi, weightsOf } from "./paohuzi";

/** What gold rooms have chosen beyond the usual. */
const GOLD: Readonly<Record<number, Partial<GoldOptions<Params>>>> = {
  [PHZSubGame.CDQMT]: {
    params: {
      wanfa_model: 6,
      is_datuanyuan: 1,
      is_beikaobei: 1,
      is_zhenghangxi: 1,
      is_jiahangxi: 1,
      is_siqihong: 1,
    },
  },
  [PHZSubGame.CZZP]: { players: 4, params: { is_ci_ji: 1 } },
  [PHZSubGame.YYWHZ]: { params: { has_quan_ming_tang: 1, has_da_xiao_zi_hu: 1, is_hai_di_hu_4fan: 1 } },
};

/** How a variant's gold rooms are played, if it has any: by what a friend would find chosen. */
function goldRoomOf(subType: number): GoldOptions<Params> | null {
  // A sub type that gameOf doesn't find ends here too, because the optional chain yields
  // undefined.
  if (!gameOf(MainIDGame.GT_PAOHUZI, subType)?.rooms.includes(RoomType.gold)) return null;
  // The entry in GOLD comes last and wins: 郴州 gets 4 players instead of 3. Its params replace the
  // empty ones as a whole, and a variant without an entry keeps the defaults.
  return { players: 3, params: {}, ...GOLD[subType] };
}

const read = ({ subType, players, params }: Readonly<RoomOptions<Params>>): PaohuziRoom =>
  roomOf(subType, players, params);

const game: ServerGame<Params> = {
  mainType: MainIDGame.GT_PAOHUZI,
  subTypes: Object.keys(variants).map(Number),
  players: [3, 2, 4],
  prompts: { messages: [], seconds: "opt_time", number: "action_flag" },
  gold: goldRoomOf,
  // Works from the question alone: the room is built anew from its options, and no open table is
  // needed.
  think(question: ZipaiQuestion<Params>) {
    const room = read(question.options);
    return bestAnswer(question, room.terms, weightsOf(room));
  },
  open: (table) => new Paohuzi(table, read(table.options)),
};

export default game;
