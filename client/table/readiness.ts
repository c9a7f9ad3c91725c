import { BundleInfo } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage, showToast, withdrawMessage } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers } from "#client/online/handlers";
import { GameSceneController } from "#client/start/game-scene-controller";
import { Label, type Node } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { ErrNo, GameSwitchID, NetId } from "#protocol/const";
import { GameAPI } from "./game-api";
import type { GamePlayerData } from "./game-player-data";
import { Moves } from "./moves";
import { OperationName } from "./operation-name";
import { RoundSummary } from "./results/round-summary";
import { Seats } from "./seats";
import { type Operations, TablePart } from "./table-part";

/** `room_status` of a room that waits: for players, or for the next round. */
const WAITING = 2;

/** What somebody reads who ends a room in which nobody else has a say. */
const QUESTIONS = {
  begun: "解散后这场牌就结束了，确定解散房间吗？",
  waiting: "解散后牌友也要离开，确定解散房间吗？",
};
const DISMISSED = "房间已解散";
/** The question goes after so long if nothing follows. */
const PATIENCE_SECONDS = 1;

/** Before a round: who is ready, and how players leave. While one runs, the buttons are the game's. */
export class Readiness extends TablePart {
  /** No round runs. */
  isBetween = false;
  /** The player will be ready in a moment. */
  #isAboutTo = false;
  /** The server knows that the player is ready. */
  #isHeard = false;
  /** The player has said that they go, and need no word about it. */
  #isLeaving = false;
  /** Writes anew what is told of the others. */
  #retell = () => {};

  /** At least one round has been played, and none runs. */
  get isOver(): boolean {
    return this.isBetween && this.table.room.cur_ju > 0;
  }

  override get handlers(): Handlers {
    return {
      [NetId.S2C_READY]: ({ index }) => {
        this.#isHeard ||= index === this.#seats.self.chairID;
        this.#seats.change(index, { ready: true });
        this.show();
      },
      [NetId.S2C_LEAVE_ROOM]: (message) => this.netLeaveRoom(message),
      [NetId.S2C_TABLE_USER_INFO]: (message) => this.netTableUserInfo(message),
    };
  }

  override get operations(): Operations {
    return {
      [OperationName.READY]: () => this.ready(),
      leave: () => this.#leave(),
    };
  }

