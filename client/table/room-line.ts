import { Label } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { TablePart } from "./table-part";

/** The line about the room: its number and round, or the level of a gold room. */
export class RoomLine extends TablePart {
  localRound = 0;

  override build({ roomInfo }: RoomReply): void {
    const { table } = this;
    this.#write("lefttop/RoomNumber", table.isSrf() ? `房号 ${spaced(roomInfo.room_id)}` : "");
    this.#write("lefttop/ly/gamename", table.isGold() ? `${table.getGameName()} ${table.stake}` : "");
    this.setLocalRound(roomInfo.cur_ju);
  }

  setLocalRound(round: number): void {
    const { table } = this;
    this.localRound = round;
    table.room.cur_ju = round;
    const { total_ju } = table.room;
    const played = total_ju ? `第 ${round}/${total_ju} 局` : `第 ${round} 局`;
    this.#write("lefttop/ly/RoundInfo", table.isSrf() ? (round ? played : "未开局") : "");
  }

  /** An empty text takes no room. */
  #write(path: string, text: string): void {
    const label = this.table.node.need(path, Label);
    label.string = text;
    label.node.active = text !== "";
  }
}

/** A room number in two groups, as it is read out: 683 201. */
export const spaced = (room: number): string => String(room).replace(/(\d{3})(?=\d)/g, "$1 ");
