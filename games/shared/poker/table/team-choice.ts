import { Drawn } from "#client/framework/drawing";
import type { Handlers } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import type { GamePlayerData } from "#client/table/game-player-data";
import { Moves } from "#client/table/moves";
import { Readiness } from "#client/table/readiness";
import { Seats } from "#client/table/seats";
import type { Operations } from "#client/table/table-part";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import type { NetId } from "#protocol/const";
import type { TeamMessages, TeamRecord, TeamsSettled } from "../teams";

type Person = Pick<GamePlayerData, "nick" | "head">;

/** What is drawn of the choice. */
export interface TeamsView {
  /** who has chosen the first place, the second ... */
  places: readonly (Person | null)[];
  /** everybody by chair; null where a friend is still missing */
  players: readonly ((Person & { offline: boolean; own: boolean; hasChosen: boolean }) | null)[];
  /** what the room has agreed on */
  rules: readonly string[];
}

/** Where the scene shows it. */
export class TeamsPlace extends Drawn<TeamsView> {}

/**
 * Before the first round of a room with two teams: whoever has chosen a place is ready. A game's table has this among its
 * parts, with its own messages; where the room's record tells of no choice, it's the usual way to a round.
 */
export abstract class TeamChoice extends Readiness {
  protected abstract readonly messages: TeamMessages;

  #record: TeamRecord | null = null;

  override get handlers(): Handlers {
    const { chosen, asked, settled } = this.messages;
    const tell = (record: TeamRecord) => this.#change(record);
    return {
      [chosen]: tell,
      [asked]: tell,
      [settled]: ({ update_user_info }: TeamsSettled) => {
        this.#record = null;
        this.table.part(Seats).sitDown(update_user_info);
        this.show();
      },
    };
  }

  override get operations(): Operations {
    return {
      joinTeam: (place) => LoginAPI.sendMsg(this.messages.choose, { selectIndex: Number(place) }),
    };
  }

  /** Friends who lose the connection are seen here, too. */
  override start(): void {
    super.start();
    this.table.part(Seats).changed.add(() => {
      if (this.#record) this.#place.show(this.#viewOf(this.#record));
    });
  }

  override build(room: RoomReply): void {
    const { cur_ju, choose_success_user, choose_group } = room.roomInfo as RoomReply["roomInfo"] &
      Partial<TeamRecord>;
    const isOpen = cur_ju === 0 && choose_success_user && choose_group && !this.table.isReplay();
    this.#record = isOpen ? { choose_success_user, choose_group } : null;
    super.build(room);
    this.show();
  }

  /** Somebody has come or gone: what the others have chosen may be another then. */
  override netTableUserInfo(record: BodyOf<typeof NetId.S2C_TABLE_USER_INFO>): void {
    super.netTableUserInfo(record);
    this.#ask();
  }
  override netLeaveRoom(message: BodyOf<typeof NetId.S2C_LEAVE_ROOM>): void {
    super.netLeaveRoom(message);
    this.#ask();
  }
  #ask(): void {
    if (this.#record) LoginAPI.sendMsg(this.messages.ask);
  }

  #change(record: TeamRecord): void {
    // The answer may come when the choice is over.
    if (!this.#record) return;
    this.#record = record;
    const { chairID, ready } = this.table.part(Seats).self;
    if (record.choose_success_user[chairID - 1]! > 0 && !ready) this.ready();
    else this.show();
  }

  protected override show(): void {
    const { table } = this;
    const record = this.#record;
    const seats = table.part(Seats);
    seats.areHidden = record !== null;
    table.node.need("waitingPlace").active = record === null;
    this.#place.show(record && this.#viewOf(record));
    if (!record) {
      super.show();
      return;
    }
    table.part(Moves).offer([]);
    this.tell("");
  }

  get #place(): TeamsPlace {
    return this.table.node.need("chooseTeam", TeamsPlace);
  }

  #viewOf({ choose_success_user, choose_group }: TeamRecord): TeamsView {
    const seats = this.table.part(Seats);
    const person = ({ nick, head }: GamePlayerData): Person => ({ nick, head });
    return {
      places: choose_group.map((chair) => {
        const player = seats.of(chair);
        return player ? person(player) : null;
      }),
      players: choose_success_user.map((place, i) => {
        const player = seats.of(i + 1);
        if (!player) return null;
        const { offline } = player;
        return { ...person(player), offline, own: player === seats.self, hasChosen: place > 0 };
      }),
      rules: this.table.ruleTexts(),
    };
  }
}
