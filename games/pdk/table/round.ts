/*
 * Takes the server's messages and brings the state and the table up to date. Each message is
 * turned into a new state by a function such as `dealt`, `afterBet` or `afterMove`, and the
 * inherited `deal`, `change` or `played` puts it on the table. A result is told in steps, each
 * awaited, and the later ones are dropped if the player has moved on meanwhile.
 */
import { GameSwitchConfig } from "#client/config/game-switch-config";
import type { Handlers } from "#client/online/handlers";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { Seats } from "#client/table/seats";
import { SheddingRound } from "#games/shared/poker/table/shedding-round";
import { GameSwitchID, NetId } from "#protocol/const";
import { Bets, type PdkBet, type PdkPlay, type PdkResult } from "../messages";
import { OwnMoves } from "./own-moves";
import type { PDKGameTable } from "./pdk-game-table";
import { matchRowOf, rowsOf, verdictFor } from "./result";
import type { PdkSeatLook } from "./seat-view";
import { afterBet, afterMove, clear, dealt, type PdkState, readRoom, settled } from "./state";

/** A round of Paodekuai as the player sees and plays it. */
export class PdkRound extends SheddingRound<PdkState, PDKGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PDK_TABLE_USER_INFO]: (record) => this.table.part(Readiness).netTableUserInfo(record),
      [NetId.S2C_PDK_GAME_START]: (deal) => this.deal(dealt(this.state, deal)),
      [NetId.S2C_PDK_OUT_CARD]: (play) => this.#netOutCard(play),
      [NetId.S2C_PDK_BET]: (bet) => this.#startBet(bet),
      [NetId.S2C_PDK_BOMB_SCORE]: ({ chiars_score }) => {
        const seats = this.table.part(Seats);
        // The message has only the change, so the total is added up from the score at the seat:
        // 500 and -20 make 480.
        const rows = chiars_score.map(({ index, add_score }) => ({
          chair: index,
          total: seats.of(index)!.score + add_score,
        }));
        void this.table.part(Results).pay(rows, "payments");
      },
      [NetId.S2C_PDK_RESULT]: (result) => this.#netResult(result),
    };
  }

  protected override readonly moves = OwnMoves;
  protected override readonly read = readRoom;
  protected override readonly clear = clear;

  /**
   * With the switch on there is no deck to give, and null goes out instead.
   */
  protected override deckOf({ room }: PdkState) {
    return GameSwitchConfig.isGameSwitchByID(GameSwitchID.ePDKJPQ) ? null : room.deck;
  }

  /** In a friends' room the players agree on whether they see how many cards the others hold. */
  protected override get countsShown(): boolean {
    return this.table.isGold() || this.table.params.left_show === 1;
  }

  protected override lookOf(index: number, seat: number): PdkSeatLook {
    const { bet, isShutOut } = this.state.seats[index]!;
    // Bets are shown at the seats only while betting lasts; after that each seat gets 0, though
    // the state may still hold its bet.
    return { ...super.lookOf(index, seat), bet: this.state.phase === "betting" ? bet : 0, isShutOut };
  }

  /** The server passes for who has no choice: there is nothing to wait for. */
  protected override turnShown({ turn, room }: PdkState, isBeaten: boolean) {
    // Makes a copy with 0 seconds and leaves the turn in the state as it is. In rooms without this
    // duty the time stays, as passing is then a choice.
    return isBeaten && room.mustBeat ? { ...turn, seconds: 0 } : turn;
  }

  protected override show(): void {
    super.show();
    const { state, table } = this;
    table.stakes.show(state.times, state.phase === "betting");
    table.showRest(state.rest);
  }

  // --- messages ---

  async #startBet(message: PdkBet): Promise<void> {
    // BEGIN brings the cards along, so it has to be dealt; every later bet message merely changes
    // the state.
    const state = afterBet(this.state, message);
    if (message.index === Bets.BEGIN) await this.deal(state);
    else await this.change(state);
    const { index, bet = 1 } = message;
    // Only a positive index is taken for a chair whose bet is called out. A bet that is missing
    // counts as 1.
    if (index > 0) this.table.calls.bet(this.table.part(Seats).getRelativeSelfPosition(index), bet);
  }

  #netOutCard(message: PdkPlay): void | Promise<void> {
    const { index, errcode, str, out_card_data: cards = [] } = message;
    // A refusal ends here, before `afterMove`, so the cards it names never count as played.
    if (errcode !== undefined) return this.refused(index, str);
    return this.played(index, cards, afterMove(this.state, message));
  }

  async #netResult({ players, rest_cards = [], results }: PdkResult): Promise<void> {
    const { table } = this;
    const part = table.part(Results);
    // No players means that the match was broken off: there is no round to tell of, only the match
    // below.
    if (players.length) {
      // Whoever comes back to a result has seen how it came about.
      const isNews = this.state.phase === "playing";
      part.roundEnds();
      // `isNews` is read from the old phase, so it has to be taken before this puts the settled
      // state in place.
      await this.change(settled(this.state, players));
      if (isNews && !(await this.#reveal(players, rest_cards))) return;
      const verdict = verdictFor(this.state.own, players);
      const rows = rowsOf(players, this.state.banker, table.isGold());
      // If this gives false, neither the closing call nor the match result follows.
      if (!(await part.showRound({ rows, verdict, isLast: !!results }))) return;
      table.calls.end(verdict === "won");
    }
    // Sent after the last round among friends, or on its own when the room is dismissed.
    if (results) part.showMatch({ rows: results.map(matchRowOf) });
  }

  /** Who was shut out, and the cards that nobody got. False: the player has come back to the result meanwhile. */
  async #reveal(players: PdkResult["players"], rest: readonly number[]): Promise<boolean> {
    const { state, table } = this;
    // Compares the object itself: any newer state is another object, even if it looks the same.
    const isSame = () => table.isValid && this.state === state;
    await table.calls.shutOut(players.filter(({ is_chuntian }) => is_chuntian).length);
    // With two players a third of the cards lie there.
    if (isSame() && players.length > 2) await table.turnRest(rest);
    // Asked once more, because the state may have changed while the cards lay open.
    return isSame();
  }
}
