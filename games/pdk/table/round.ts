import { BundleInfo } from "#client/config/bundle-info";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers, HandlersOf } from "#client/online/handlers";
import { LoginAPI } from "#client/online/login-api";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import { OperationName } from "#client/table/operation-name";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply, SeatRecord } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { Bets, type PdkBet, type PdkDeal, type PdkPlay, type PdkResult } from "../messages";
import { rankOf, readLastPlay } from "../rules/plays";
import { judge, offersFor, playWithin } from "../rules/turn";
import type { PDKGameTable } from "./pdk-game-table";
import { rowsOf, verdictFor } from "./result";
import {
  afterBet,
  afterDeal,
  afterPlay,
  cleared,
  handOf,
  isBeaten,
  movesOf,
  type PdkState,
  readRoom,
  rulesTurnOf,
  usefulRanks,
} from "./state";

/** Seconds for the first lead, which everybody can see coming. */
const FIRST_SECONDS = 15;

/** A round of Paodekuai as the player sees and plays it. */
export class PdkRound extends RoundPart<PdkState, PDKGameTable> {
  static override readonly handlers: Handlers = {
    [NetId.S2C_PDK_TABLE_USER_INFO]: "netPDKTableUserInfo",
    [NetId.S2C_PDK_GAME_START]: "netGameStart",
    [NetId.S2C_PDK_OUT_CARD]: "netOutCard",
    [NetId.S2C_PDK_BET]: "startBet",
    [NetId.S2C_PDK_BOMB_SCORE]: "netPdk_bomb_score",
    [NetId.S2C_PDK_RESULT]: "netResult",
  } satisfies HandlersOf<PdkRound>;

  override readonly operations = {
    [OperationName.BUYAO]: () => this.#send([]),
    [OperationName.TISHI]: () => this.tipsCards(),
    [OperationName.CHUPAI]: () => this.#play(),
    bujiabei: () => this.#bet(1),
    jiabei: () => this.#bet(2),
    chaojijiabei: () => this.#bet(4),
  };

  /** The hint that comes next. */
  #hint = 0;

  override start(): void {
    const { hand } = this.table;
    hand.selected.add(() => this.#tidySelection());
    hand.pulledOut.add(() => this.#play());
  }

  override resetUI(): void {
    // Before the first room there is nothing to clear.
    if (this.state) void this.change(cleared(this.state));
  }

  override build(room: RoomReply): void {
    super.build(room);
    this.#hint = 0;
    this.#help();
  }

  protected override read(room: RoomReply): PdkState {
    return readRoom(room);
  }

  protected override show(): void {
    const { state, table } = this;
    const seats = table.part(Seats);
    for (const [i, { hand, left, last, bet }] of state.seats.entries()) {
      const seat = seats.getRelativeSelfPosition(i + 1);
      table.seatViews.get(seat)?.show({
        last: last && (readLastPlay(last, state.room)?.cards ?? last),
        left: seat === 0 || !this.#countsShown ? null : left,
        isLast: seat !== 0 && left === 1,
        bet: state.phase === "betting" ? bet : 0,
      });
      seats.change(i + 1, { zhuang: i + 1 === state.banker });
      table.showHand(seat, hand);
    }
    table.showTimes(state.times);
    table.showRest(state.rest);
    const beaten = isBeaten(state) && !table.isReplay();
    table.showBeaten(beaten);
    // The server passes for who has no choice: there is nothing to wait for.
    table.part(Clocks).show(beaten && state.room.mustBeat ? { ...state.turn, seconds: 0 } : state.turn);
    if (state.phase !== "waiting") this.#offer();
  }

  /** In a friends' room the players agree on whether they see how many cards the others hold. */
  get #countsShown(): boolean {
    return this.table.isGold() || Number(this.table.params.left_show) === 1;
  }

  /** Buttons, and which cards can help: only what is left of them is offered to the finger. */
  #offer(): void {
    const { state, table } = this;
    const moves = table.isReplay() ? [] : movesOf(state);
    table.part(Moves).offer(moves);
    table.hand.enabledOutCard = moves.includes(OperationName.CHUPAI);
    const follows = this.#isOwnTurn && !table.isReplay() && state.standing.length > 0;
    const useful = follows ? usefulRanks(state) : null;
    table.hand.limitHandCards((card) => !useful || useful.has(rankOf(card)));
  }

