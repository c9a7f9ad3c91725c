import {
  allGameDef,
  CurrencyNo,
  type Game,
  GameState,
  GameSwitchID,
  MainIDGame,
  RoomType,
} from "#protocol/const";
import { WELCOME } from "./economy/invitations";
import { POOR } from "./economy/relief";
import type { ServerGame } from "./game";

/** Families that have no table anywhere: the lobby doesn't show them. */
const without: readonly MainIDGame[] = [
  MainIDGame.GT_DOU_DI_ZHU,
  MainIDGame.GT_GDY,
  MainIDGame.GT_DZD,
  MainIDGame.GT_DHJ,
  MainIDGame.GT_510K,
];

const isAlike = (one: Game, other: Game): boolean => one.name === other.name && one.note === other.note;

/** The games that the lobby offers in one kind of room. Of several that nobody could tell apart it shows the first. */
const offered = (room: RoomType, stateOf: (game: Game) => GameState) =>
  allGameDef
    .filter(({ mainID, rooms }) => rooms.includes(room) && !without.includes(mainID))
    .filter((game, i, games) => games.findIndex((other) => isAlike(game, other)) === i)
    .map((game, i) => ({
      ...{ mainID: game.mainID, sub_type: game.sub_type },
      ...{ sortID: i + 1, state: stateOf(game) },
    }));

/** Only games that have a server side can be played. */
const servedState =
  (games: readonly ServerGame[], unserved: GameState) =>
  ({ mainID, sub_type }: Game): GameState =>
    games.some(({ mainType, subTypes }) => mainType === mainID && subTypes.includes(sub_type))
      ? GameState.normal
      : unserved;

/** What costs money. */
const paid: readonly GameSwitchID[] = [GameSwitchID.eDailyPack, GameSwitchID.eYueKa];
/** These work the other way round: while they are hidden, month cards can be bought, and the first pack is for money. */
const paying: readonly GameSwitchID[] = [GameSwitchID.eYueKaGouMai, GameSwitchID.eGiftPackDiamond];

/** The configuration that every player gets after the login: games, features and a few numbers. */
export const channelConfig = (games: readonly ServerGame[], takesMoney: boolean) => ({
  allPrivateCfg: offered(RoomType.srf, servedState(games, GameState.lock)),
  allGoldCfg: offered(RoomType.gold, servedState(games, GameState.hide)),
  allBtnCfg: (takesMoney ? paying : paid).map((id) => ({ id, state: GameState.hide })),
  /** seconds */
  game_continue_time: 10,
  game_expression_time: 5,
  relief_cfg: { relief_limit: POOR },
  ot_bind_config: { currencies: [{ max: WELCOME, currency_id: CurrencyNo.eCurrencyCard }] },
  ios_show_shop_num: 0,
});
