import { NetId } from "#protocol/const";
import type { Requests } from "./requests";

/** The lines that run through the marquee, one after the other; `loop` -1 repeats the last one for good. */
const NOTICES = [
  { text: "欢迎来到湘韵棋牌，祝您玩得开心！", loop: 1 },
  { text: "游戏仅供休闲娱乐，禁止赌博。适度游戏益脑，沉迷游戏伤身。", loop: -1 },
];
const PAUSE_MS = 20_000;

/** What the lobby asks when it opens, apart from money. */
export const lobbyRequests: Requests = {
  [NetId.C2S_NOTIFY_GAME_FALG]: (player) => player.sendJson(NetId.S2C_NOTIFY_GAME_FALG, { flags: [] }),

  [NetId.C2S_BROAD_CLIENT]: (player) =>
    player.sendJson(NetId.S2C_BROADCAST, {
      broadcfg: NOTICES.map((notice) => ({
        ...notice,
        type: 1,
        interval: PAUSE_MS,
        begin_time: 0,
        end_time: 0,
      })),
    }),

  /** Where the device is, for the distances at the table. */
  [NetId.C2S_LOCATION]: (player, { longitude, latitude }) => player.place(longitude, latitude),
};
