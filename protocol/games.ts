/*
 * Builds the game catalogue while the module loads: `family` turns each line into a `Game` that
 * points back to its family and its scene, and the lookups at the end search the result. A game's
 * key must stand in the sub type table and in `AllGameID`, since its two numbers are read from
 * there. The first game of a scene decides which common bundle the whole scene loads, so mahjong,
 * poker and zipai cannot share one. `allGameDef` is flattened once at load, whereas `gameOf` and
 * `gameByID` read `gameFamilies` at each call.
 */
import { both, family, friends, type Game, type GameFamily, gold, unlisted } from "./game-family";
import {
  type AllGameID,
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
  SDHSubGame,
  SSSSubGame,
  THLSubGame,
  WSKSubGame,
} from "./game-types";
import * as NetId from "./net-id";

/**
 * Every family that client and server know, declared once: all lists of games, scenes, bundles and messages are made
 * from this. A family's four messages are those of `GameFamily`, in its order. Tests add one of their own.
 */
export const gameFamilies: GameFamily[] = [
  family(
    MainIDGame.GT_PAOHUZI,
    PHZSubGame,
    [
      NetId.C2S_PHZ_CREATE_ROOM,
      NetId.S2C_PHZ_CREATE_ROOM,
      NetId.S2C_PHZ_JOIN_ROOM,
      NetId.S2C_PHZ_JOIN_ROOM_AGAIN,
    ],
    {
      PHZ: {
        bundle: "phz",
        text: "更新碰胡子",
        cards: [0x15, 0x15, 0x15],
        games: {
          PHZ: both("碰胡"),
          PENGHU_NEW: friends("碰胡", { variantOf: "PENGHU_NEW_EX" }),
          PENGHU_NEW_EX: gold("碰胡"),
        },
      },
      PaoHZ: {
        bundle: "phz",
        text: "更新跑胡子",
        cards: [0x12, 0x17, 0x1a],
        games: {
          CDPHZ: both("常德跑胡子"),
          CDQMT: gold("常德全名堂"),
          BOPI: both("邵阳剥皮"),
          FPF: friends("娄底放炮罚"),
          AHPHZ: friends("安化跑胡子"),
          HHHGW: both("怀化红拐弯", { cards: [0x02, 0x07, 0x0a] }),
          HYLHQ: both("衡阳六胡抢", { cards: [0x06, 0x16, 0x06] }),
          HYSHK: both("衡阳十胡卡", { cards: [0x0a, 0x1a, 0x0a] }),
          HSSHK: gold("衡山十胡卡", { cards: [0x0a, 0x1a, 0x0a] }),
          CZZP: both("郴州字牌"),
          LYZP: both("耒阳字牌"),
        },
      },
      WHZ: {
        bundle: "phz",
        text: "更新跑胡子",
        cards: [0x18, 0x19, 0x1a],
        games: { YYWHZ: both("益阳歪胡子"), YJGHZ: both("沅江鬼胡子") },
      },
    },
  ),

  family(
    MainIDGame.GT_MA_JIANG,
    MahjongSubGame,
    [
      NetId.C2S_MJ_CREATE_ROOM,
      NetId.S2C_MJ_CREATE_ROOM,
      NetId.S2C_MJ_JOIN_ROOM,
      NetId.S2C_MJ_JOIN_ROOM_AGAIN,
    ],
    {
      MJ: {
        bundle: "mahjong",
        text: "更新麻将",
        cards: [2, 21, 40],
        games: {
          CSMJ: both("长沙麻将"),
          CSMJ_JD: gold("长沙麻将经典", { variantOf: "CSMJ" }),
          SXKDDMJ: unlisted("扣点点"),
          SXTDHMJ: both("山西推倒胡", { cards: [9, 9, 9] }),
          TDH: unlisted("推倒胡"),
          DTGSJMJ: both("拐三角", { cards: [3, 19, 35] }),
          HZMJ: both("红中麻将", { note: "常用玩法", cards: [65, 5, 65] }),
          HZMJV1: friends("红中麻将", { note: "自选玩法", variantOf: "HZMJ" }),
          ZZMJ: both("转转麻将", { cards: [17, 17, 17] }),
        },
      },
    },
  ),

  family(
    MainIDGame.GT_SAN_DA_HA,
    SDHSubGame,
    [
      NetId.C2S_SDH_CREATE_ROOM,
      NetId.S2C_SDH_CREATE_ROOM,
      NetId.S2C_SDH_JOIN_ROOM,
      NetId.S2C_SDH_JOIN_ROOM_AGAIN,
    ],
    {
      sandaha: {
        bundle: "sdh",
        text: "更新三打哈",
        cards: [0x27, 0x32, 0x0d],
        games: {
          SDH: both("三打哈"),
          SDH_NS: gold("三打哈不洗牌", { variantOf: "SDH" }),
          XTSDH: gold("湘潭三打哈"),
          XTSDH_NS: gold("湘潭三打哈不洗牌", { variantOf: "XTSDH" }),
          S27K: both("二七王", { cards: [0x32, 0x07, 0x1d] }),
          S27K_NS: gold("二七王不洗牌", { variantOf: "S27K", cards: [0x32, 0x07, 0x1d] }),
          HYSDH: gold("衡阳三打哈"),
          ZZEQG: both("茶陵二七鬼", { cards: [0x32, 0x07, 0x4f] }),
          ZZEQGEX: gold("茶陵二七鬼", { variantOf: "ZZEQG", cards: [0x32, 0x07, 0x4f] }),
          YUEYANGSDH: both("岳阳三打哈"),
          YUEYANGSDH_NS: gold("岳阳三打哈不洗牌", { variantOf: "YUEYANGSDH" }),
          NANXIANMOLIUZI: friends("南县摸溜子"),
        },
      },
    },
  ),

  family(
    MainIDGame.GT_PAO_DE_KUAI,
    PDKSubGame,
    [
      NetId.C2S_PDK_CREATE_ROOM,
      NetId.S2C_PDK_CREATE_ROOM,
      NetId.S2C_PDK_JOIN_ROOM,
      NetId.S2C_PDK_JOIN_ROOM_AGAIN,
    ],
    {
      PDK: {
        bundle: "pdk",
        text: "更新跑得快",
        cards: [0x33, 0x24, 0x15],
        games: {
          PDK: both("跑得快"),
          PDK_15Z: gold("跑得快十五张", { variantOf: "PDK" }),
          PDK_DOUBLE: gold("二人跑得快"),
          PDK_DOUBLE_15Z: gold("二人跑得快十五张", { variantOf: "PDK_DOUBLE" }),
          PDK_WZ: gold("王炸跑得快", { cards: [0x4e, 0x4f] }),
        },
      },
    },
  ),

  family(
    MainIDGame.GT_BBTZ,
    BBTZSubGame,
    [
      NetId.C2S_TIANZHA_CREATE_ROOM,
      NetId.S2C_TIANZHA_CREATE_ROOM,
      NetId.S2C_TIANZHA_JOIN_ROOM,
      NetId.S2C_TIANZHA_JOIN_ROOM_AGAIN,
    ],
    {
      BBTZ: {
        bundle: "bbtz",
        text: "更新半边天炸",
        cards: [0x31, 0x21, 0x11],
        games: { BBTZ: friends("半边天炸") },
      },
    },
  ),

  family(
    MainIDGame.GT_DATONGZI,
    DTZSubGame,
    [
      NetId.C2S_DATONGZI_CREATE_ROOM,
      NetId.S2C_DATONGZI_CREATE_ROOM,
      NetId.S2C_DATONGZI_JOIN_ROOM,
      NetId.S2C_DATONGZI_JOIN_ROOM_AGAIN,
    ],
    {
      DTZ: {
        bundle: "dtz",
        text: "更新打筒子",
        cards: [0x3d, 0x3d, 0x3d],
        games: { DTZ: both("打筒子") },
      },
    },
  ),

  family(
    MainIDGame.GT_QIANFEN,
    QFSubGame,
    [
      NetId.C2S_YJ_QIANFEN_CREATE_ROOM,
      NetId.S2C_YJ_QIANFEN_CREATE_ROOM,
      NetId.S2C_YJ_QIANFEN_JOIN_ROOM,
      NetId.S2C_YJ_QIANFEN_JOIN_ROOM_AGAIN,
    ],
    {
      QF: {
        bundle: "qf",
        text: "更新千分",
        cards: [0x05, 0x1a, 0x3d],
        games: { QF: both("益阳千分") },
      },
    },
  ),

  family(
    MainIDGame.GT_THL,
    THLSubGame,
    [
      NetId.C2S_TONGHUALE_CREATE_ROOM,
      NetId.S2C_TONGHUALE_CREATE_ROOM,
      NetId.S2C_TONGHUALE_JOIN_ROOM,
      NetId.S2C_TONGHUALE_JOIN_ROOM_AGAIN,
    ],
    {
      THL: { bundle: "thl", text: "更新同花乐", cards: [0x39, 0x3b, 0x3d], games: { THL: both("衡阳同花") } },
    },
  ),

  family(
    MainIDGame.GT_SSS,
    SSSSubGame,
    [
      NetId.C2S_SHISANSHUI_CREATE_ROOM,
      NetId.S2C_SHISANSHUI_CREATE_ROOM,
      NetId.S2C_SHISANSHUI_JOIN_ROOM,
      NetId.S2C_SHISANSHUI_JOIN_ROOM_AGAIN,
    ],
    {
      SSS: {
        bundle: "sss",
        text: "更新十三张",
        cards: [0x2b, 0x2c, 0x2d],
        games: { SSS: both("十三张") },
      },
    },
  ),

  // From here on: families without a bundle so far. They are known, but nobody can sit down.

  family(
    MainIDGame.GT_DOU_DI_ZHU,
    DDZSubGame,
    [
      NetId.C2S_DDZ_CREATE_ROOM,
      NetId.S2C_DDZ_CREATE_ROOM,
      NetId.S2C_DDZ_JOIN_ROOM,
      NetId.S2C_DDZ_JOIN_ROOM_AGAIN,
    ],
    { DDZ: { bundle: "ddz", text: "更新斗地主", cards: [0x4e, 0x4f], games: { DDZ: both("斗地主") } } },
  ),

  family(
    MainIDGame.GT_GDY,
    GDYSubGame,
    [
      NetId.C2S_GAN_DENG_YAN_CREATE_ROOM,
      NetId.S2C_GAN_DENG_YAN_CREATE_ROOM,
      NetId.S2C_GAN_DENG_YAN_JOIN_ROOM,
      NetId.S2C_GAN_DENG_YAN_JOIN_ROOM_AGAIN,
    ],
    {
      GDY: {
        bundle: "gdy",
        text: "更新干瞪眼",
        cards: [0x32, 0x1b, 0x0a],
        games: {
          GDY: both("干瞪眼"),
          GDY_LAI_ZI: gold("干瞪眼癞子场", { variantOf: "GDY" }),
          GDY_CI_JI: unlisted("干瞪眼刺激场", { variantOf: "GDY" }),
        },
      },
    },
  ),

  family(
    MainIDGame.GT_DZD,
    DZDSubGame,
    [
      NetId.C2S_NEW_DZD_CREATE_ROOM,
      NetId.S2C_NEW_DZD_CREATE_ROOM,
      NetId.S2C_NEW_DZD_JOIN_ROOM,
      NetId.S2C_NEW_DZD_JOIN_ROOM_AGAIN,
    ],
    {
      DZD: {
        bundle: "dzd",
        text: "更新茶陵打炸弹",
        cards: [0x38, 0x28, 0x18],
        games: { DZD: both("茶陵打炸弹") },
      },
    },
  ),

  family(
    MainIDGame.GT_DHJ,
    DHJSubGame,
    [
      NetId.C2S_HONGJIAN_CREATE_ROOM,
      NetId.S2C_HONGJIAN_CREATE_ROOM,
      NetId.S2C_HONGJIAN_JOIN_ROOM,
      NetId.S2C_HONGJIAN_JOIN_ROOM_AGAIN,
    ],
    {
      DHJ: { bundle: "dhj", text: "更新茶陵红尖", cards: [0x01, 0x21], games: { DHJ: friends("茶陵红尖") } },
    },
  ),

  family(
    MainIDGame.GT_510K,
    WSKSubGame,
    [
      NetId.C2S_510K_CREATE_ROOM,
      NetId.S2C_510K_CREATE_ROOM,
      NetId.S2C_510K_JOIN_ROOM,
      NetId.S2C_510K_JOIN_ROOM_AGAIN,
    ],
    {
      EZ510K: {
        bundle: "wsk",
        text: "更新510K",
        cards: [0x05, 0x1a, 0x3d],
        games: { EZ510K: friends("鄂州510K") },
      },
      JD510K: {
        bundle: "wsk",
        text: "更新510K",
        cards: [0x05, 0x1a, 0x3d],
        games: { JD510K: friends("经典510K") },
      },
    },
  ),
];

