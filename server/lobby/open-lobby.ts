import { NetId } from "#protocol/const";
import type { Economy } from "../economy";
import { luck } from "../economy/luck";
import type { ServerGame } from "../game";
import type { Player } from "../player";
import { channelConfig } from "./catalogue";

/**
 * Everything that a player gets after a login, in the order in which the client needs it: what the features' records
 * say about games and cards comes before what belongs to the player, and the last message ends the login.
 */
export function openLobby(player: Player, games: readonly ServerGame[], economy: Economy): void {
  player.sendRecord();
  player.sendJson(NetId.S2C_CHANNEL_ROOM_CNF, {
    ...channelConfig(games, economy.takesMoney),
    allPackCfg: economy.packsFor(player),
    voice_token: player.voiceToken,
  });
  economy.greet(player);
  player.sendJson(NetId.S2C_CONFIG_GAME_EMOJI, { emoji_list: luck });
  player.sendJson(NetId.S2C_GET_TASK_INFO, { task_info: economy.tasksFor(player) });

  const room_id = player.returnToTable();
  player.sendJson(NetId.S2C_JOIN_ROOM_NEED, { room_id });
}
