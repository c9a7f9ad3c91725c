import { BundleInfo, type BundleName } from "#client/config/bundle-info";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameSound } from "#client/framework/game-sound";
import { SoundHelper } from "#client/framework/sound-helper";
import { HallNotice } from "#client/hall/marquee/hall-notice";
import { Rooms } from "#client/hall/rooms";
import { declaredRecord } from "#client/online/handlers";
import { type PartClass, SceneListener } from "#client/online/scene-listener";
import { LoginInfo } from "#client/session/login-info";
import { ServerQuestions } from "#client/start/server-questions";
import { type Component, type ComponentClass, director, type Node, type Timer } from "#engine";
import type { Replay } from "#protocol/bodies/records";
import type { RoomParams, RoomRecord, RoomReply } from "#protocol/bodies/rooms";
import { getGameNameWithType, RoomType } from "#protocol/const";
import { AutoPlay } from "./auto-play";
import { Backgrounds, type ClothChoices } from "./backgrounds";
import { Beginners } from "./beginners";
import { CatchingUp } from "./catching-up";
import { Clocks } from "./clocks";
import { DismissVote } from "./dismiss-vote";
import type { Setting } from "./game-setting";
import { Moves } from "./moves";
import { OwnGold } from "./own-gold";
import { Readiness } from "./readiness";
import { ReplayPart } from "./replay/replay-part";
import { Results } from "./results/results";
import { RoomLine } from "./room-line";
import { RoomRules } from "./room-rules";
import { Seats } from "./seats";
import { Skins } from "./skins";
import { type Phrases, usualPhrases } from "./social/phrases";
import { RoomChat } from "./social/room-chat";
import { Voice } from "./social/voice";
import { VoiceRoom } from "./social/voice-room";
import { TableConnection } from "./table-connection";
import { TableDoor } from "./table-door";
import { TableKeys } from "./table-keys";
import { TableMenu } from "./table-menu";
import { TableOffers } from "./table-offers";
import { type Operations, TablePart } from "./table-part";
import { WaitingRoom } from "./waiting-room";

/**
 * The hub of every game's table: holds the room, and carries the parts that do the work. A game's own table adds its
 * parts, and replaces those of the shared ones that it has in a version of its own.
 */
export abstract class GameTable<Params extends object = object> extends SceneListener {
  static override readonly parts: readonly PartClass[] = [
    TableConnection,
    OwnGold,
    TableDoor,
    Rooms,
    TableOffers,
    ServerQuestions,
    CatchingUp,
    Seats,
    Clocks,
    Moves,
    RoomLine,
    Readiness,
    RoomRules,
    WaitingRoom,
    Results,
    ReplayPart,
    TableMenu,
    TableKeys,
    DismissVote,
    AutoPlay,
    Backgrounds,
    Skins,
    RoomChat,
    Voice,
    VoiceRoom,
    Beginners,
  ];

  /** The table of the running scene. */
  static instance: GameTable | null = null;

  /**
   * Who sits 0, 1, 2 ... chairs after the player is shown at which of the scene's seats, by the number of chairs. The
   * player is always at seat 0.
   */
  seatLayout: Readonly<Record<number, readonly number[]>> = { 2: [0, 2], 3: [0, 1, 3], 4: [0, 1, 2, 3] };

  /** What plays at the table, and the bundle that has it. */
  music = "res/sounds/bgm_youxi";
  musicBundle: BundleName = BundleInfo.GAME;

  /** What players can say with one press. */
  phrases: Phrases = usualPhrases;

  /** Chairs may stay free: the owner says when the match begins, and nobody else has to be ready for it. */
  ownerBegins = false;

  /** Gold rooms play by options that the general rules leave open: they are told first. */
  tellsGoldRules = false;

  /** What players copy of a match names the round that was reached, not how many were agreed. */
  copiesLastRound = false;

  /** After a round coins fly to the winners, also among friends who play for points. */
  coinsForPoints = false;

  /** The cloths that players can choose from, and what else they can set here. */
  backgrounds: ClothChoices = {};
  settings: readonly Setting[] = [];

  /** The answer that let the player in; in a replay, the table at the deal. */
  roomInfo: RoomReply<object, object, Params> | null = null;
  /** The recorded round that is played back. */
  recordInfo: Replay | null = null;
  /** The last round of the match has ended. */
  isFinish = false;

  #shown: Timer | null = null;

  override onLoad(): void {
    super.onLoad();
    GameTable.instance = this;
    GameSound.playMusic(this.music, this.musicBundle);
    this.#shown = director.shown.add(() => SoundHelper.stopAllEffect());
  }

