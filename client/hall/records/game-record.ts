import { BundleInfo } from "#client/config/bundle-info";
import { friendsGames, type OfferedGame } from "#client/config/game-catalogue";
import { HostConfig } from "#client/config/host-config";
import { KivraDialog } from "#client/framework/dialogs/kivra-dialog";
import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { showRows, showTexts } from "#client/framework/show";
import { writeGameTab } from "#client/hall/game-tab";
import { SMessageControllerDelegate } from "#client/messages/s-message-controller-delegate";
import { HallAPI } from "#client/online/hall-api";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Button, director, instantiate, type ListView, type Node, Toggle, type Touch } from "#engine";
import type { RoomLogPage } from "#protocol/bodies/records";
import { GameState, NetId, RoomType } from "#protocol/const";
import { RecordItem } from "./record-item";
import { amountText, dayBack, type Match, matchOf, totalsOf } from "./room-log";

/** How many days players can look back, today among them. */
const DAYS = 7;
const ALL = "ALL";

/** What the server is asked for; types of 0 stand for all games. */
interface Query {
  uid: number;
  daysBack: number;
  /** the day as players read it */
  day: string;
  game_type: number;
  sub_type: number;
  pagenum: number;
  /** the game whose matches are shown; null for all */
  game: OfferedGame | null;
}

/** Friends' matches of one day, page by page: the player's own, or those of somebody they looked up. */
export class GameRecord extends KivraDialog {
  static override __path = "dialog/record/GameRecord";
  static override __bundle = BundleInfo.PREFABS1;

  /** The toggle that each game's is copied from. */
  tgGame!: Node;
  list!: ListView;
  /** Seen while the list is empty. */
  nothing!: Node;
  /** The texts above and below the list. */
  bars!: Node;

  #asked: Query = { uid: 0, daysBack: 0, day: "", game_type: 0, sub_type: 0, pagenum: 1, game: null };
  #answered = this.#asked;
  #pages = 1;
  /** whom the player has looked up */
  #found = { uid: 0, name: "" };
  #logDataID = 0;

  override onLoad(): void {
    SMessageControllerDelegate.getInstance().on(this, NetId.S2C_ROOM_LOG, this.netRoomLog);
  }

  override start(): void {
    for (const game of friendsGames(HostConfig.config.allGame))
      if (game.state === GameState.normal) this.#addToggle(game);
    this.chaxun_zhanji(this.#viewed, 0);
    super.start();
  }

  override close(): void {
    GameSound.playButtonClick();
    super.close();
  }

  // --- asking ---

  /** Asks for a page of somebody's matches; 0 days back is today. Of what comes, only those of `game` are shown. */
  chaxun_zhanji(
    uid: number,
    daysBack: number,
    game_type = 0,
    sub_type = 0,
    pagenum = 1,
    game = this.#place.game,
  ): void {
    const { stime, etime, text: day } = dayBack(director.clock.now(), daysBack);
    this.#asked = { uid, daysBack, day, game_type, sub_type, pagenum, game };
    const types = game_type && sub_type ? { game_type, sub_type } : {};
    const request = { uid, stime, etime, ...types, pagenum };
    // Without a first page there is nothing to look at.
    const unanswered = () => this.#answered.day || this.close();
    this.#question.ask(NetId.S2C_ROOM_LOG, () => HallAPI.roomLog(request), unanswered);
  }

  /** From the search: another player's matches of the same day. */
  seletCurRecord(uid: string, name = ""): void {
    this.#found = { uid: Number(uid), name };
    this.chaxun_zhanji(Number(uid), this.#place.daysBack);
  }

  /** The left arrow: a day further back. */
  onBtnNextDay(): void {
    this.#turn(this.#place.daysBack + 1, 1);
  }

  /** The right arrow: a day nearer to today. */
  onBtnLastDay(): void {
    this.#turn(this.#place.daysBack - 1, 1);
  }

  onBtnNextPage(): void {
    this.#turn(this.#place.daysBack, this.#place.pagenum + 1);
  }

  onBtnLastPage(): void {
    this.#turn(this.#place.daysBack, this.#place.pagenum - 1);
  }

  /** A toggle of the games: `choice` is "ALL", or the game as the catalogue has it in JSON. */
  onBtnSelectGame(_touch: Touch | null, choice: string): void {
    GameSound.playButtonClick();
    const game: OfferedGame | null = choice === ALL ? null : JSON.parse(choice);
    // Until the answer comes, if it does, the list is still the other game's.
    this.#markGame();
    this.chaxun_zhanji(this.#viewed, this.#place.daysBack, game?.mainID, game?.sub_type, 1, game);
  }

  /** To another day or page, if there is one. */
  #turn(daysBack: number, page: number): void {
    GameSound.playButtonClick();
    const { game_type, sub_type } = this.#place;
    if (daysBack < 0 || daysBack >= DAYS || page < 1 || page > this.#pages) return;
    this.chaxun_zhanji(this.#viewed, daysBack, game_type, sub_type, page);
  }

  /** Where the player is: an answer that is on its way counts as come, one that never came does not. */
  get #place(): Query {
    return this.#question.isOpen ? this.#asked : this.#answered;
  }

  get #question(): Question {
    return this.node.need("", Question);
  }

  /** Whose matches these are, if not the player's own. */
  get #whose(): string {
    const uid = this.#viewed;
    if (uid === LoginInfo.userData?.uid) return "";
    const { uid: found, name } = this.#found;
    return `${found === uid && name ? GlobalFunc.trimName(name) : `ID:${uid}`}的战绩`;
  }

  get #viewed(): number {
    return this.#place.uid || (LoginInfo.userData?.uid ?? 0);
  }