/** Every game that a list may show: those of the families above. */
export const allGameDef: readonly Game[] = gameFamilies.flatMap(({ games }) => games);

/**
 * Flattens the families at each call instead of searching `allGameDef`, which is a copy made at
 * load: a family pushed into `gameFamilies` later is found here but is missing from that list. The
 * first fit in the order of declaration wins, so a second game with the same pair of types, or the
 * same client number, could not be reached. Without a fit the result is undefined. For example,
 * `gameOf(18, 9)` passes the scenes `PHZ` and `PaoHZ` and stops at `YYWHZ` in `WHZ`;
 * `gameByID(2013)` returns the very same object.
 */
const findGame = (fits: (game: Game) => boolean): Game | undefined =>
  gameFamilies.flatMap(({ games }) => games).find(fits);

/** The game of a main and a sub type, as rooms and lists carry them. */
export const gameOf = (mainType: number | string, subType: number | string): Game | undefined =>
  findGame(({ mainID, sub_type }) => mainID === Number(mainType) && sub_type === Number(subType));

/** The game of a client number. */
export const gameByID = (id: AllGameID): Game | undefined => findGame(({ subID }) => subID === id);

/** What players call a game; empty for a game without a scene. */
export function getGameNameWithType(mainType: number | string, subType: number | string): string {
  // Both numbers are needed, because sub types start again in each family: 2 with 1 is 转转麻将, while
  // 6 with 1 is 跑得快. `gameOf` converts them with `Number`, so the strings "6" and "5" find
  // 二人跑得快十五张 just as the numbers do. Text that is no number becomes NaN, which equals nothing, and
  // so ends as an unknown game instead of an exception.
  const game = gameOf(mainType, subType);
  // A sub type in the tables is not enough to get past this: 18 with 7 is `OLDCDPHZ` in
  // `PHZSubGame`, but no family has a line for it, so it is reported here. The error is logged and
  // not thrown, so the caller carries on with an empty name. The arguments are logged as they
  // came, before any conversion, and the test of this case compares the text and both values
  // exactly. Nothing remembers earlier reports, so a list that asks again logs again.
  if (!game) console.error("请在Const中配置GameIDSceneNameConfig 中配置游戏名字", mainType, subType);
  // The game may still be undefined after the report, hence the `?.` and the empty string, which
  // callers can join to other text. The name must not serve as a key, since several games share
  // one: 18 with 33 and 18 with 12 both give 碰胡, and 2 with 30 and 2 with 301 both give 红中麻将. The
  // last two differ in their `note`, which is not part of this result; whoever has to tell such
  // games apart needs the `Game` from `gameOf`, or its `subID`.
  return game?.name ?? "";
}