  get #seats(): Seats {
    return this.table.part(Seats);
  }

  /** Who is waited for may come back, or lose the connection. */
  override start(): void {
    this.#seats.changed.add(() => this.#retell());
  }

  override build({ roomInfo }: RoomReply): void {
    this.tell("");
    this.#isLeaving = false;
    this.#isHeard = this.#seats.self.ready;
    this.isBetween = roomInfo.room_status <= WAITING && !this.table.isReplay();
    if (!this.isBetween) return;
    // A gold table begins as soon as everybody has arrived. Later the player reads the result first.
    if (this.table.isGold() && roomInfo.cur_ju === 0 && !this.#seats.self.ready) this.ready();
    this.show();
  }

  /** Nothing can be pressed until then, whoever comes, goes or gets ready meanwhile. */
  async readyAfter(seconds: number): Promise<void> {
    this.#isAboutTo = true;
    this.show();
    const isTime = await this.table.wait(seconds);
    this.#isAboutTo = false;
    if (isTime) this.ready();
  }

  /** Says so at once: the server only repeats it. */
  ready(): void {
    if (!this.isBetween) return;
    GameAPI.ready();
    this.#seats.change(this.#seats.self.chairID, { ready: true });
    this.show();
  }

  /** Friends vote about a match that has begun. Where nobody else has a say, the player is asked once. */
  #leave(): void {
    const { table } = this;
    const { self, playerData } = this.#seats;
    const hasFriends = [...playerData.values()].some((player) => player !== self && !player.isrobot);
    const hasBegun = table.room.cur_ju > 0;
    const isAlone = hasBegun ? !hasFriends : hasFriends && self.master;
    if (table.isReplay()) void GameSceneController.toHall();
    else if (!table.isSrf() || !isAlone) this.#go();
    else this.#askWhoIsAlone(hasBegun);
  }

  /** Who has had no cards yet asks nobody. */
  #go(): void {
    this.#isLeaving = this.table.room.cur_ju === 0 || this.#seats.self.isNew;
    GameAPI.leaveRoom();
  }

  #askWhoIsAlone(hasBegun: boolean): void {
    let isSure = false;
    void showMessage({
      text: hasBegun ? QUESTIONS.begun : QUESTIONS.waiting,
      destroys: "left",
      leftBtnTitle: "解散",
      leftBtnClick: async () => {
        if (isSure) return;
        isSure = true;
        this.#go();
        if (await this.table.wait(PATIENCE_SECONDS)) this.withdrawQuestion();
      },
      rightBtnTitle: "继续游戏",
      rightBtnClick: (message) => message.close(),
    });
  }

  /** What follows from the answer takes the question's place, so that the table isn't seen for a moment between them. */
  withdrawQuestion(): void {
    for (const text of Object.values(QUESTIONS)) withdrawMessage(text);
  }

  /** The round is over: on to the next one, if there is one. */
  ended(): void {
    this.isBetween = true;
    this.show();
  }

  begun(): void {
    this.isBetween = false;
    this.#isLeaving = this.#isHeard = false;
    this.#seats.begun();
    this.tell("");
  }

  /** What the player can do until the round begins, and for what they wait. */
  protected show(): void {
    if (!this.isBetween) return;
    const { table } = this;
    const { self, playerData } = this.#seats;
    const waits = table.isSrf() && !table.isFinish && !this.#isAboutTo;
    const first = waits && table.room.cur_ju === 0;
    // Bots make room for friends.
    const friends = [...playerData.values()].filter(({ isrobot }) => !isrobot).length;
    // A result has its own way on, and the table behind it can be looked at.
    const reads = !!DialogHelper.find(RoundSummary);
    const missing = table.playerCount - playerData.size;
    const isOwners = first && table.ownerBegins;
    const canBegin = self.master && playerData.size > 1;
    const begin = !isOwners ? [OperationName.READY] : canBegin ? [OperationName.START] : [];
    const invites = first && friends < table.playerCount;
    // Some games have the button.
    const luck = GameSwitchConfig.isGameSwitchByID(GameSwitchID.eSrfxipai) ? [] : [OperationName.SHUFFLE];
    // Who calls one partner after the other must not begin the match: the buttons stay where they are.
    table
      .part(Moves)
      .offer(
        [
          ...(waits && !self.ready && !reads ? [...begin, ...luck] : []),
          ...(invites ? [OperationName.INVITE] : []),
          ...(first && missing ? [OperationName.PARTNER] : []),
        ],
        [
          ...(isOwners && self.master && !canBegin ? [OperationName.START] : []),
          ...(invites && !missing ? [OperationName.PARTNER] : []),
        ],
      );
    if (isOwners) this.tell(canBegin ? "" : self.master ? "再来 1 人就能开始" : "等房主开始");
    else if (first && missing) this.tell(`已到 ${playerData.size} 人，再来 ${missing} 人就开局`);
    else this.tell(waits && self.ready ? () => this.#lateText || this.#awayText : "");
  }

  /** In a round: everybody waits for the players on these chairs, whose time is over. */
  waitFor(chairs: readonly number[]): void {
    if (this.isBetween) return;
    const { self, playerData } = this.#seats;
    const late = [...playerData.values()].filter(({ chairID }) => chairs.includes(chairID));
    const isOwn = late.includes(self);
    const areAway = () => late.every(({ offline }) => offline);
    const text = () => `等待${namesOf(late)}${areAway() ? "回来" : ""}`;
    this.tell(late.length && !isOwn ? text : "", "late");
    this.#sign.active = isOwn && !self.tuoguan;
  }

  /** The same, without a name. */
  waitForSomebody(words: string): void {
    this.tell(words, "late");
  }

  /** Tells the player that all wait for them. */
  get #sign(): Node {
    return this.table.node.need("OperationBtnManager0/yourTurn");
  }

  /** Whom the player waits for. */
  get #lateText(): string {
    const late = [...this.#seats.playerData.values()].filter(({ ready }) => !ready);
    return late.length ? `等待${namesOf(late)}准备` : "";
  }

  /** Where all are ready and nothing begins, the server has been started again: it waits for those who are still away. */
  get #awayText(): string {
    const away = [...this.#seats.playerData.values()].filter(({ offline }) => offline && this.#isHeard);
    return away.length ? `等待${namesOf(away)}回来` : "";
  }

  /** Where cards lie below the buttons, a scene has another place for what is told in a round. */
  protected tell(text: string | (() => string), place: "waiting" | "late" = "waiting"): void {
    const [waiting, late] = ["waiting", "late"].map((name) => this.table.node.find(name, Label));
    for (const line of [waiting, late]) if (line) line.string = "";
    this.#sign.active = false;
    const line = place === "late" ? (late ?? waiting) : waiting;
    this.#retell = () => {
      if (line) line.string = typeof text === "string" ? text : text();
    };
    this.#retell();
  }

  netTableUserInfo(record: BodyOf<typeof NetId.S2C_TABLE_USER_INFO>): void {
    // Who waits for friends may have put the phone down.
    if (!this.#seats.of(record.index)) GameSound.playEffect("res/sounds/sound_eff_in", BundleInfo.GAME);
    this.#seats.userEnter(record);
    this.show();
  }

  netLeaveRoom({ index, reason }: BodyOf<typeof NetId.S2C_LEAVE_ROOM>): void {
    if (index !== this.#seats.self.chairID) {
      this.#seats.userLeave(index);
      this.show();
      return;
    }
    if (reason === ErrNo.LEAVE_ROOM_JIE_SAN) void showToast(DISMISSED);
    void GameSceneController.toHall();
  }

  /** The room has ended while the player was away, and the server may not know that they haven't heard of it. */
  tellEnd(): void {
    const { table } = this;
    if (!table.isSrf() || this.#isLeaving) return;
    void showToast(table.room.cur_ju > 0 ? "牌局已结束，打完的局在战绩里" : DISMISSED);
  }
}

const namesOf = (players: readonly GamePlayerData[]): string => players.map(({ nick }) => nick).join("、");
