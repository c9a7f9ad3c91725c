import { HostConfig } from "#client/config/host-config";
import type { MatchView } from "./result";

/** A match's result as players hand it on. Every line ends with a line feed. */
export function resultText({ game, players, copiedRounds, room, time, rows }: MatchView): string {
  const lines = [
    HostConfig.s_gameNameMap[HostConfig.s_gameName],
    time,
    `${game}-${players} 房号:${room} ${copiedRounds}`,
    "======玩家战绩======",
    ...rows.flatMap(({ player, lines = [], total }) => [
      `昵称:${player.nick}`,
      `ID:${player.uid}`,
      ...lines,
      `积分:${total}`,
      "-".repeat(29),
    ]),
  ];
  return lines.map((line) => `${line}\n`).join("");
}
