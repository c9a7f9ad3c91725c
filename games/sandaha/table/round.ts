import { showToast } from "#client/framework/dialogs/tell";
import type { Handlers } from "#client/online/handlers";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Readiness } from "#client/table/readiness";
import { Results } from "#client/table/results/results";
import { RoomLine } from "#client/table/room-line";
import { RoundPart } from "#client/table/round-part";
import { Seats } from "#client/table/seats";
import { Tips } from "#client/table/tips";
import { Label } from "#engine";
import { pointsOf } from "#games/shared/poker/cards";
import { CardRecorder } from "#games/shared/poker/table/card-recorder";
import type { BodyOf } from "#protocol/bodies";
import type { RoomReply } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import {
  NOBODY,
  type SdhBanker,
  type SdhCall,
  type SdhPlay,
  type SdhPoints,
  type SdhResult,
} from "../messages";
import { sorted } from "../rules/forms";
import { marked } from "../rules/marks";
import { secondsToSee } from "../rules/pace";
import { dealOf, packOf } from "../rules/room";
import { SDH_Global } from "../rules/sdh-global";
import { BottomPeek } from "./bottom-peek";
import { gradeName } from "./calls";
import { atOnce } from "./flights";
import { OwnMoves } from "./own-moves";
import { ENDS, matchRowOf, rowsOf } from "./result";
import type { SDHGameTable } from "./sdh-game-table";
import {
  afterBanker,
  afterBet,
  afterBurying,
  afterCall,
  afterDeal,
  afterPlay,
  afterPoints,
  afterRefusal,
  afterResult,
  afterTrump,
  afterVote,
  cleared,
  handOf,
  latestPlayer,
  leadOf,
  orderNow,
  type Phase,
  playedCards,
  playOf,
  readRoom,
  type SdhState,
} from "./state";
import { isSlam, takeoverOf } from "./takeover";
import { TurnClock } from "./turn-clock";
import {
  bidName,
  bottomView,
  callOf,
  canPeek,
  hasBestBid,
  hasRaised,
  isThrown,
  scoreView,
  suitView,
  trumpName,
  trumpPairsView,
} from "./views";
import { waitingTips } from "./waiting-tips";

/**
 * The tips lie below the buttons; among friends, where the room's card may reach down to them, above it and beside the
 * opposite seat.
 */
const TIPS = {
  gold: { x: 0, y: -250, width: 640, height: 42 },
  friends: { x: 350, y: 243, width: 340, height: 68 },
};
const TIPS_MARGIN = 14;
/** How long the cards with which a banker has taken the rest lie there, with the words for it. */
const LAID_SECONDS = 2.8;
/** How long players tell how many trumps they hold. */
const TRUMPS_SECONDS = 3;

/** So many seconds of the player's own time are heard. */
const WARNINGS: Partial<Record<Phase, number>> = { bidding: 5, trump: 3, burying: 5, tricks: 5 };