  override onDestroy(): void {
    super.onDestroy();
    this.#shown?.stop();
    SoundHelper.stopAllEffect();
    if (GameTable.instance !== this) return;
    GameSound.stopMusic();
    GameTable.instance = null;
  }

  /** The player comes with a room, or with a recorded round to watch. */
  protected override begin(): void {
    const { roomInfo, recordInfo } = LoginInfo;
    LoginInfo.roomInfo = null;
    LoginInfo.recordInfo = null;
    if (roomInfo) this.build(roomInfo);
    else if (recordInfo) this.part(ReplayPart).play(recordInfo);
  }

  // --- the room ---

  get room(): RoomRecord<Params> {
    if (!this.roomInfo) throw new Error("Nobody has entered a room");
    return this.roomInfo.roomInfo;
  }

  /** The options that the room was created with. */
  get params(): RoomParams & Params {
    return this.room.params;
  }

  /** What the player holds. */
  get ownHand(): Node | null {
    return this.node.find("HandCardManager0");
  }

  /** How many chairs the room has. */
  get playerCount(): number {
    return this.room.count_limit;
  }

  isSrf(): boolean {
    return this.roomInfo?.roomInfo.table_type === RoomType.srf;
  }
  isGold(): boolean {
    return this.roomInfo?.roomInfo.table_type === RoomType.gold;
  }
  isReplay(): boolean {
    return this.recordInfo !== null;
  }

  /**
   * Whoever comes back takes their cards back from the server that has played for them. Friends, who agree on auto-play,
   * end it themselves.
   */
  get endsAutoPlay(): boolean {
    return this.isGold();
  }

  getGameName(): string {
    return this.roomInfo ? getGameNameWithType(this.room.main_type, this.room.sub_type) : "";
  }

  /** What friends who are invited want to know besides the game's name. */
  get matchLength(): string {
    const { total_ju } = this.room;
    return total_ju ? `${total_ju}局` : "";
  }

  /** What is played for in a gold room, in words; nothing among friends. */
  get stake(): string {
    const cnf = this.isGold() && this.roomInfo?.cnf;
    return cnf ? `底分 ${cnf.base}` : "";
  }

  /** How the room is played, in a few words each: what matters most comes first. */
  ruleTexts(): readonly string[] {
    return this.part(RoomRules).texts;
  }

  // --- what all parts do together ---

  /** Shows the whole table anew, as the server describes it. */
  build(room: RoomReply): void {
    this.part(TableOffers).roundComes();
    DialogHelper.closeAllDialog();
    this.isFinish = false;
    LoginInfo.m_isReload = false;
    this.resetUI();
    this.roomInfo = room as RoomReply<object, object, Params>;
    HallNotice.atGoldTable = this.isGold();
    for (const part of this.#tableParts) part.build(room);
  }

  /** A round ends or begins: what belonged to the last one goes. */
  resetUI(): void {
    for (const part of this.#tableParts) part.resetUI();
  }

  /** The cards are dealt. A replay begins with the round that it shows. */
  beginRound(): void {
    this.resetUI();
    for (const part of this.#tableParts) part.roundBegins();
    const line = this.part(RoomLine);
    line.setLocalRound(line.localRound + (this.isReplay() ? 0 : 1));
    this.part(Readiness).begun();
  }

  /**
   * The player has pressed a button: `onClick="onOperate" data="ready"`. The last part that knows the operation answers;
   * what follows its name, as in `data="bet 4"`, goes to it.
   */
  onOperate(_: unknown, pressed: string): void {
    GameSound.playButtonClick();
    const [name = "", ...data] = pressed.split(" ");
    const operate = this.#tableParts
      .map((part) => declaredRecord<Operations>(part, "operations"))
      .findLast((operations) => Object.hasOwn(operations, name))?.[name];
    if (!operate) throw new Error(`No part of ${this.constructor.name} knows the button "${name}"`);
    operate(data.join(" "));
  }

  get #tableParts(): readonly TablePart[] {
    return this.allParts.filter((part) => part instanceof TablePart);
  }

  /** What the scene has for each seat, from "Player0" on. Seats that it lacks are left out. */
  perSeat<T extends Component>(name: string, type: ComponentClass<T>): ReadonlyMap<number, T> {
    const found = new Map<number, T>();
    for (let seat = 0; seat < MOST_SEATS; seat++) {
      const component = this.node.find(`${name}${seat}`, type);
      if (component) found.set(seat, component);
    }
    return found;
  }
}

const MOST_SEATS = 6;
