/*
 * Turns what the player presses or drags into messages for the server, and shows after each new
 * state what may be pressed. Every state comes in through `offer`, which keeps it and redraws
 * panels, buttons and the limits on the hand; the handlers then read that kept state. They weigh a
 * play by the same rules the server uses, so that most mistakes end in a toast and not in a
 * refusal. A play may pause twice on its way, to confirm a broken tractor and to name a kept suit,
 * before the cards leave the hand. In a replay nothing is offered, only the history stays open to
 * look at.
 */
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { showMessage, showToast } from "#client/framework/dialogs/tell";
import { LoginAPI } from "#client/online/login-api";
import { Choice } from "#client/table/choice";
import { Clocks, nobodysTurn } from "#client/table/clocks";
import { Moves } from "#client/table/moves";
import type { OperationName } from "#client/table/operation-name";
import { Seats } from "#client/table/seats";
import { type Operations, TablePart } from "#client/table/table-part";
import { Label, Sprite } from "#engine";
import { offerMoves } from "#games/shared/poker/table/offer-moves";
import { NetId } from "#protocol/const";
import { breaksTractor, followHint } from "../rules/follow-hint";
import { formOf } from "../rules/forms";
import { marked, unmarked } from "../rules/marks";
import { playError, refusalOf } from "../rules/play";
import { dealOf } from "../rules/room";
import { gradeOfGivingUp, mayGiveUp } from "../rules/scoring";
import { SDH_Global, SDHLogic } from "../rules/sdh-global";
import { gradeName } from "./calls";
import type { SDHGameTable } from "./sdh-game-table";
import { handOf, isBanker, isOwnTurn, leadOf, mustKeep, orderNow, type Phase, type SdhState } from "./state";
import { type HistoryView, TrickHistory } from "./trick-history";
import { bidView, keepView, SURRENDER, trumpView, voteView } from "./views";

const { END_TYPE_GIVE_UP, END_TYPE_APPLY_SURRENDER, END_TYPE_FORCE_SURRENDER } = SDH_Global;
/**
 * Two limits hang on this number. With 0 or 1 requests made the dialog offers both ways to give
 * up; with 2 it still opens, but only with the forced one.
 */
const MOST_REQUESTS = 2;
const BETS: readonly OperationName[] = ["bujiabei", "jiabei"];

/** What the others do before the first card. */
const WAITING: Partial<Record<Phase, string>> = {
  bidding: "其他玩家正在叫分…",
  trump: "庄家正在选主…",
  burying: "庄家正在埋牌…",
};

/** What the player reads above the buttons. */
function questionOf(state: SdhState): string {
  // An empty `chairs` means that nobody in particular is waited for, so it falls through to the
  // checks below and doesn't tell the player to wait.
  const { phase, turn, own } = state;
  if (turn.chairs.length && !turn.chairs.includes(own)) return WAITING[phase] ?? "";
  const lead = leadOf(state);
  if (!isOwnTurn(state) || !lead.length) return "";
  const { UpCardArr } = followHint(orderNow(state), handOf(state), lead);
  // `UpCardArr` holds the cards that have to go. If they fill the whole lead there is nothing left
  // to choose: two of them on a lead of two cards show the words, one of them shows none.
  return UpCardArr.length === lead.length ? "只有这一种出法" : "";
}

