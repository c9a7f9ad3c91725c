import { BundleInfo } from "#client/config/bundle-info";
import { GameSwitchConfig } from "#client/config/game-switch-config";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers } from "#client/online/handlers";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { sortByRank } from "#games/shared/poker/cards";
import { CardRecorder } from "#games/shared/poker/table/card-recorder";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { GameSwitchID, NetId } from "#protocol/const";
import { Bets, type PdkBet, type PdkDeal, type PdkPlay, type PdkResult } from "../messages";
import { rankOf, readLastPlay } from "../rules/plays";
import { OwnMoves } from "./own-moves";
import type { PDKGameTable } from "./pdk-game-table";
import { matchRowOf, rowsOf, verdictFor } from "./result";
import {
  afterBet,
  afterDeal,
  afterPlay,
  afterResult,
  cleared,
  handOf,
  isBeaten,
  isRunning,
  type PdkState,
  readRoom,
} from "./state";

/** Seconds for the first lead, which everybody can see coming. */
const FIRST_SECONDS = 15;

/** A round of Paodekuai as the player sees and plays it. */
export class PdkRound extends RoundPart<PdkState, PDKGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_PDK_TABLE_USER_INFO]: (record) => this.table.part(Readiness).netTableUserInfo(record),
      [NetId.S2C_PDK_GAME_START]: (message) => this.netGameStart(message),
      [NetId.S2C_PDK_OUT_CARD]: (message) => this.netOutCard(message),
      [NetId.S2C_PDK_BET]: (message) => this.startBet(message),
      [NetId.S2C_PDK_BOMB_SCORE]: (message) => this.netPdk_bomb_score(message),
      [NetId.S2C_PDK_RESULT]: (message) => this.netResult(message),
    };
  }

  override resetUI(): void {
    // Before the first room there is nothing to clear.
    if (this.state) void this.change(cleared(this.state));
  }

  override build(room: RoomReply): void {
    super.build(room);
    this.table.part(OwnMoves).help();
  }

  protected override read(room: RoomReply): PdkState {
    return readRoom(room);
  }

  protected override show(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    const isOver = state.phase === "over";
    for (const [i, { hand, left, last, bet, isShutOut }] of state.seats.entries()) {
      const seat = seats.getRelativeSelfPosition(i + 1);
      table.seatViews.get(seat)?.show({
        last: last && (readLastPlay(last, state.room)?.cards ?? sortByRank(last, rankOf)),
        left: seat === 0 || isOver || !this.#countsShown ? null : left,
        isLast: seat !== 0 && left === 1 && !isOver,
        bet: state.phase === "betting" ? bet : 0,
        isShutOut,
      });
      seats.change(i + 1, { zhuang: i + 1 === state.banker });
      table.showHand(seat, hand);
    }
    table.stakes.show(state.times, state.phase === "betting");
    table.showRest(state.rest);
    const beaten = isBeaten(state) && !table.isReplay();
    table.showBeaten(beaten);
    // The server passes for who has no choice: there is nothing to wait for.
    table.part(Clocks).show(beaten && state.room.mustBeat ? { ...state.turn, seconds: 0 } : state.turn);
    table.part(OwnMoves).offer(state);
    const recorder = table.part(CardRecorder);
    if (isRunning(state) && !GameSwitchConfig.isGameSwitchByID(GameSwitchID.ePDKJPQ))
      recorder.count(state.room.deck, [...state.played, ...handOf(state)]);
    else recorder.resetUI();
  }

  /** In a friends' room the players agree on whether they see how many cards the others hold. */
  get #countsShown(): boolean {
    return this.table.isGold() || Number(this.table.params.left_show) === 1;
  }

  // --- messages ---

  netGameStart(deal: PdkDeal): Promise<void> {
    return this.#deal(afterDeal(this.state, deal, FIRST_SECONDS));
  }

  async #deal(state: PdkState): Promise<void> {
    const { table } = this;
    table.beginRound();
    // The last round's cards are gone before the new ones come; whose turn it is can be seen when everybody has theirs.
    await this.change({ ...state, turn: nobodysTurn });
    GameSound.playEffect("res/sounds/dealcard", BundleInfo.POKER);
    await this.change(state, () => table.hand.sendCard(handOf(state)));
    table.part(OwnMoves).help();
  }

  async startBet(message: PdkBet): Promise<void> {
    const state = afterBet(this.state, message, FIRST_SECONDS);
    if (message.index === Bets.BEGIN) await this.#deal(state);
    else await this.change(state);
    const { index, bet = 1 } = message;
    if (index > 0) this.table.calls.bet(this.table.part(Seats).getRelativeSelfPosition(index), bet);
  }

  async netOutCard(message: PdkPlay): Promise<void> {
    const { table } = this;
    if (message.errcode !== undefined) {
      if (message.index === this.state.own) table.hand.outCard([]);
      if (message.str) void showToast(message.str);
      this.show();
      return;
    }
    const { index, out_card_data: cards = [] } = message;
    const seat = table.part(Seats).getRelativeSelfPosition(index);
    const isSeen = index === this.state.own && table.hand.outCard(cards);
    const play = readLastPlay(cards, this.state.room);
    if (!isSeen) table.showPlay(seat, play ?? null);
    await this.change(afterPlay(this.state, message));
    if (play && message.baoting) table.calls.warn(seat);
    table.part(OwnMoves).help();
  }

  netPdk_bomb_score({ chiars_score }: BodyOf<typeof NetId.S2C_PDK_BOMB_SCORE>): void {
    const seats = this.table.part(Seats);
    if (this.table.isGold())
      for (const { index, add_score } of chiars_score)
        seats.change(index, { score: seats.of(index)!.score + add_score });
  }

  async netResult({ players, rest_cards = [], results }: PdkResult): Promise<void> {
    const { table } = this;
    const part = table.part(Results);
    if (players.length) {
      // Whoever comes back to a result has seen how it came about.
      const isNews = this.state.phase === "playing";
      await this.change(afterResult(this.state, players));
      if (isNews && !(await this.#reveal(players, rest_cards))) return;
      const verdict = verdictFor(this.state.own, players);
      await part.showRound({
        rows: rowsOf(players, this.state.banker, table.isGold()),
        verdict,
        isLast: !!results,
      });
      table.calls.end(verdict === "won");
    }
    if (results) part.showMatch({ rows: results.map(matchRowOf) });
  }

  /** Who was shut out, and the cards that nobody got. False: the player has come back to the result meanwhile. */
  async #reveal(players: PdkResult["players"], rest: readonly number[]): Promise<boolean> {
    const { state, table } = this;
    const isSame = () => table.isValid && this.state === state;
    await table.calls.shutOut(players.filter(({ is_chuntian }) => is_chuntian).length);
    // With two players a third of the cards lie there.
    if (isSame() && players.length > 2) await table.turnRest(rest);
    return isSame();
  }
}
