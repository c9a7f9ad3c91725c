import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import { showItems } from "#client/framework/show";
import { Question } from "#client/online/question";
import { LoginInfo } from "#client/session/login-info";
import { Component, director, Label, type Node, type Picture, type Sprite, Tween, tween } from "#engine";
import type { GoldRoomLevel } from "#protocol/bodies/lobby";
import { GoldGames } from "./gold-games";
import { isOpen, openTimes, rangeText, shownPeople } from "./gold-room-level";

/** After a press, all levels are deaf for this long. */
const LOCK_MS = 1000;
/** Who presses more often than this meanwhile learns it. */
const PATIENT_CLICKS = 3;

/** A level of a gold game, to be matched on it. */
export class GoldRoomBtn extends Component {
  bg!: Sprite;
  /** The sheets of the levels with their names, from novice to master. */
  roomNameSp: readonly Picture[] = [];
  /** The same in the dusk. */
  farSheets: readonly Picture[] = [];
  txt_limit!: Label;
  txt_score!: Label;
  txt_play!: Label;
  /** Seen while the level is open. */
  nd_open!: Node;
  /** Seen while it is closed; a line for each time at which it opens. */
  nd_kaifangNode!: Node;
  lb_kaifangTimes!: Node;
  /** Seen on the level that suits the player; its child "halo" shines. */
  nodeAnt!: Node;

  #level: GoldRoomLevel | null = null;
  #clicks = 0;

  initData(level: GoldRoomLevel): void {
    this.#level = level;
    const { base } = level.params;
    this.setSuitable(true);
    this.txt_limit.string = rangeText(level);
    this.txt_score.string = base;
    this.txt_play.string = "";
    this.nd_open.active = this.#isOpen;
    this.nd_kaifangNode.active = !this.#isOpen;
    showItems(this.lb_kaifangTimes, openTimes(level), (node, { start, end }) => {
      node.need("", Label).string = `${start}-${end}`;
    });
  }

  /** Shows how lively the level is, for the number of people who are there. */
  refreshOnlineNum(count: number): void {
    this.txt_play.string = this.#isOpen ? shownPeople(count, Math.random) : 0;
  }

  /** Whoever has too little gold for the level, or too much, sees so. A press says it, too. */
  setSuitable(suits: boolean): void {
    const sheets = suits ? this.roomNameSp : this.farSheets;
    this.bg.picture = sheets[this.#level!.params.lvl] ?? this.bg.picture;
  }

  /** Points the level out, or no longer. */
  setAntAble(able: boolean): void {
    const node = this.nodeAnt;
    if (able === node.active) return;
    node.active = able;
    const halo = node.need("halo");
    Tween.stopAll(halo);
    if (able) tween(halo).to(0.7, { opacity: 110 }).to(0.7, { opacity: 255 }).forever().start();
  }

  onSelGoldGame(): void {
    GameSound.playButtonClick();
    if (!this.#isOpen) {
      void showToast("暂未到开放时间段!");
      return;
    }
    this.#clicks += 1;
    if (LoginInfo.goldGameBtnCanClick) this.#askMatch();
    else if (this.#clicks > PATIENT_CLICKS) {
      void showMessage({ title: "提示", text: "点击过于频繁,请重试!" });
      this.#unlock();
    }
  }

  get #isOpen(): boolean {
    return isOpen(this.#level!, director.clock.now());
  }

  #askMatch(): void {
    LoginInfo.goldGameBtnCanClick = false;
    director.clock.after(LOCK_MS, () => this.#unlock());
    const { cnf_id, params } = this.#level!;
    const game = GoldGames.byTypes(params.game_type, params.sub_type);
    if (game) GoldGames.remember(game);
    GoldGames.askMatch(this.node.need("", Question), { level: Number(cnf_id) });
  }

  #unlock(): void {
    LoginInfo.goldGameBtnCanClick = true;
    this.#clicks = 0;
  }
}