/** What the player does: bids, names the trump, buries, plays, and gives up. */
export class OwnMoves extends TablePart<SDHGameTable> {
  override get operations(): Operations {
    return {
      bid: (bid) => this.#bid(Number(bid)),
      bujiao: () => this.#bid(0),
      pai: () => this.#raise(),
      trump: (suit) =>
        this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_MAIN_COLOR, { MainColor: Number(suit) })),
      // The suit comes from the panel that `#keepOrPlay` has opened, and the cards are those it
      // has put aside in `#pending`.
      keep: (suit) => this.#playNow(this.#pending, Number(suit)),
      bujiabei: () => this.#bet(1),
      jiabei: () => this.#bet(2),
      chaojijiabei: () => this.#bet(4),
      maipai: () => this.#bury(),
      tishi: () => this.#hint(),
      chupai: () => this.#play(),
      banhe: () => this.#surrender(),
      touxiang: () => this.#askToGiveUp(),
      history: () => DialogHelper.getDialog(TrickHistory)?.tell(this.#history),
      tongyi: () => this.#vote(true),
      butongyi: () => this.#vote(false),
    };
  }

  /**
   * Null until the first `offer`. Whatever reads it with `!` counts on that call having come
   * before.
   */
  #state: SdhState | null = null;
  /** What the player will play as soon as they have said which suit they keep. */
  #pending: readonly number[] = [];
  /** 拍 is chosen, and goes with the next bid. */
  readonly #raising = new Choice<boolean>();
  /** The hint's cards are up: pressed again, it lowers them. */
  #isHinted = false;
  /** The hand with which the last turn has begun. */
  readonly #begun = new Choice<true>();

  override start(): void {
    const { hand } = this.table;
    hand.selected.add(() => this.#weighChosen());
    // Cards pulled out of the hand take the same way as the button, with all its checks.
    hand.pulledOut.add(() => this.#play());
  }

  /** The last round's tricks would cover the next cards. */
  override resetUI(): void {
    DialogHelper.find(TrickHistory)?.close();
  }

  /** What the player can press now. */
  #movesOf(state: SdhState): readonly OperationName[] {
    // The order of the checks matters: who isn't asked gets nothing, and an open vote goes before
    // whatever the phase would offer.
    const { room, phase, own, turn, call, vote, tricks, plays } = state;
    if (!turn.chairs.includes(own)) return [];
    if (vote) return ["tongyi", "butongyi"];
    if (phase === "bidding") {
      // The bids themselves aren't among these moves; they are on the panel that `bidView` fills.
      const raise: readonly OperationName[] = call?.enable_jia_pai ? ["pai"] : [];
      return call?.enable_no_call ? [...raise, "bujiao"] : raise;
    }
    const mayStop = mayGiveUp(room, state.bid);
    if (phase === "trump") return mayStop ? ["banhe"] : [];
    if (phase === "betting") return room.bets > 1 ? [...BETS, "chaojijiabei"] : BETS;
    // Both lists have to be empty: `tricks` holds the finished ones and `plays` the one on the
    // table, so a single card laid by anybody ends this offer.
    const late: readonly OperationName[] =
      mayStop && room.variant.givesUpLate && !tricks.length && !plays.length ? ["banhe"] : [];
    if (phase === "burying") return [...late, "maipai"];
    return isOwnTurn(state) ? [...late, "tishi", "chupai"] : [];
  }

  offer(state: SdhState): void {
    // Compared before the new state replaces the old one, otherwise the two lengths would always
    // be equal and an open history would never grow.
    const hasNewTrick = state.tricks.length > (this.#state?.tricks.length ?? 0);
    this.#state = state;
    if (hasNewTrick) DialogHelper.find(TrickHistory)?.tell(this.#history);
    const { table } = this;
    const isLive = !table.isReplay();
    table.showBids(isLive ? bidView(state, this.#isRaising) : null);
    table.showTrumps(isLive ? trumpView(state) : null);
    table.showVote(isLive ? voteView(state) : null);
    table.node.need("giveUp").active =
      isLive &&
      state.room.variant.asksToGiveUp &&
      state.phase === "tricks" &&
      isBanker(state) &&
      !state.vote &&
      state.requests <= MOST_REQUESTS;
    table.node.need("question", Label).string = isLive ? questionOf(state) : "";
    table.node.need("history").active = state.tricks.length > 0;
    // Between the rounds the buttons are for who is ready.
    if (state.phase === "waiting") return;
    table.node.need("OperationBtnManager0/pai/title", Label).string = this.#isRaising ? "加拍 ✓" : "加拍";
    const moves = isLive ? this.#movesOf(state) : [];
    offerMoves(table, moves);
    const { hand } = table;
    hand.enabledOutCard = moves.includes("chupai");
    const isOver = state.phase === "over";
    hand.touchEnable = state.phase !== "trump" && !isOver;
    // After the round the hand is only refreshed. Before that the limit is set anew each time, so
    // that one from an earlier lead can't linger.
    if (isOver) hand.refreshState();
    else this.#limit(moves.includes("chupai") && leadOf(state).length > 0);
    this.#weighChosen();
  }

  /** Who follows can only choose what may be played. */
  #limit(follows: boolean): void {
    // The set joins all ways to follow: [[5, 5], [7, 7]] would leave 5 and 7 free. Without a lead
    // the whole hand is the only way, and nothing is barred. Cards in the hand may carry marks,
    // which are taken off before they are looked up.
    const state = this.#state!;
    const order = orderNow(state);
    const { OutCardArr } = follows
      ? followHint(order, handOf(state), leadOf(state))
      : { OutCardArr: [handOf(state)] };
    const free = new Set(OutCardArr.flat());
    this.table.hand.limitHandCards((card) => free.has(unmarked(card)));
  }

  /** Whoever comes back to a turn finds chosen what they had chosen, and nothing else. */
  comeBack(): void {
    if (!this.#begun.of(handOf(this.#state!))) this.help();
  }

  /** A turn begins: what has to be played is chosen already. */
  help(): void {
    this.#isHinted = false;
    const state = this.#state!;
    if (this.table.isReplay() || !isOwnTurn(state)) return;
    // Kept before the lead is looked at, so that a turn that leads counts as begun too, and
    // `comeBack` leaves its chosen cards alone.
    this.#begun.keep(handOf(state), true);
    if (!leadOf(state).length) return;
    const { UpCardArr, bAutoUp } = followHint(orderNow(state), handOf(state), leadOf(state));
    if (bAutoUp) this.#choose(UpCardArr);
  }

  /**
   * Without their marks, as the rules and the server's messages take them.
   */
  get #chosen(): number[] {
    return this.table.hand.getAllCheckHandCard().map(unmarked);
  }

  #choose(cards: readonly number[]): void {
    this.table.hand.setCheckHandCards(cards);
    this.#weighChosen();
  }

  // --- before the first card ---

  get #isRaising(): boolean {
    return this.#raising.of(handOf(this.#state!)) ?? false;
  }

  #bid(BrabScore: number): void {
    // Read before the next line clears it. Passing is a bid of 0 and never carries the raise, even
    // if it was chosen.
    const jia_pai = BrabScore > 0 && this.#isRaising;
    this.#raising.keep(handOf(this.#state!), false);
    this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_GRAB_BANKER, { BrabScore, jia_pai }));
  }

  #raise(): void {
    this.#raising.keep(handOf(this.#state!), !this.#isRaising);
    // The server hears nothing yet. The same state is offered again just to redraw the bids and
    // the tick on the button.
    this.offer(this.#state!);
  }

  #bet(bet: number): void {
    this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_BET, { bet }));
  }

  /**
   * The buttons are grey until what is chosen can go, and still say why it can't. Where it's hard to see how many cards it
   * takes, they count them.
   */
  #weighChosen(): void {
    const state = this.#state!;
    const chosen = this.#chosen;
    const count = chosen.length;
    const show = (name: string, words: string, isReady: boolean) => {
      const button = this.table.node.need(`OperationBtnManager0/${name}`);
      button.need("title", Label).string = words;
      button.need("", Sprite).grey = !isReady;
    };
    const { bottom } = dealOf(state.room);
    // With a bottom of 8 and 7 cards chosen this reads 埋牌 7/8 and stays grey; one card too many
    // greys it again.
    if (state.phase === "burying") show("maipai", `埋牌 ${count}/${bottom}`, count === bottom);
    const [order, lead] = [orderNow(state), leadOf(state)];
    // Forms above a tractor are throws. When one of four cards is led and three are chosen, the
    // button reads 甩牌 3/4.
    const isThrow = lead.length > 0 && formOf(order, lead) > SDHLogic.CT_DOUBLE_LINE;
    const words = isThrow ? `甩牌 ${count}/${lead.length}` : "出牌";
    show("chupai", words, count > 0 && !playError(order, handOf(state), lead, chosen));
  }

  #bury(): void {
    const BuriedData = this.#chosen;
    const { bottom } = dealOf(this.#state!.room);
    if (BuriedData.length === bottom)
      this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_BURIED_CARD, { BuriedData }));
    else void showToast(`请选择 ${bottom} 张牌埋下`);
  }

  // --- tricks ---

  #hint(): void {
    // Lowers the cards only if the hint is on and something is still chosen. If the player has put
    // them all down by hand, the next press raises them again.
    this.#isHinted = !(this.#isHinted && this.#chosen.length);
    this.#choose(this.#isHinted ? this.#state!.advice : []);
  }

  #play(): void {
    const state = this.#state!;
    // Pulling cards out can lead here without the button, so the turn is checked once more.
    if (!isOwnTurn(state)) return;
    const cards = this.#chosen;
    const [order, hand, lead] = [orderNow(state), handOf(state), leadOf(state)];
    // With nothing chosen the code only serves to enter the branch below, where the toast has
    // words of its own.
    const error = cards.length ? playError(order, hand, lead, cards) : SDH_Global.ERROR_CARD_NOT_ENOUGH;
    if (error) {
      void showToast(cards.length ? refusalOf(error) : "请选择要出的牌");
      return;
    }
    if (!breaksTractor(order, hand, lead, cards)) this.#keepOrPlay(cards);
    else
      void showMessage({
        text: "此操作会拆拖拉机，是否确认打出？",
        leftBtnClick: (dialog) => {
          dialog.close();
          // The server may have played meanwhile.
          const { plays, tricks } = this.#state!;
          // Compares the arrays themselves and not what is in them: this relies on a changed table
          // arriving with new ones. If either differs, the confirmed cards were meant for another
          // moment and are dropped.
          const isSame = plays === state.plays && tricks === state.tricks;
          if (isSame && isOwnTurn(this.#state!)) this.#keepOrPlay(cards);
        },
      });
  }

  #keepOrPlay(cards: readonly number[]): void {
    const state = this.#state!;
    this.#pending = cards;
    // The panel or the cards come to lie there.
    this.table.node.need("question", Label).string = "";
    // If a suit must be named, nothing is sent yet: `keep` goes on from `#pending`. Otherwise -1
    // says that there is none.
    if (mustKeep(state)) this.table.showTrumps(keepView(state));
    else this.#playNow(cards, -1);
  }

  /** The cards leave the hand at once; the server only confirms it, or says why not. */
  #playNow(OutCardData: readonly number[], shou_color: number): void {
    const { hand, seatViews } = this.table;
    // The places in the hand must be taken before `preOutCard` on the next line takes the cards
    // out, or they would have no starting point to fly from.
    const enter = this.table.entranceOf(0, hand.setCheckHandCards(OutCardData));
    seatViews.get(0)!.play(hand.preOutCard(), enter);
    // The trick being played, counted from 1: with three finished it is 4.
    const round_num = this.#state!.tricks.length + 1;
    this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_OUT_CARD, { OutCardData, round_num, shou_color }));
  }

  /** From the player on around the table. */
  get #history(): HistoryView {
    const { hands, own, banker, tricks } = this.#state!;
    const order = orderNow(this.#state!);
    const seats = this.table.part(Seats);
    // Chairs count from 1. For chair 3 of 4 this gives 3, 4, 1, 2.
    const chairs = hands.map((_, i) => ((own - 1 + i) % hands.length) + 1);
    return {
      rows: chairs.flatMap((chair) => {
        const player = seats.of(chair);
        // An empty chair gets no row.
        if (!player) return [];
        const plays = tricks.map(({ cards, winner }) => ({
          cards: cards[chair - 1]!.map((card) => marked(order, card)),
          hasWon: winner === chair,
        }));
        return [{ player, isBanker: chair === banker, plays }];
      }),
    };
  }

  // --- giving up ---

  /** 拌禾: not everybody knows the word, and it can't be taken back. */
  #surrender(): void {
    const { room, bid } = this.#state!;
    void showMessage({
      title: "拌禾",
      text: `拌禾就是庄家认输：这一局不打了，按${gradeName(gradeOfGivingUp(room, bid))}结算`,
      destroys: "left",
      leftBtnTitle: "认输",
      leftBtnClick: (dialog) => {
        dialog.close();
        this.#giveUp(END_TYPE_GIVE_UP);
      },
    });
  }

  #askToGiveUp(): void {
    const { requests, room } = this.#state!;
    const doubled = room.variant.forcedTimes > 1 ? "，扣分翻倍" : "";
    const mayAsk = requests < MOST_REQUESTS;
    void showMessage({
      title: "投降",
      text: `请求投降：${SURRENDER}（${requests}/${MOST_REQUESTS}）\n强制投降：直接按大倒结算${doubled}`,
      ...(mayAsk && {
        leftBtnTitle: "请求投降",
        leftBtnClick: (dialog) => {
          dialog.close();
          this.#giveUp(END_TYPE_APPLY_SURRENDER);
        },
      }),
      destroys: "right",
      rightBtnTitle: "强制投降",
      rightBtnClick: (dialog) => {
        dialog.close();
        this.#giveUp(END_TYPE_FORCE_SURRENDER);
      },
    });
  }

  /**
   * Doesn't go through `#send`, so the moves and the clock stay as they are.
   */
  #giveUp(end_type: number): void {
    LoginAPI.sendMsg(NetId.C2S_SDH_SURRENDER, { end_type });
  }

  #vote(agreed: boolean): void {
    this.#send(() => LoginAPI.sendMsg(NetId.C2S_SDH_SURRENDER_RESULT, { agreed }));
  }

  /** Nothing more can be pressed until the server has answered. */
  #send(send: () => void): void {
    // Everything is cleared before the message goes, so a second press finds no button. The next
    // `offer` brings back what is allowed then.
    this.table.part(Moves).offer([]);
    this.table.part(Clocks).show(nobodysTurn);
    this.table.showBids(null);
    this.table.showTrumps(null);
    send();
  }
}