/** A round as the player sees it. */
export class SdhRound extends RoundPart<SdhState, SDHGameTable> {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_SDH_TABLE_USER_INFO]: (record) => this.table.part(Readiness).netTableUserInfo(record),
      [NetId.S2C_SDH_CHANGE_CHAIRS]: ({ me_new_chair_id, updat_user_info }) => {
        this.table.part(Seats).sitDown(updat_user_info);
        return this.change({ own: me_new_chair_id });
      },
      [NetId.S2C_SDH_GAME_CONFIG]: (config) => this.change({ config }),
      [NetId.S2C_SDH_GAME_START]: (message) => this.#deal(message),
      [NetId.S2C_SDH_RESEND_CARD]: () => void showToast("没人叫分，重新发牌"),
      [NetId.S2C_SDH_CALL_SCORE]: (call) => this.#netCall(call),
      [NetId.S2C_SDH_BANKER_INFO]: (banker) => this.#netBanker(banker),
      [NetId.S2C_SDH_SET_TRUMP_CARD]: ({ trump_color }) => this.#netTrump(trump_color),
      [NetId.S2C_SDH_BET]: async (bet) => {
        await this.change(afterBet(this.state, bet));
        if (bet.chair_id > 0) this.table.calls.bet(this.#seatOf(bet.chair_id), bet.bet ?? 1);
        else this.#sayBurying();
      },
      [NetId.S2C_SDH_PUT_CONCEAL_CARD]: ({ banker_conceal_card }) => this.#netBurying(banker_conceal_card),
      [NetId.S2C_SDH_USE_PERSPECTIVE]: (peek) =>
        peek.succ ? this.change({ bottom: peek.conceal_card! }) : this.table.part(BottomPeek).refused(peek),
      [NetId.S2C_SDH_WUZHU]: async ({ wu_zhu_info }) => {
        await this.change({ trumps: wu_zhu_info });
        void this.#forgetTrumps();
      },
      [NetId.S2C_SDH_OUT_CARD]: (play) => this.#netPlay(play),
      [NetId.S2C_SDH_ADD_SCORE]: (points) => this.#netPoints(points),
      [NetId.S2C_SDH_OUT_CARD_FAILED]: (failure) => this.#netFailed(failure),
      [NetId.S2C_SDH_SURRENDER_RESULT]: (vote) => this.change(afterVote(this.state, vote)),
      [NetId.S2C_SDH_SURRENDER_REFUSE]: async () => {
        void showToast("闲家不同意投降");
        await this.change(afterRefusal(this.state));
        this.table.part(OwnMoves).help();
      },
      [NetId.S2C_SDH_GAME_OVER]: (result) => this.#netResult(result),
      [NetId.S2C_SDH_STATEMENT]: async ({ statement }) => {
        // The players may have dismissed the room in the middle of a round. Who is ready for another one has cleared the table.
        if (this.state.phase !== "waiting") await this.change({ phase: "over", turn: nobodysTurn });
        const rows = statement.map((match) => matchRowOf(this.state.room, match));
        this.table.part(Results).showMatch({ rows });
      },
    };
  }

  /** A card recorder also tells which suits the others have run out of. */
  override start(): void {
    super.start();
    this.table.part(CardRecorder).taken.add(() => this.isMoving || this.show());
  }

  protected override read(room: RoomReply): SdhState {
    return readRoom(room as Parameters<typeof readRoom>[0]);
  }

  override build(room: RoomReply): void {
    super.build(room);
    this.table.laidDown.reset();
    const name = this.table.node.need("woven/title", Label);
    name.string = this.table.getGameName();
    // Where somebody sits opposite, it lies between the plays of the two.
    name.node.y = this.state.hands.length > 3 ? 62 : 146;
    this.table.part(OwnMoves).comeBack();
    if (this.state.trumps.length) void this.#forgetTrumps();
  }

  override resetUI(): void {
    // Before the first room there is nothing to clear.
    if (this.state) void this.change(cleared(this.state));
  }

  protected override show(): void {
    const { state, table } = this;
    const { phase, banker, winner, turn, bottom } = state;
    const seats = table.part(Seats);
    const order = orderNow(state);
    const recorder = table.part(CardRecorder);
    // What the banker has buried is no riddle for them.
    if (phase !== "tricks") recorder.resetUI();
    else recorder.count(packOf(state.room), [...playedCards(state), ...state.buried, ...handOf(state)]);
    table.makeWayForRecorder(recorder.isInUse);
    // In a replay other hands lie there.
    const pairs = table.isReplay() ? null : trumpPairsView(state);
    for (const [i, hand] of state.hands.entries()) {
      const seat = seats.getRelativeSelfPosition(i + 1);
      const call = callOf(state, i);
      const told = suitView(state, i + 1, recorder.isInUse) ?? (seat === 0 ? pairs : null);
      table.seatViews.get(seat)?.show({
        call,
        hasBestBid: hasBestBid(state, i),
        hasRaised: hasRaised(state, i),
        cards: playOf(state, i + 1).map((card) => marked(order, card)),
        isBest: winner === i + 1,
        isThrown: isThrown(state, i + 1),
        isLatest: latestPlayer(state) === i + 1,
        // The player's own bid lies in the same place.
        suits: seat === 0 && call ? null : told,
      });
      seats.change(i + 1, { zhuang: i + 1 === banker });
      // The new cards stand out until the banker has named the trump.
      const isTaking = phase === "trump" && banker === i + 1 && !table.isReplay();
      table.showHand(seat, hand, order, isTaking ? bottom : []);
    }
    table.showScore(scoreView(state));
    table.showBottom(bottomView(state));
    table.pile.node.active = phase === "bidding";
    // Before the first round a card lies there, and later the questions to the player.
    const isAsking = phase === "bidding" || phase === "trump" || phase === "burying";
    table.node.need("woven/title").active = table.part(RoomLine).localRound > 0 && !isAsking;
    this.#tip();
    table.placeLate(state);
    table.part(Clocks).show(turn);
    table.node.need("OperationBtnManager0/TimeClock0", TurnClock).warnsFrom = WARNINGS[phase] ?? 0;
    table.part(OwnMoves).offer(state);
    table.part(BottomPeek).offer(canPeek(state));
  }

  /** Up to the first round of a match there is time to read. */
  #tip(): void {
    const { table, state } = this;
    const isWaiting = state.phase === "waiting" && table.part(RoomLine).localRound === 0;
    const tips = table.node.need("tips", Tips);
    tips.texts = waitingTips(state.room);
    const place = this.#forRoom(TIPS);
    Object.assign(tips.node, place);
    tips.node.need("text").width = place.width - 2 * TIPS_MARGIN;
    tips.show(isWaiting && !table.isReplay());
  }

  #seatOf(chair: number): number {
    return this.table.part(Seats).getRelativeSelfPosition(chair);
  }

  #forRoom<T>({ gold, friends }: { gold: T; friends: T }): T {
    return this.table.isSrf() ? friends : gold;
  }

  // --- before the first card ---

  /** The last round's cards are gone before the new ones come. */
  async #deal({ cur_ju, hand_card_data }: BodyOf<typeof NetId.S2C_SDH_GAME_START>): Promise<void> {
    const { table } = this;
    // The cards may be dealt again in the same round, which has its own words.
    const isNew = cur_ju > table.part(RoomLine).localRound;
    if (isNew) table.beginRound();
    else table.resetUI();
    const dealt = afterDeal(this.state, hand_card_data);
    await this.change({ ...dealt, turn: nobodysTurn });
    table.calls.deal();
    if (isNew && table.isGold()) table.calls.begin();
    await this.change(dealt, () => table.hand.sendCard(table.hand.data));
  }

  async #netCall(call: SdhCall): Promise<void> {
    const { last_call_user: last, last_call_score: bid, jiao_fen_jia_pai_player: raiser, msg } = call;
    if (msg) {
      void showToast(msg);
      this.show();
      return;
    }
    if (last === NOBODY) this.table.calls.askBid(this.#seatOf(call.current_call_user));
    const raises = raiser === last && !this.state.raiser;
    await this.change(afterCall(this.state, call));
    if (last !== NOBODY) this.table.calls.bid(this.#seatOf(last), this.state.room, bid, raises);
  }

  async #netBanker(message: SdhBanker): Promise<void> {
    const { table, state } = this;
    const { roomInfo } = table;
    const { banker_user: banker, call_score, conceal_card = state.bottom } = message;
    const open = sorted(orderNow(state), conceal_card).map((card) => marked(orderNow(state), card));
    const take = async () => {
      if (open.length && !(await table.pile.turnOver(open))) return false;
      // Whoever sees the hand sees the cards come into it.
      return state.hands[banker - 1]!.length > 0 || table.takeBottom(banker);
    };
    await this.change({ turn: nobodysTurn }, async () => {
      const [isTaken] = await Promise.all([take(), table.calls.announce(bidName(state.room, call_score))]);
      return isTaken;
    });
    // Whoever has come back meanwhile knows what has become of it: the cards may have been dealt again.
    if (table.roomInfo !== roomInfo) return;
    await this.change(afterBanker(this.state, message));
    table.calls.askTrump(this.#seatOf(message.banker_user));
  }

  async #netTrump(suit: number): Promise<void> {
    // The new cards have stood out so far. From now on the player chooses.
    this.table.hand.unCheckAllHandCard();
    await this.change(afterTrump(this.state, suit));
    const { banker, room } = this.state;
    const isTold = this.table.calls.trump(this.#seatOf(banker), suit << 4, trumpName(room, suit << 4));
    void isTold.then(() => this.#sayBurying());
  }

  /** In some rooms the players raise the stakes first. */
  #sayBurying(): void {
    const { phase, banker } = this.state;
    if (this.table.isValid && phase === "burying") this.table.calls.bury(this.#seatOf(banker));
  }

  async #netBurying(cards: readonly number[]): Promise<void> {
    const { table, state } = this;
    const seat = this.#seatOf(state.banker);
    const points = table.hands.get(seat)!.pointsOf(cards);
    await this.change(afterBurying(state, cards));
    table.calls.buried();
    await this.change({}, () => table.bury(seat, points, dealOf(state.room).bottom));
  }

  // --- tricks ---

  /** The game goes on meanwhile. */
  #forgetTrumps(): Promise<void> {
    return this.change({}, async () => {
      if (!(await this.table.wait(TRUMPS_SECONDS))) return false;
      this.state = { ...this.state, trumps: [] };
      return true;
    });
  }

  async #netPlay(play: SdhPlay): Promise<void> {
    const { table, state } = this;
    const { last_out_user: chair, last_out_cards: cards } = play;
    if (chair !== NOBODY) {
      const seat = this.#seatOf(chair);
      const order = orderNow(state);
      const view = table.seatViews.get(seat)!;
      const slams = isSlam(cards, takeoverOf(state, play), leadOf(state).length === 0);
      const enter = slams ? atOnce : table.entranceOf(seat, cards);
      // The player has seen their own play already.
      const isSeen = chair === state.own && table.hand.outCard(cards);
      const shown = cards.map((card) => marked(order, card));
      if (!isSeen) view.play(shown, enter);
      if (slams && !table.isSrf()) view.slam();
      this.#announce(seat, play);
    }
    await this.change(afterPlay(state, play));
    table.part(OwnMoves).help();
  }

  #announce(seat: number, play: SdhPlay): void {
    const { state, table } = this;
    const { last_out_cards: cards, is_biggest } = play;
    if (leadOf(state).length)
      table.calls.follow(seat, takeoverOf(state, play), is_biggest ? 0 : pointsOf(cards));
    else table.calls.lead(seat, orderNow(state), cards);
  }

  async #netPoints(points: SdhPoints): Promise<void> {
    const { table, state } = this;
    const { score, multiple } = points;
    await this.change({ ...afterPoints(state, points) }, async () => {
      if (score) void table.flyPoints(score);
      return table.wait(secondsToSee(!table.isSrf()).trick);
    });
    if (multiple < state.multiple) void table.calls.grade(this.#seatOf(state.banker), multiple);
    table.part(OwnMoves).help();
  }

  /** A play of the player's was refused, or everybody sees a throw that somebody can beat. */
  async #netFailed({
    chair_id,
    out_cards,
    msg,
  }: BodyOf<typeof NetId.S2C_SDH_OUT_CARD_FAILED>): Promise<void> {
    const { table, state } = this;
    const seat = this.#seatOf(chair_id);
    const view = table.seatViews.get(seat)!;
    const takeBack = () => {
      if (chair_id === state.own) table.hand.glide(() => table.hand.outCard([]), view.cards.lying);
    };
    if (msg) void showToast(msg);
    if (!out_cards.length) {
      takeBack();
      this.show();
      return;
    }
    const order = orderNow(state);
    // The player has seen their own play already.
    if (!table.hand.havePreOutCard || seat !== 0)
      view.play(
        out_cards.map((card) => marked(order, card)),
        table.entranceOf(seat, out_cards),
      );
    view.cards.showThrown(true);
    void table.calls.throwFails();
    await this.change({}, async () => {
      const isOver = await table.wait(secondsToSee(!table.isSrf()).failedThrow);
      if (isOver) takeBack();
      return isOver;
    });
  }

  // --- the end ---

  async #netResult(result: SdhResult): Promise<void> {
    const { table } = this;
    // Whoever comes back to a result has seen how it came about.
    const isNews = this.state.phase !== "over";
    const order = orderNow(this.state);
    const left = sorted(order, result.banker_cards ?? []).map((card) => marked(order, card));
    const enter = table.entranceOf(this.#seatOf(this.state.banker), left, table.laidDown);
    table.part(Results).roundEnds();
    const { caught, conceal_score, conceal_multi } = result;
    // What the bottom brings has still to fly to the panel.
    const inBottom = isNews ? conceal_score * conceal_multi : 0;
    await this.change({ ...afterResult(this.state, result), caught: caught - inBottom });
    if (isNews) table.laidDown.outCard(left, enter);
    if (isNews && !(await this.#reveal(result))) return;
    const rows = rowsOf(this.state, result);
    const told = { rows, isLast: result.is_game_over === 1, seconds: result.opt_time };
    if (!(await table.part(Results).showRound(told))) return;
    table.calls.end(rows.find(({ chair }) => chair === this.state.own)!.gain >= 0);
  }

  /** What has ended the round, and how. False: the player has come back to the result meanwhile. */
  async #reveal(result: SdhResult): Promise<boolean> {
    const { end_type, multiple, caught, conceal_score, conceal_multi, banker_cards } = result;
    const { table } = this;
    const { roomInfo } = table;
    const isSame = () => table.isValid && table.roomInfo === roomInfo;
    const banker = this.#seatOf(this.state.banker);
    if (end_type === SDH_Global.END_TYPE_GIVE_UP) table.calls.giveUp(banker);
    await Promise.all([
      ENDS[end_type] && table.calls.announce(ENDS[end_type]),
      banker_cards && table.wait(LAID_SECONDS),
    ]);
    if (isSame()) table.laidDown.reset();
    if (isSame() && conceal_multi) {
      const points = conceal_score * conceal_multi;
      await Promise.all([table.calls.bottom(0), points && table.flyPoints(points)]);
      if (isSame()) await this.change({ caught });
    }
    if (isSame() && gradeName(multiple)) await table.calls.grade(banker, multiple);
    return isSame();
  }
}
