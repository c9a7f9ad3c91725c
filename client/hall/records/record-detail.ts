/*
 * Fills one row of a match's rounds and asks for the replay of that round. The row keeps its round
 * number and the Question given to it, but not the match: that id is read from the GameRecord
 * dialog when the button is pressed. `initData` must have run before that, as #question is null
 * until then.
 */
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { GameSound } from "#client/framework/game-sound";
import { showItems, showTexts } from "#client/framework/show";
import { HallAPI } from "#client/online/hall-api";
import type { Question } from "#client/online/question";
import { Component } from "#engine";
import type { RoundLog } from "#protocol/bodies/records";
import { NetId } from "#protocol/const";
import { GameRecord } from "./game-record";
import { showPlayer } from "./player-score";
import { hourText, linesFor } from "./room-log";

const EDGES = 20;
const LINE = 106;

/** A round of a match, with the way to its replay. */
export class RecordDetail extends Component {
  #round = 0;
  #question: Question | null = null;

  /**
   * Two lines of players give 20 + 2 * 106 = 232.
   */
  static heightFor(players: number): number {
    return EDGES + LINE * linesFor(players);
  }

  /** Rounds count from 1. */
  initData({ create_time, round_simple_logs = [] }: RoundLog, round: number, question: Question): void {
    this.#round = round;
    this.#question = question;
    showTexts(this.node, { txt_sort: `第${round}局`, time: hourText(create_time) });
    showItems(this.node.need("players"), round_simple_logs, (node, player) =>
      showPlayer(node, player, String(player.uid ?? "")),
    );
  }

  /** Asks for the replay; the lobby goes to the table when it comes. */
  async onBtnViewRecord(): Promise<void> {
    GameSound.playButtonClick();
    const records = await DialogHelper.getDialogAsync(GameRecord, false);
    const match = records?.getCurLogDataID();
    // An id of 0 means that no match has been chosen; then nothing is asked, as when there is no
    // record dialog.
    if (match) this.#question!.ask(NetId.S2C_ROUND_GAME_LOG, () => HallAPI.RoundGameLog(match, this.#round));
  }
}
