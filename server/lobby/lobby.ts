import { NetId } from "#protocol/const";
import type { Requests } from "../requests";

/** What the lobby asks when it opens, apart from money. */
export const lobbyRequests: Requests = {
  [NetId.C2S_NOTIFY_GAME_FALG]: (player) => player.sendJson(NetId.S2C_NOTIFY_GAME_FALG, { flags: [] }),

  /** Where the device is, for the distances at the table. */
  [NetId.C2S_LOCATION]: (player, { longitude, latitude }) => player.place(longitude, latitude),
};
