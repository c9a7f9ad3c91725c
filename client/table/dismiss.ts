import { BundleInfo } from "#client/config/bundle-info";
import { DialogBase } from "#client/framework/dialogs/dialog-base";
import { GameSound } from "#client/framework/game-sound";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { showItems, showTexts } from "#client/framework/show";
import { director, type Node } from "#engine";
import { GameAPI } from "./game-api";
import type { GamePlayerData } from "./game-player-data";
import { TimeClock } from "./time-clock";

/** A vote about dismissing the room. */
export interface Vote {
  /** the chair that asked for it */
  asker: number;
  /** who agrees, by chair; whoever is missing has said nothing yet */
  agrees: ReadonlyMap<number, boolean>;
  /** when its time is over, by the time of day; null without a limit */
  ends: number | null;
  /** null while it goes on */
  result: keyof typeof OUTCOMES | null;
}

/** How long a vote takes that doesn't say. */
export const VOTE_SECONDS = 120;

const OUTCOMES = {
  agreed: "房间已解散",
  timedOut: "时间到，房间已解散",
  refused: "解散未通过，游戏继续",
} as const;

/** How a voter stands: one of the children of these names tells it. */
const STANDS = ["asks", "agrees", "refuses", "thinks", "chooses"] as const;

/** How wide the sheet is: for four voters at least. */
const WIDTH = { least: 740, edges: 68, voter: 168 };

/** A vote goes on while the time at the table stands still, and while the device sleeps. */
export class VoteClock extends TimeClock {
  protected override now(): number {
    return director.clock.now();
  }
}

/** The vote about dismissing the room, as everybody at the table sees it. */
export class Dismiss extends DialogBase {
  static override __path = "res/prefabs/dialog/Dismiss/Dismiss";
  static override __bundle = BundleInfo.GAME;

  override zOrder = 1;
  clock!: VoteClock;
  /** Its children are the voters. */
  voters!: Node;
  /** Below the voters: yes and no, what follows when the player has agreed, and what is left at the end. */
  choice: readonly Node[] = [];
  waits!: Node;
  sure!: Node;

  #vote: Vote | null = null;
  #ownChair = 0;

  /** `players` in the order of their chairs; `needsAll` when one refusal is enough. */
  override setData(vote: Vote, players: readonly GamePlayerData[], ownChair: number, needsAll = false): this {
    this.#vote = vote;
    this.#ownChair = ownChair;
    const { asker, ends, result } = vote;
    // What comes after the vote may cover it.
    this.node.zIndex = result ? 0 : this.zOrder;
    showTexts(this.baseUI.node, {
      heading: result ? OUTCOMES[result] : "秒之后房间将自动解散",
      asker: players.find(({ chairID }) => chairID === asker)?.nick ?? "",
      des: `申请解散房间，${needsAll ? "全部" : "超半数"}玩家同意后房间会被解散。`,
    });
    this.displayWidth = Math.max(WIDTH.least, players.length * WIDTH.voter + WIDTH.edges);
    showItems(this.voters, players, (node, player) => this.#showVoter(node, player));
    this.baseUI.node.need("stays").active = result === "refused";
    this.baseUI.node.need("gone").active = result !== null && result !== "refused";
    if (result) this.clock.hideTimer();
    else this.clock.showTimer(ends ?? 0, VOTE_SECONDS);
    this.update();
    return this;
  }

  /** When the time is up, only the server's word is missing. */
  override update(): void {
    if (!this.#vote) return;
    const { result, ends } = this.#vote;
    const isOpen = !result && (ends === null || this.clock.leftTime > 0);
    this.sure.active = !isOpen;
    this.waits.active = isOpen && this.#hasAgreed;
    for (const button of this.choice) button.active = isOpen && !this.#hasAgreed;
  }

  get #hasAgreed(): boolean {
    return this.#vote!.agrees.get(this.#ownChair) === true;
  }

  #showVoter(node: Node, { chairID, nick, head }: GamePlayerData): void {
    const { asker, agrees, result } = this.#vote!;
    const isOwn = chairID === this.#ownChair;
    const agreed = agrees.get(chairID);
    const silent = isOwn ? "chooses" : "thinks";
    const said = agreed ? "agrees" : "refuses";
    const stand = chairID === asker ? "asks" : agreed !== undefined ? said : result ? "" : silent;
    for (const name of STANDS) node.need(name).active = name === stand;
    node.need("own").active = isOwn;
    showTexts(node, { lbnick: GlobalFunc.trimName(nick) });
    const portrait = node.need("head", Head);
    if (portrait.headUrl !== head) portrait.headUrl = head;
  }

  onAgree(): void {
    GameSound.playButtonClick();
    GameAPI.applyJieSanAgree(true);
  }

  onDisagree(): void {
    GameSound.playButtonClick();
    GameAPI.applyJieSanAgree(false);
  }

  onSure(): void {
    GameSound.playButtonClick();
    this.close();
  }

  /** Whoever looks away without having agreed refuses. */
  override onClose(): void {
    if (!this.#vote!.result && !this.#hasAgreed) GameAPI.applyJieSanAgree(false);
    this.onSure();
  }
}