  // --- the player ---

  /** Chooses what can be played, one offer after the other. */
  tipsCards(): void {
    const offers = offersFor(rulesTurnOf(this.state));
    const offer = offers[this.#hint % Math.max(1, offers.length)];
    if (offer) this.table.hand.setCheckHandCards(offer.cards);
    this.#hint += 1;
  }

  #tidySelection(): void {
    const { hand } = this.table;
    const turn = rulesTurnOf(this.state);
    const play = playWithin(hand.getAllCheckHandCard(), {
      ...turn,
      standing: this.#isOwnTurn ? turn.standing : [],
    });
    if (play.length) hand.setCheckHandCards(play);
  }

  get #isOwnTurn(): boolean {
    return this.state.phase === "playing" && this.state.next === this.state.own;
  }

  /** The chosen cards are played at once; the server only confirms it, or says why not. */
  #play(): void {
    if (!this.#isOwnTurn) return;
    const { hand } = this.table;
    const play = judge(hand.getAllCheckHandCard(), rulesTurnOf(this.state));
    if (typeof play === "string") {
      void showToast(play);
      return;
    }
    this.#send(hand.preOutCard());
    this.table.seatViews.get(0)!.play(play.cards);
    this.table.calls.announce(0, play);
  }

  #send(card_data: readonly number[]): void {
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_OUT_CARD, { card_data });
  }

  #bet(bet: number): void {
    this.table.part(Moves).offer([]);
    LoginAPI.sendMsg(NetId.C2S_PDK_BET, { bet });
  }

  // --- messages ---

  netPDKTableUserInfo(record: SeatRecord): void {
    this.table.part(Readiness).netTableUserInfo(record);
  }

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
    this.#hint = 0;
    const seat = table.part(Seats).getRelativeSelfPosition(index);
    const isSeen = index === this.state.own && table.hand.outCard(cards);
    const play = readLastPlay(cards, this.state.room);
    if (!isSeen) {
      if (play) table.seatViews.get(seat)!.play(play.cards);
      table.calls.announce(seat, play ?? null);
    }
    await this.change(afterPlay(this.state, message));
    if (play && message.baoting) table.calls.warn(seat);
    this.#help();
  }

  /** With one way to go, the cards are chosen already; a pair is answered with the first that fits. */
  #help(): void {
    const { state, table } = this;
    if (table.isReplay() || !this.#isOwnTurn) return;
    const offers = offersFor(rulesTurnOf(state));
    if (state.standing.length && (offers.length === 1 || state.standing.length === 2)) this.tipsCards();
    const next = state.seats[state.own % state.seats.length]!;
    if (
      state.seats.length > 2 &&
      next.left === 1 &&
      handOf(state).length > 1 &&
      state.standing.length < 2 &&
      offers.length
    )
      void showToast("下家已报单，小心放走包赔");
  }

  netPdk_bomb_score({ chiars_score }: BodyOf<typeof NetId.S2C_PDK_BOMB_SCORE>): void {
    const seats = this.table.part(Seats);
    if (this.table.isGold())
      for (const { index, add_score } of chiars_score)
        seats.change(index, { score: seats.of(index)!.score + add_score });
  }

  async netResult({ players, rest_cards = [], results }: PdkResult): Promise<void> {
    const part = this.table.part(Results);
    if (players.length) {
      // With two players a third of the cards lie there.
      if (players.length > 2) await this.table.turnRest(rest_cards);
      const rows = rowsOf(players, this.state.banker);
      const verdict = verdictFor(this.state.own, players);
      await part.showRound({ rows, verdict, isLast: !!results });
      this.table.calls.end(
        verdict === "won",
        rows.some(({ isShutOut }) => isShutOut),
      );
    }
    if (results)
      part.showMatch({
        rows: results.map(({ index, total_score, total_zhai, scoreSet }) => ({
          ...{ chair: index, total: total_score, rounds: scoreSet, remark: `炸弹 ×${total_zhai}` },
        })),
      });
  }
}
