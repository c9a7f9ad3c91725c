import type { OfferedGame } from "#client/config/game-catalogue";
import { LoginInfo } from "#client/session/login-info";
import { sentFields } from "#games/shared/options/sending";
import type { Options, OptionTable } from "#games/shared/options/table";
import { MainIDGame } from "#protocol/const";

type GameFields = (game: OfferedGame) => object;

const withSubType: GameFields = ({ sub_type }) => ({ sub_type });

/** How the families' requests name the game. Those that aren't here give both types. */
const gameFields: Readonly<Partial<Record<MainIDGame, GameFields>>> = {
  [MainIDGame.GT_MA_JIANG]: ({ sub_type }) => ({ mj_type: sub_type }),
  [MainIDGame.GT_PAO_DE_KUAI]: () => ({ create_id: LoginInfo.loginData?.uid }),
  [MainIDGame.GT_PAOHUZI]: withSubType,
  [MainIDGame.GT_SAN_DA_HA]: withSubType,
  [MainIDGame.GT_DOU_DI_ZHU]: withSubType,
};

const bothTypes: GameFields = ({ mainID, sub_type }) => ({ game_type: mainID, sub_type });

/** The request that creates a room under this number. */
export const createRequest = (
  game: OfferedGame,
  table: OptionTable,
  options: Options,
  room_id: number,
): object => ({
  room_id,
  ...(gameFields[game.mainID] ?? bothTypes)(game),
  // Who pays: the owner does.
  qunzhu: 0,
  ...sentFields(table, options),
});
