import { BundleInfo } from "#client/config/bundle-info";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { Loading } from "#client/framework/dialogs/loading";
import { GameSound } from "#client/framework/game-sound";
import { SMessageController } from "#client/messages/s-message-controller";
import { HallAPI, RoomMatch } from "#client/online/hall-api";
import { LoginInfo } from "#client/session/login-info";
import { GameSceneController } from "#client/start/game-scene-controller";
import { AutoPlay } from "../auto-play";
import { Dismiss } from "../dismiss";
import { DismissVote } from "../dismiss-vote";
import { GameAPI } from "../game-api";
import { Readiness } from "../readiness";
import { RoundPart } from "../round-part";
import { Seats } from "../seats";
import { TableOffers } from "../table-offers";
import { TablePart } from "../table-part";
import { Gains } from "./gains";
import type { MatchResult, MatchView, RoundResult, RoundRow } from "./result";
import { RoundSummary } from "./round-summary";
import { TotalSummary } from "./total-summary";
import { matchView, roundView } from "./views";

/** Where nobody has won anything, the last play would be covered at once: everybody looks at it for so long. */
const LOOK_SECONDS = 0.6;
/** A vote goes on, or is read to its end; whoever waits for an answer gets it. */
const STAY = [Dismiss, Loading];

/**
 * How rounds and matches end. A game tells it with `showRound` and `showMatch`; what everybody sees then, and how the
 * player goes on, is the same everywhere.
 */
export class Results extends TablePart {
  /** The match's result, until the player has read that of the last round. */
  #match: MatchView | null = null;
  /** Nothing more will come: neither another round nor, if it isn't here yet, the match's result. */
  isRoomGone = false;

  override build(): void {
    this.#match = null;
    this.isRoomGone = false;
    // What was being shown when the connection was lost would take the first tap.
    for (const gains of this.table.node.componentsBelow(Gains)) gains.skip();
  }

  override resetUI(): void {
    DialogHelper.find(RoundSummary)?.close();
  }

  /** The match is over, and the player sees how it has ended. For that they need no room any more. */
  get isLastWord(): boolean {
    const { table } = this;
    const isRead = DialogHelper.find(RoundSummary) || DialogHelper.find(TotalSummary);
    // A game for gold may not say which of its rounds is the last.
    return isRead ? table.isFinish || table.isGold() : table.isFinish && table.part(RoundPart).isMoving;
  }

  /**
   * What the player has opened during the round would lie over its result, or over the next cards. Where the cards are
   * shown before the result, the game says so at once.
   */
  roundEnds(): void {
    const { table } = this;
    table.part(AutoPlay).roundEnds();
    // Who has lost the connection is being asked about that. The room closes all else when they are back.
    if (table.isReplay() || !SMessageController.getInstance().isConn()) return;
    DialogHelper.closeAllDialog((dialog) => STAY.some((type) => dialog instanceof type));
  }

  /**
   * Shows at the seats what the round has brought, and then the whole result. False when the player has come back to the
   * table meanwhile: the server tells them all of it again.
   */
  async showRound<Row extends RoundRow>(result: RoundResult<Row>): Promise<boolean> {
    const { table } = this;
    const { roomInfo } = table;
    table.isFinish = !!result.isLast;
    if (result.isLast) table.part(DismissVote).matchEnds();
    this.roundEnds();
    const view = roundView(table, result);
    LoginInfo.settlement_data = null;
    if (!(await this.pay(view.rows))) await table.wait(LOOK_SECONDS);
    if (table.roomInfo !== roomInfo || !table.isValid) return false;
    const dialog = DialogHelper.getDialog(RoundSummary)?.show(view);
    if (dialog) dialog.continueGame = () => this.continueGame();
    if (!table.isReplay()) {
      table.part(Readiness).ended();
      table.part(TableOffers).roundEnds();
    }
    return true;
  }

  /**
   * How friends' match has ended: shown when the player has read the last round's result. A dismissed one has none, and
   * where no round has been played yet there is nothing to show.
   */
  showMatch(result: MatchResult): void {
    const { table } = this;
    if (table.isReplay()) return;
    const played = table.room.cur_ju - Number(!table.part(Readiness).isBetween);
    const isEmpty = played <= 0 && result.rows.every(({ total }) => total === 0);
    if (isEmpty && !table.isFinish) {
      table.isFinish = true;
      if (!table.part(DismissVote).isDismissed) void GameAPI.leaveRoom();
      return;
    }
    const reads = table.isFinish && DialogHelper.find(RoundSummary);
    table.isFinish = true;
    table.part(DismissVote).matchEnds();
    this.#match = matchView(table, result);
    if (reads) return;
    this.roundEnds();
    this.continueGame();
  }

  /** The player goes on, to whatever comes next: a round, the match's result, or another match for gold. */
  continueGame(): void {
    const { table } = this;
    if (table.isGold()) {
      // A new table would take the offer away again.
      if (table.part(TableOffers).showNext()) return;
      HallAPI.roomMatch(LoginInfo.happyPack_state ? RoomMatch.AFTER_PACK : RoomMatch.NEXT);
      LoginInfo.happyPack_state = false;
      return;
    }
    DialogHelper.find(RoundSummary)?.close();
    if (this.#match) DialogHelper.getDialog(TotalSummary)?.show(this.#match);
    else if (this.isRoomGone) void GameSceneController.toHall();
    else if (!table.isFinish && !table.isReplay()) {
      table.resetUI();
      table.part(Readiness).ready();
    }
  }

  /**
   * Shows at the seats what the players have won and lost. Whoever comes back to a result has seen this before: their
   * seats know it already. `layer` shows it, by the name of its node. False when there is nothing to show.
   */
  async pay(rows: readonly Pick<RoundRow, "chair" | "total">[], layer = "gains"): Promise<boolean> {
    const seats = this.table.part(Seats);
    const gains = rows.flatMap(({ chair, total }) => {
      const gain = total - (seats.of(chair)?.score ?? total);
      if (gain === 0) return [];
      seats.change(chair, { score: total });
      return { seat: seats.players.get(seats.getRelativeSelfPosition(chair))!.node, gain };
    });
    const withCoins = this.table.isGold() || this.table.coinsForPoints;
    if (!gains.length) return false;
    if (withCoins) GameSound.playEffect("res/sounds/coin_fly", BundleInfo.GAME);
    await this.table.node.need(layer, Gains).show(gains, withCoins);
    return true;
  }
}
