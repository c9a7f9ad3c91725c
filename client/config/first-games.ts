/*
 * Supplies the lists of friends' rooms and gold games that HostConfig starts with. They have the
 * form of a server's lists and pass through the same `catalogueOf`, which looks up each game's
 * name and ids, leaves out what the client doesn't offer and sorts by sortID. A server's choice
 * later replaces both lists together instead of being merged into them.
 */
import {
  BBTZSubGame,
  DHJSubGame,
  DTZSubGame,
  DZDSubGame,
  GameState,
  GDYSubGame,
  MahjongSubGame,
  MainIDGame,
  PDKSubGame,
  PHZSubGame,
  QFSubGame,
  SDHSubGame,
  SSSSubGame,
  THLSubGame,
  WSKSubGame,
} from "#protocol/const";
import type { GameLists, ListedGame } from "./game-catalogue";

/**
 * Gives all the sub types of one call the same place: `listed(2, GT_510K, JD510K, EZ510K)` makes
 * two entries with sortID 2. Sorting is stable, so among equal places the order written below
 * decides, and moving a line moves its games in the lobby.
 */
const listed = (sortID: number, mainID: MainIDGame, ...subTypes: number[]): ListedGame[] =>
  subTypes.map((sub_type) => ({ mainID, sub_type, sortID, state: GameState.normal }));

/** The games that are on offer until a server has told its own choice. */
export const firstGames: GameLists = {
  allPrivateCfg: [
    ...listed(1, MainIDGame.GT_PAOHUZI, PHZSubGame.PHZ),
    ...listed(2, MainIDGame.GT_MA_JIANG, MahjongSubGame.CSMJ),
    ...listed(2, MainIDGame.GT_510K, WSKSubGame.JD510K, WSKSubGame.EZ510K),
    ...listed(1, MainIDGame.GT_GDY, GDYSubGame.GDY),
    ...listed(1, MainIDGame.GT_DZD, DZDSubGame.DZD),
    ...listed(1, MainIDGame.GT_DHJ, DHJSubGame.DHJ),
    ...listed(1, MainIDGame.GT_BBTZ, BBTZSubGame.BBTZ),
    ...listed(1, MainIDGame.GT_DATONGZI, DTZSubGame.DTZ),
    ...listed(1, MainIDGame.GT_THL, THLSubGame.THL),
    ...listed(1, MainIDGame.GT_QIANFEN, QFSubGame.QF),
    ...listed(1, MainIDGame.GT_SSS, SSSSubGame.SSS),
  ],
  allGoldCfg: [
    ...listed(1, MainIDGame.GT_PAOHUZI, PHZSubGame.PHZ),
    ...listed(2, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK, PDKSubGame.PDK_15Z, PDKSubGame.PDK_DOUBLE),
    ...listed(2, MainIDGame.GT_PAO_DE_KUAI, PDKSubGame.PDK_DOUBLE_15Z, PDKSubGame.PDK_WZ),
    ...listed(2, MainIDGame.GT_SAN_DA_HA, SDHSubGame.SDH, SDHSubGame.SDH_NS, SDHSubGame.XTSDH),
    ...listed(2, MainIDGame.GT_SAN_DA_HA, SDHSubGame.XTSDH_NS, SDHSubGame.S27K, SDHSubGame.S27K_NS),
    ...listed(2, MainIDGame.GT_SAN_DA_HA, SDHSubGame.HYSDH, SDHSubGame.ZZEQG, SDHSubGame.ZZEQGEX),
    ...listed(2, MainIDGame.GT_GDY, GDYSubGame.GDY, GDYSubGame.GDY_LAI_ZI),
    ...listed(2, MainIDGame.GT_MA_JIANG, MahjongSubGame.HZMJ, MahjongSubGame.ZZMJ, MahjongSubGame.CSMJ),
    ...listed(2, MainIDGame.GT_510K, WSKSubGame.JD510K, WSKSubGame.EZ510K),
    ...listed(2, MainIDGame.GT_DATONGZI, DTZSubGame.DTZ),
    ...listed(2, MainIDGame.GT_THL, THLSubGame.THL),
    ...listed(2, MainIDGame.GT_QIANFEN, QFSubGame.QF),
    ...listed(2, MainIDGame.GT_SSS, SSSSubGame.SSS),
  ],
};
