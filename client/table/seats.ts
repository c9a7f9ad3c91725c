import type { Handlers } from "#client/online/handlers";
import { type Node, Signal } from "#engine";
import type { RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { GamePlayer } from "./game-player";
import { type GamePlayerData, getPlayerData } from "./game-player-data";
import { TablePart } from "./table-part";

/** Who sits where. Chairs are the server's, from 1; seats are those of the scene, where the player has seat 0. */
export class Seats extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_OUT_LINE]: ({ index }) => this.change(index, { offline: true }),
      [NetId.S2C_IN_LINE]: ({ index }) => this.change(index, { offline: false }),
      [NetId.S2C_GAME_USER_INFO]: ({ index, score = 0 }) => this.change(index, { score }),
      [NetId.S2C_GAME_CHAGE_CHAIR]: ({ players }) => this.sitDown(players),
    };
  }

  /** Everybody who sits at the table, by seat. */
  readonly playerData = new Map<number, GamePlayerData>();
  players: ReadonlyMap<number, GamePlayer> = new Map();
  /** Somebody has come or gone, or something else is known of them. */
  readonly changed = new Signal();
  /** Players have changed places: the player may have another chair. */
  readonly moved = new Signal();
  /** What a free seat looks like, by seat. */
  #free: readonly [seat: number, node: Node][] = [];
  #areHidden = false;

  override start(): void {
    this.players = this.table.perSeat("Player", GamePlayer);
    this.#free = [...this.players.keys()].flatMap((seat): [number, Node][] => {
      const node = this.table.node.find(`Free${seat}`);
      return node ? [[seat, node]] : [];
    });
    this.#show();
  }

  override build({ selfInfo, othersInfo }: RoomReply): void {
    for (const player of this.players.values()) player.forGold = this.table.isGold();
    this.#seat([selfInfo, ...othersInfo]);
  }

  // --- who is who ---

  /** The player's own record. */
  get self(): GamePlayerData {
    return this.playerData.get(0)!;
  }

  /** The seat at which the scene shows a chair. */
  getRelativeSelfPosition(chair: number): number {
    const { playerCount, seatLayout } = this.table;
    const after = (chair - this.self.chairID + playerCount) % playerCount;
    return seatLayout[playerCount]?.[after] ?? after;
  }

  /** Whoever sits on a chair. */
  of(chair: number): GamePlayerData | undefined {
    return [...this.playerData.values()].find(({ chairID }) => chairID === chair);
  }

  /** Changes what is known of whoever sits on a chair, and shows it. */
  change(chair: number, changes: Partial<GamePlayerData>): void {
    const player = this.of(chair);
    if (!player) return;
    Object.assign(player, changes);
    this.players.get(this.getRelativeSelfPosition(chair))?.refresh();
    this.changed.emit();
  }

  /** The same for everybody. */
  changeAll(changes: Partial<GamePlayerData>): void {
    for (const { chairID } of this.playerData.values()) this.change(chairID, changes);
  }

  /** A round begins: nobody is ready for the next one yet, and free seats invite nobody any more. */
  begun(): void {
    this.changeAll({ ready: false, isNew: false });
    this.#show();
  }

  // --- coming and going ---

  userEnter(record: SeatRecord): void {
    this.playerData.set(this.getRelativeSelfPosition(record.index), getPlayerData(record));
    this.#show();
  }

  userLeave(chair: number): void {
    this.playerData.delete(this.getRelativeSelfPosition(chair));
    this.#show();
  }

  /** The players have changed places. */
  sitDown(records: readonly SeatRecord[]): void {
    const self = records.find(({ uid }) => uid === this.self.uid);
    if (!self) return;
    this.#seat([self, ...records.filter(({ uid }) => uid !== self.uid)]);
    this.moved.emit();
  }

  /** Nobody is seen at the table while something else shows who is there. */
  set areHidden(areHidden: boolean) {
    if (areHidden === this.#areHidden) return;
    this.#areHidden = areHidden;
    this.#show();
  }

  /** Everybody sits down anew; the first one is the player. What is heard of them goes with them. */
  #seat([self, ...others]: readonly SeatRecord[]): void {
    const before = [...this.playerData.values()];
    const dataOf = (record: SeatRecord): GamePlayerData => {
      const { speaks = false, deaf = false } = before.find(({ uid }) => uid === record.uid) ?? {};
      return { ...getPlayerData(record), speaks, deaf };
    };
    this.playerData.clear();
    this.playerData.set(0, dataOf(self!));
    for (const record of others)
      this.playerData.set(this.getRelativeSelfPosition(record.index), dataOf(record));
    this.#show();
  }

  /** Free seats invite friends, who can come until the match begins. */
  #show(): void {
    const { table } = this;
    const areHidden = this.#areHidden;
    for (const [seat, player] of this.players)
      player.data = areHidden ? null : (this.playerData.get(seat) ?? null);
    const invites = !areHidden && table.isSrf() && !table.isReplay() && table.room.cur_ju === 0;
    const chairs = invites ? (table.seatLayout[table.playerCount] ?? []) : [];
    for (const [seat, node] of this.#free) node.active = chairs.includes(seat) && !this.playerData.has(seat);
    this.changed.emit();
  }
}
