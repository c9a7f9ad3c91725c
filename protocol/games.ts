import {
  AllGameID,
  BBTZSubGame,
  DDZSubGame,
  DHJSubGame,
  DTZSubGame,
  DZDSubGame,
  GDYSubGame,
  MahjongSubGame,
  MainIDGame,
  PDKSubGame,
  PHZSubGame,
  QFSubGame,
  RoomType,
  SDHSubGame,
  SSSSubGame,
  THLSubGame,
  WSKSubGame,
} from "./game-types";
import type { MessageId } from "./message-id";
import * as NetId from "./net-id";
import { GameState } from "./states";

interface Family<Subs> {
  mainID: MainIDGame;
  subTypes: Subs;
  createRoom: MessageId;
}

const tables = new Map<string, { scene: string; name: string }>();

/** Declares a family: its sub types, the request that creates a room and, by scene, what players call the games. */
function family<Subs extends Record<string, number>>(
  mainID: MainIDGame,
  subTypes: Subs,
  createRoom: MessageId,
  scenes: Record<string, { [game in keyof Subs]?: string }>,
): Family<Subs> {
  for (const [scene, names] of Object.entries(scenes))
    for (const [game, name] of Object.entries(names as Record<string, string>))
      tables.set(`${mainID}_${subTypes[game]}`, { scene, name });
  return { mainID, subTypes, createRoom };
}

const mahjong = family(MainIDGame.GT_MA_JIANG, MahjongSubGame, NetId.C2S_MJ_CREATE_ROOM, {
  MJ: {
    CSMJ: "长沙麻将",
    CSMJ_JD: "长沙麻将经典",
    SXKDDMJ: "扣点点",
    SXTDHMJ: "山西推倒胡",
    TDH: "推倒胡",
    DTGSJMJ: "拐三角",
    HZMJ: "红中麻将",
    HZMJV1: "红中麻将",
    ZZMJ: "转转麻将",
  },
});
const wsk = family(MainIDGame.GT_510K, WSKSubGame, NetId.C2S_510K_CREATE_ROOM, {
  EZ510K: { EZ510K: "鄂州510k" },
  JD510K: { JD510K: "经典510k" },
});
const pdk = family(MainIDGame.GT_PAO_DE_KUAI, PDKSubGame, NetId.C2S_PDK_CREATE_ROOM, {
  PDK: {
    PDK: "跑得快",
    PDK_15Z: "跑得快十五张",
    PDK_DOUBLE: "二人跑得快",
    PDK_DOUBLE_15Z: "二人跑得快十五张",
    PDK_WZ: "王炸跑得快",
  },
});
const ddz = family(MainIDGame.GT_DOU_DI_ZHU, DDZSubGame, NetId.C2S_DDZ_CREATE_ROOM, {
  DDZ: { DDZ: "斗地主" },
});
const sdh = family(MainIDGame.GT_SAN_DA_HA, SDHSubGame, NetId.C2S_SDH_CREATE_ROOM, {
  sandaha: {
    SDH: "三打哈",
    SDH_NS: "三打哈不洗牌",
    XTSDH: "湘潭三打哈",
    XTSDH_NS: "湘潭三打哈不洗牌",
    S27K: "二七王",
    S27K_NS: "二七王不洗牌",
    HYSDH: "衡阳三打哈",
    ZZEQG: "茶陵二七鬼",
    ZZEQGEX: "茶陵二七鬼",
    YUEYANGSDH: "岳阳三打哈",
    NANXIANMOLIUZI: "南县摸溜子",
    YUEYANGSDH_NS: "岳阳三打哈不洗牌",
  },
});
const gdy = family(MainIDGame.GT_GDY, GDYSubGame, NetId.C2S_GAN_DENG_YAN_CREATE_ROOM, {
  GDY: { GDY: "干瞪眼", GDY_LAI_ZI: "干瞪眼癞子场", GDY_CI_JI: "干瞪眼刺激场" },
});
const dzd = family(MainIDGame.GT_DZD, DZDSubGame, NetId.C2S_NEW_DZD_CREATE_ROOM, {
  DZD: { DZD: "茶陵打炸弹" },
});
const dhj = family(MainIDGame.GT_DHJ, DHJSubGame, NetId.C2S_HONGJIAN_CREATE_ROOM, {
  DHJ: { DHJ: "茶陵红尖" },
});
const bbtz = family(MainIDGame.GT_BBTZ, BBTZSubGame, NetId.C2S_TIANZHA_CREATE_ROOM, {
  BBTZ: { BBTZ: "半边天炸" },
});
const dtz = family(MainIDGame.GT_DATONGZI, DTZSubGame, NetId.C2S_DATONGZI_CREATE_ROOM, {
  DTZ: { DTZ: "3人打筒子" },
});
const thl = family(MainIDGame.GT_THL, THLSubGame, NetId.C2S_TONGHUALE_CREATE_ROOM, {
  THL: { THL: "衡阳同花" },
});
const qf = family(MainIDGame.GT_QIANFEN, QFSubGame, NetId.C2S_YJ_QIANFEN_CREATE_ROOM, { QF: { QF: "千分" } });
const sss = family(MainIDGame.GT_SSS, SSSSubGame, NetId.C2S_SHISANSHUI_CREATE_ROOM, {
  SSS: { SSS: "经典玩法" },
});
const zipai = family(MainIDGame.GT_PAOHUZI, PHZSubGame, NetId.C2S_PHZ_CREATE_ROOM, {
  PHZ: { PHZ: "碰胡子", PENGHU_NEW: "碰胡子", PENGHU_NEW_EX: "碰胡子" },
  PaoHZ: {
    CDPHZ: "常德跑胡子",
    CDQMT: "常德全名堂",
    BOPI: "邵阳剥皮",
    FPF: "娄底放炮罚",
    AHPHZ: "安化跑胡子",
    HHHGW: "怀化红拐弯",
    HYLHQ: "衡阳六胡抢",
    HYSHK: "衡阳十胡卡",
    HSSHK: "衡山十胡卡",
    CZZP: "郴州字牌",
    LYZP: "耒阳字牌",
  },
  WHZ: { YYWHZ: "益阳歪胡子", YJGHZ: "沅江鬼胡子" },
});

