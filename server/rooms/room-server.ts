import type { Clock } from "#engine/core/clock";
import type { Random } from "#games/shared/random";
import type { AdvertOffer } from "#protocol/bodies/lobby";
import type { Accounts } from "../accounts/accounts";
import type { PropUse } from "../game";
import type { News } from "../lobby/news";
import type { Player } from "../player";
import type { Think } from "../table/bot-threads";
import type { Headcount } from "./gold";
import type { KeptRooms } from "./kept-rooms";
import type { Room } from "./room";
import type { Voices } from "./voices";

/** What a room needs of the server. */
export interface RoomServer {
  readonly clock: Clock;
  readonly random: Random;
  readonly shuffle: <Card>(deck: readonly Card[], random: Random) => Card[];
  readonly headcount: Headcount;
  readonly accounts: Accounts;
  readonly keptRooms: KeptRooms;
  readonly voices: Voices;
  readonly news: News;
  readonly think: Think;
  /** Whoever has this number, connected or not. Bots have none. */
  player(uid: number): Player | undefined;
  /** The player has the result of a game for gold. */
  afterGoldGame(player: Player): void;
  /** What a watched advert brings a player who has just won or lost so much gold. */
  offerAfterGame(uid: number, gain: number): AdvertOffer | null;
  /** For so many seconds yet they can decide about it. */
  offerLeft(uid: number): number;
  /** The player uses a prop at a table. */
  useProp(player: Player, prop: number): PropUse;
  /** The room is no more. */
  closed(room: Room): void;
  /** The room begins anew from what is kept of it. */
  reopen(room: Room): void;
}
