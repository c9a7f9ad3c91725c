import type { Clock } from "#engine/core/clock";
import type { News as Line } from "#protocol/bodies/lobby";
import { LEVEL_NAMES, NetId } from "#protocol/const";
import { gameTitle } from "#protocol/editions";
import type { Player } from "../player";
import type { Requests } from "../requests";
import type { Room } from "../rooms/room";

const notice = { interval: 20_000, begin_time: 0, end_time: 0 };

/** What is told when there is no other news; the last line again and again. */
const ALWAYS: readonly Line[] = [
  { ...notice, type: 1, loop: 1, text: `欢迎来到${gameTitle}，祝您玩得开心！` },
  { ...notice, type: 3, loop: 1, text: "牌桌如茶桌，和气最要紧：请文明用语，尊重牌友。" },
  { ...notice, type: 1, loop: -1, text: "游戏仅供休闲娱乐，禁止赌博。适度游戏益脑，沉迷游戏伤身。" },
];

const ENDING: Line = {
  ...notice,
  type: 1,
  loop: 1,
  text: "服务器维护，稍后就回来。好友房的战绩都会保留；金币场本局不算，金币不变。",
};

/** Who wins less is no news. */
const NEWSWORTHY = 10_000;
/** A line runs for some ten seconds: more than that nobody could follow. */
const PAUSE_MS = 20_000;

/** What runs through the players' marquees. */
export class News {
  #next = 0;

  constructor(
    private readonly clock: Clock,
    /** Everybody who is connected. */
    private readonly players: () => readonly Player[],
  ) {}

  readonly requests: Requests = {
    [NetId.C2S_BROAD_CLIENT]: (player) => player.sendJson(NetId.S2C_BROADCAST, { broadcfg: ALWAYS }),
  };

  /** The gold that a player has won is told at the other gold tables. */
  won({ level, sitters, table }: Room): void {
    const gains = table.results.at(-1) ?? [];
    const [winner] = sitters
      .filter(({ bot }) => !bot)
      .toSorted((a, b) => (gains[b.chair - 1] ?? 0) - (gains[a.chair - 1] ?? 0));
    const gold = winner ? (gains[winner.chair - 1] ?? 0) : 0;
    const now = this.clock.elapsed();
    if (!level || gold < NEWSWORTHY || now < this.#next) return;
    this.#next = now + PAUSE_MS;
    const line = {
      username: winner!.name,
      game_name: level.game.name,
      room_name: LEVEL_NAMES[level.lvl]!,
      gold,
    };
    const others = this.players().filter(({ room }) => room?.level && room.table !== table);
    this.#tell(others, [{ type: 2, ...line }]);
  }

  /** Somebody has bought a month card. It takes the place of what runs, so that follows again. */
  bought({ account }: Player, moon_card: string): void {
    this.#tell(this.players(), [{ type: 4, username: account.name, moon_card }, ...ALWAYS]);
  }

  /** The line still runs while the devices look for the server again. */
  ending(): void {
    this.#tell(this.players(), [ENDING, ...ALWAYS]);
  }

  #tell(players: readonly Player[], broadcfg: readonly Line[]): void {
    for (const player of players) player.sendJson(NetId.S2C_BROADCAST, { broadcfg });
  }
}