/** The scene that plays a game; null for a game without one. */
export function getGameSceneNameWithType(mainType: number | string, subType: number | string): string | null {
  const table = tables.get(`${mainType}_${subType}`);
  if (!table) console.error("请在Const中配置GameIDSceneNameConfig 配置场景名字", mainType, subType);
  return table?.scene ?? null;
}

/** What players call a game; empty for a game without a scene. */
export function getGameNameWithType(mainType: number | string, subType: number | string): string {
  const table = tables.get(`${mainType}_${subType}`);
  if (!table) console.error("请在Const中配置GameIDSceneNameConfig 中配置游戏名字", mainType, subType);
  return table?.name ?? "";
}

/** A game as the lobby offers it. */
export interface GameRecord {
  name: string;
  /** the request that creates a room */
  netID: MessageId;
  mainID: MainIDGame;
  subID: AllGameID;
  sub_type: number;
  room_type: RoomType;
  /** place in its list, ascending */
  sortID: number;
  state: GameState;
}

const game = <Subs>(
  { mainID, subTypes, createRoom }: Family<Subs>,
  id: keyof Subs & keyof typeof AllGameID,
  room: keyof typeof RoomType,
  name: string,
): GameRecord => ({
  name,
  netID: createRoom,
  mainID,
  subID: AllGameID[id],
  sub_type: subTypes[id] as number,
  room_type: RoomType[room],
  sortID: 0,
  state: GameState.normal,
});

