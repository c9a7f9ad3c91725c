import { allGameDef, GameState, GameSwitchID, MainIDGame, RoomType } from "#protocol/const";

/** Families that have no table anywhere: the lobby doesn't show them. */
const without: readonly MainIDGame[] = [
  MainIDGame.GT_DOU_DI_ZHU,
  MainIDGame.GT_GDY,
  MainIDGame.GT_DZD,
  MainIDGame.GT_DHJ,
  MainIDGame.GT_510K,
];

/** The games that the lobby offers in one kind of room. Of variants with the same name it shows the first. */
const offered = (room: RoomType) =>
  allGameDef
    .filter(({ mainID, rooms }) => rooms.includes(room) && !without.includes(mainID))
    .filter(({ name }, i, games) => games.findIndex((game) => game.name === name) === i)
    .map(({ mainID, sub_type }, i) => ({ mainID, sub_type, sortID: i + 1, state: GameState.normal }));

/** What has no server side or no dialog yet. Whoever builds the feature takes its line out. */
const hidden: readonly GameSwitchID[] = [
  GameSwitchID.eDailyPack,
  GameSwitchID.eShop,
  GameSwitchID.eShare,
  GameSwitchID.eBtnSet,
  GameSwitchID.eCreateRoom,
  GameSwitchID.eAdvice,
  GameSwitchID.eMail,
  GameSwitchID.eActivity,
  GameSwitchID.eNotice,
  GameSwitchID.eSign,
  GameSwitchID.eRelief,
  GameSwitchID.eFirstPack,
  GameSwitchID.eGameEndAdvice,
  GameSwitchID.eHappyPack,
  GameSwitchID.eShopDress,
  GameSwitchID.eGoldPray,
  GameSwitchID.eSrfPray,
  GameSwitchID.eShopPray,
  GameSwitchID.eShopProp,
  GameSwitchID.eSrfxipai,
  GameSwitchID.eFuli,
  GameSwitchID.eYueKa,
  GameSwitchID.eEnterGameGuide,
  GameSwitchID.eSearchGameGuide,
  GameSwitchID.eTuiJianGuan,
  GameSwitchID.freeGold,
];

/** The configuration that every player gets after the login: games, features and a few numbers. */
export const channelConfig = {
  allPrivateCfg: offered(RoomType.srf),
  allGoldCfg: offered(RoomType.gold),
  allPackCfg: [],
  allBtnCfg: hidden.map((id) => ({ id, state: GameState.hide })),
  /** seconds */
  game_continue_time: 10,
  game_expression_time: 5,
  relief_cfg: { relief_limit: 2000 },
  ios_show_shop_num: 0,
};
