/*
 * Turns what the player picks and taps into messages for the server. Picked cards are checked by
 * the rules against the turn in the state, and go out as the id of the group they form. The end of
 * the round takes another way: a button opens a dialog, the dialog sends the request, and while a
 * vote runs, the usual buttons give way to a yes and a no.
 */
import { showMessage } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Moves } from "#client/table/moves";
import type { Operations } from "#client/table/table-part";
import { isOwnTurn, rulesTurnOf } from "#games/shared/poker/table/shedding-state";
import { TrickMoves } from "#games/shared/poker/table/trick-moves";
import { NetId } from "#protocol/const";
import { thlMessages } from "../messages";
import { thlRules } from "../rules/turn";
import type { ThlState } from "./state";
import type { THLGameTable } from "./thl-game-table";

/** What the player does: plays groups, and asks for the end of the round or agrees to it. */
export class OwnMoves extends TrickMoves<ThlState, THLGameTable> {
  override get operations(): Operations {
    return {
      touxiang: () => this.#askForEnd(),
      tongyi: () => this.#vote(true),
      butongyi: () => this.#vote(false),
    };
  }

  override offer(state: ThlState): void {
    super.offer(state);
    const { table } = this;
    const mayAsk = state.maySurrender && isOwnTurn(state) && !table.isReplay();
    table.node.need("touxiang").active = mayAsk;
  }

  protected override movesOf(state: ThlState): readonly string[] {
    if (state.phase !== "voting") return super.movesOf(state);
    // In a vote, `turn.chairs` holds whoever has not agreed yet. With chairs 2 and 4 left, the
    // player on chair 2 gets both buttons, the one on chair 1 none.
    return state.turn.chairs.includes(state.own) ? ["butongyi", "tongyi"] : [];
  }

  /** Groups that can't beat the standing one are dark. */
  protected override useful(state: ThlState): (card: number) => boolean {
    // A card counts as soon as one offer contains it. The set is built once for a state, and the
    // function given back only looks cards up.
    const cards = new Set(thlRules.offersFor(rulesTurnOf(state)).flatMap((offer) => offer.cards));
    return (card) => cards.has(card);
  }

  protected override lights(picked: readonly number[]): boolean {
    // A string from `judge` stands for a refusal; any other answer lets the cards be played.
    return typeof thlRules.judge(picked, rulesTurnOf(this.state!)) !== "string";
  }

  protected override raised(picked: readonly number[]): void {
    // Cards that form no group give undefined, for which the board writes its word for nothing.
    this.table.points.choose(thlRules.readPlay(picked, this.state!.room)?.group);
  }

  /** A group is all that the server wants to know. */
  protected override send(cards: readonly number[]): void {
    const play = thlRules.readPlay(cards, this.state!.room);
    LoginAPI.sendMsg(thlMessages.play, play ? { group_id: play.group.id } : {});
  }

  #askForEnd(): void {
    void showMessage({
      text: "是否发起投降\n获得其他玩家同意，即按当前得分结算。",
      destroys: "left",
      leftBtnTitle: "投降",
      leftBtnClick: (dialog) => {
        dialog.close();
        LoginAPI.sendMsg(NetId.C2S_TONGHUALE_SURRENDER_START);
      },
    });
  }

  #vote(is_agree: boolean): void {
    // The empty offer comes before the message, so that nobody answers the same question twice.
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_TONGHUALE_SURRENDER, { is_agree });
  }
}