/** Every game that a lobby can offer; the server chooses which ones are live, their order and their state. */
export const allGameDef: readonly GameRecord[] = [
  game(sdh, "SDH", "srf", "经典三打哈"),
  game(sdh, "S27K", "srf", "二七王"),
  game(sdh, "ZZEQG", "srf", "茶陵二七鬼"),
  game(sdh, "YUEYANGSDH", "srf", "岳阳三打哈"),
  game(sdh, "NANXIANMOLIUZI", "srf", "南县摸溜子"),
  game(ddz, "DDZ", "srf", "斗地主"),
  game(pdk, "PDK", "srf", "跑得快"),
  game(gdy, "GDY", "srf", "干瞪眼"),
  game(dzd, "DZD", "srf", "茶陵打炸弹"),
  game(dhj, "DHJ", "srf", "茶陵红尖"),
  game(bbtz, "BBTZ", "srf", "半边天炸"),
  game(dtz, "DTZ", "srf", "三人打筒子"),
  game(thl, "THL", "srf", "衡阳同花"),
  game(qf, "QF", "srf", "益阳千分"),
  game(sss, "SSS", "srf", "十三张"),
  game(zipai, "PHZ", "srf", "碰胡"),
  game(zipai, "PENGHU_NEW", "srf", "碰胡"),
  game(zipai, "CDPHZ", "srf", "常德跑胡子"),
  game(zipai, "BOPI", "srf", "邵阳跑胡子"),
  game(zipai, "FPF", "srf", "娄底放炮罚"),
  game(zipai, "AHPHZ", "srf", "安化跑胡子"),
  game(zipai, "HHHGW", "srf", "怀化红拐弯"),
  game(zipai, "HYLHQ", "srf", "衡阳六胡抢"),
  game(zipai, "HYSHK", "srf", "衡阳十胡卡"),
  game(zipai, "CZZP", "srf", "郴州字牌"),
  game(zipai, "LYZP", "srf", "耒阳字牌"),
  game(zipai, "YYWHZ", "srf", "益阳歪胡子"),
  game(zipai, "YJGHZ", "srf", "沅江鬼胡子"),
  game(mahjong, "CSMJ", "srf", "长沙麻将"),
  game(mahjong, "SXTDHMJ", "srf", "推倒胡"),
  game(mahjong, "DTGSJMJ", "srf", "拐三角"),
  game(mahjong, "HZMJ", "srf", "红中麻将"),
  game(mahjong, "HZMJV1", "srf", "红中麻将"),
  game(mahjong, "ZZMJ", "srf", "转转麻将"),
  game(wsk, "EZ510K", "srf", "鄂州510K"),
  game(wsk, "JD510K", "srf", "经典510K"),

  game(ddz, "DDZ", "gold", "斗地主"),
  game(sdh, "SDH", "gold", "经典三打哈"),
  game(sdh, "SDH_NS", "gold", "不洗牌"),
  game(sdh, "XTSDH", "gold", "湘潭三打哈"),
  game(sdh, "XTSDH_NS", "gold", "湘潭三打哈不洗牌"),
  game(sdh, "S27K", "gold", "二七王"),
  game(sdh, "S27K_NS", "gold", "二七王不洗牌"),
  game(sdh, "HYSDH", "gold", "衡阳三打哈"),
  game(sdh, "ZZEQGEX", "gold", "茶陵二七鬼"),
  game(dzd, "DZD", "gold", "茶陵打炸弹"),
  game(sdh, "YUEYANGSDH", "gold", "岳阳三打哈"),
  game(sdh, "YUEYANGSDH_NS", "gold", "岳阳三打哈不洗牌"),
  game(pdk, "PDK", "gold", "跑得快"),
  game(pdk, "PDK_15Z", "gold", "跑得快十五张"),
  game(pdk, "PDK_DOUBLE", "gold", "二人跑得快"),
  game(pdk, "PDK_DOUBLE_15Z", "gold", "二人跑得快十五张"),
  game(pdk, "PDK_WZ", "gold", "王炸跑得快"),
  game(gdy, "GDY", "gold", "干瞪眼"),
  game(gdy, "GDY_LAI_ZI", "gold", "干瞪眼癞子场"),
  game(sdh, "ZZEQG", "gold", "茶陵二七鬼"),
  game(thl, "THL", "gold", "衡阳同花"),
  game(sss, "SSS", "gold", "十三张"),
  game(zipai, "PHZ", "gold", "碰胡"),
  game(zipai, "CDPHZ", "gold", "常德跑胡子"),
  game(zipai, "CDQMT", "gold", "常德全名堂"),
  game(zipai, "BOPI", "gold", "剥皮1"),
  game(zipai, "PENGHU_NEW_EX", "gold", "碰胡"),
  game(zipai, "HHHGW", "gold", "怀化红拐弯"),
  game(zipai, "HYLHQ", "gold", "衡阳六胡抢"),
  game(zipai, "HYSHK", "gold", "衡阳十胡卡"),
  game(zipai, "HSSHK", "gold", "衡山十胡卡"),
  game(zipai, "CZZP", "gold", "郴州字牌"),
  game(zipai, "LYZP", "gold", "耒阳字牌"),
  game(zipai, "YYWHZ", "gold", "益阳歪胡子"),
  game(zipai, "YJGHZ", "gold", "沅江鬼胡子"),
  game(mahjong, "CSMJ", "gold", "长沙麻将"),
  game(mahjong, "CSMJ_JD", "gold", "长沙麻将经典"),
  game(mahjong, "SXTDHMJ", "gold", "推倒胡"),
  game(mahjong, "DTGSJMJ", "gold", "拐三角"),
  game(mahjong, "HZMJ", "gold", "红中麻将"),
  game(mahjong, "ZZMJ", "gold", "转转麻将"),
];
