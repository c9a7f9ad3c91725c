import { showMessage } from "#client/framework/dialogs/tell";
import { OperationName } from "#client/table/operation-name";
import { isBeaten, rulesTurnOf } from "#games/shared/poker/table/shedding-state";
import { TrickMoves } from "#games/shared/poker/table/trick-moves";
import { checkBreakBomb } from "../rules/hand";
import { canShowOutBtn, dtzRules } from "../rules/turn";
import type { DTZGameTable } from "./dtz-game-table";
import type { DtzState } from "./state";

/** What the player does. Sets are worth so much that none is torn without a question. */
export class OwnMoves extends TrickMoves<DtzState, DTZGameTable> {
  /** Who has nothing to play can only pass; with 有牌必打 the server does it, and nobody else may. */
  protected override movesOf(state: DtzState): readonly string[] {
    const { mustBeat } = this.table;
    if (isBeaten(state, dtzRules)) return mustBeat ? [] : [OperationName.BUYAO];
    return super.movesOf(state).filter((move) => !mustBeat || move !== OperationName.BUYAO);
  }

  protected override lights(picked: readonly number[]): boolean {
    return canShowOutBtn(picked, rulesTurnOf(this.state!));
  }

  protected override play(): void {
    const turn = rulesTurnOf(this.state!);
    const picked = this.table.hand.getAllCheckHandCard();
    const isPlay = typeof dtzRules.judge(picked, turn) !== "string";
    if (!isPlay || !checkBreakBomb(picked, turn.hand, turn.room)) super.play();
    else
      void showMessage({
        text: "你确定要拆散炸弹吗？",
        destroys: "left",
        leftBtnTitle: "确定",
        leftBtnClick: (dialog) => {
          dialog.close();
          super.play();
        },
        rightBtnTitle: "取消",
        rightBtnClick: (dialog) => dialog.close(),
      });
  }
}