  // --- showing ---

  netRoomLog(reply: RoomLogPage): void {
    // A player who pressed again meanwhile is elsewhere already.
    if (this.#question.isOpen) return;
    this.#answered = this.#asked;
    this.refreshMainData(reply);
  }

  refreshMainData({ logs = [], pagenum = 1, maxpage = 1 }: RoomLogPage): void {
    this.#pages = maxpage;
    showTexts(this.bars, { txt_page: `(${pagenum}/${maxpage}页)` });
    this.#markGame();
    const { game, daysBack } = this.#place;
    this.#allow({
      btn_left: daysBack < DAYS - 1,
      btn_right: daysBack > 0,
      btn_last: pagenum > 1,
      btn_next: pagenum < maxpage,
    });
    const matches = logs.map(matchOf);
    this.refreshMainUI(matches.filter((match) => !game || gameOfMatch(match)?.subID === game.subID));
  }

  refreshMainUI(matches: readonly Match[]): void {
    const uid = this.#viewed;
    const { played, won, score } = totalsOf(matches, uid);
    showTexts(this.bars, {
      txt_day: this.#place.day,
      txt_whose: this.#whose,
      txt_played: `局数：${played}`,
      txt_won: `大赢家：${won}`,
      txt_score: `分数：${amountText(score)}`,
    });

    // Games that are no longer offered count, but have no row.
    const rows = matches.flatMap((match) => {
      const game = gameOfMatch(match);
      return game ? [{ ...match, uid, game }] : [];
    });
    showRows(
      this.list,
      rows,
      (row, match) => row.need("", RecordItem).initData(match, this),
      ({ players }) => RecordItem.heightFor(players.length),
    );
    this.list.scrollTo("top");
    this.nothing.active = rows.length === 0;
  }

  /** The match whose rounds the player looks at. */
  getCurLogDataID(): number {
    return this.#logDataID;
  }
  setCurLogDataID(id: number): void {
    this.#logDataID = id;
  }

  /** Asks for a match's rounds; the lobby opens their list when they come. */
  showRounds(logDataID: number): void {
    this.setCurLogDataID(logDataID);
    this.list.node.need("", Question).ask(NetId.S2C_PLAY_GAME_LOG, () => HallAPI.playGameLog(logDataID));
  }

  /** Marks the game whose matches are in the list. */
  #markGame(): void {
    const { game } = this.#answered;
    showTexts(this.bars, { txt_play: game?.name ?? "所有游戏" });
    const choice = game ? JSON.stringify(game) : ALL;
    for (const toggle of this.tgGame.parent!.componentsBelow(Toggle))
      toggle.isChecked = toggle.data === choice;
  }

  /** Arrows that lead nowhere are grey. */
  #allow(arrows: Readonly<Record<string, boolean>>): void {
    for (const [name, leads] of Object.entries(arrows)) this.bars.need(name, Button).interactable = leads;
  }

  #addToggle(game: OfferedGame): void {
    const node = instantiate(this.tgGame);
    const toggle = node.need("", Toggle);
    node.active = true;
    toggle.data = JSON.stringify(game);
    writeGameTab(node, GlobalFunc.adaptionTxt(game.name), game.subID);
    this.tgGame.parent!.addChild(node);
  }
}

const gameOfMatch = ({ sub_type, game_type }: Match): OfferedGame | undefined =>
  HostConfig.getGameCfgByServer(sub_type, game_type, RoomType.srf);
