import { BundleInfo } from "#client/config/bundle-info";
import { GameSound } from "#client/framework/game-sound";
import { pinned, XWidget } from "#client/framework/x-widget";
import type { PartClass } from "#client/online/scene-listener";
import type { ClothChoices } from "#client/table/backgrounds";
import { Beginners } from "#client/table/beginners";
import { GameTable } from "#client/table/game-table";
import { Seats } from "#client/table/seats";
import { Label, type Node, Tween, tween, type Vec2, vec } from "#engine";
import { CardRecorder } from "#games/shared/poker/table/card-recorder";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { type Entrance, PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import type { RoomReply } from "#protocol/bodies/rooms";
import { RoomType } from "#protocol/const";
import type { Order } from "../rules/order";
import { BottomPeek } from "./bottom-peek";
import { BottomPile } from "./bottom-pile";
import { SdhCalls } from "./calls";
import { buryFan, entranceOf } from "./flights";
import { OwnMoves } from "./own-moves";
import { BidPanel, BottomPanel, ScorePanel, TrumpPanel, VotePanel } from "./panel";
import { SdhRound } from "./round";
import { SdhSeatView } from "./seat-view";
import type { SdhState } from "./state";
import type { BidView, BottomView, ScoreView, TrumpView, VoteView } from "./views";
import { groupsOf } from "./views";

/**
 * More cards than `most` don't lie in one row: the banker has to find those to bury. So many lie in the lower of two rows, or
 * half of them. In a replay hands are `open` where usually none is, and leave the middle to what is played.
 */
const ROWS = { usual: { most: 22, lower: 14 }, open: { most: 11, lower: 11 } };
const SECOND_ROW = 108;
/** What the player plays lies above both. */
const OVER_TWO_ROWS = 84;
/** One row of cards is as wide as the screen; two leave room for the portrait and the round buttons. */
const MARGINS = { low: { left: 20, right: 20 }, high: { left: 156, right: 96 } };
/**
 * The last tricks and the white flag lie above the hand, the flag further from the play button; or beside two rows of cards.
 * The eye lies beside the bids.
 */
const ASIDE = {
  replay: { history: { y: -94, right: 16 } },
  low: { history: { y: -94, right: 248 }, giveUp: { y: -94, right: 176 } },
  high: { history: { y: -195, right: 16 }, giveUp: { y: -295, right: 16 } },
};
/** What the player has bid, and tells of their suits, lies between the hand and what the left neighbour plays. */
const OWN_WORDS = { low: -46, high: -30 };
/** What the right neighbour tells of theirs lies above their cards, and below them where the card recorder reaches down. */
const RIGHT_SUITS = { free: 56, counting: -150 };
/** So much higher the neighbours' plays lie where nobody sits opposite. */
const FREE_ABOVE = 20;
/** What bursts in over the table stays clear of the buttons, and of what the player plays. */
const CALLS = { low: 40, high: 135 };
/**
 * Where the player reads that all wait for them, from the middle of the buttons: above them, or beside them where a panel is
 * open. For whom the player waits is told between the plays, above a vote, or before the first card below what they do.
 */
const YOUR_TURN = { above: vec(0, 91), beside: vec(320, 0) };
const LATE = { low: { before: -94, plays: 8, vote: 130 }, high: { before: 14, plays: 92, vote: 238 } };
/** Suits are chosen right above the buttons: whoever keeps one has to see the play that is to be beaten. */
const SUITS = { low: 22, high: 146 };
const FLIGHT_SECONDS = 0.35;
/**
 * Open hands push plays away from their usual heights: that of the player above lies below his hand, the player's own between
 * those at the sides. These lie higher while the player has two rows.
 */
const OPEN = {
  top: -170,
  own: { 3: 130, 4: -52 },
  sides: { 3: { low: -136, high: -63 }, 4: { low: -136, high: -30 } },
};

/** The table of the Sandaha family, for all its variants. */
export class SDHGameTable extends GameTable {
  static override readonly parts: readonly PartClass[] = [CardRecorder, BottomPeek, OwnMoves, SdhRound];

  override backgrounds: ClothChoices = {
    [RoomType.srf]: { key: "tableSrfBGIndex_SDH", count: 3, default: 1 },
    [RoomType.gold]: { key: "tableGoldBGIndex_SDH", count: 4, default: 4 },
  };

  #isHigh = false;
  /** By seat, how high its plays usually lie. */
  readonly #heights = new Map<number, number>();
  #ownLift = 0;

  get calls(): SdhCalls {
    return this.node.need("calls", SdhCalls);
  }
  get hands(): ReadonlyMap<number, PokerHandCardManager> {
    return this.perSeat("HandCardManager", PokerHandCardManager);
  }
  /** the player's own */
  get hand(): PokerHandCardManager {
    return this.hands.get(0)!;
  }
  get seatViews(): ReadonlyMap<number, SdhSeatView> {
    return this.perSeat("Side", SdhSeatView);
  }

  override build(room: RoomReply): void {
    super.build(room);
    for (const seat of [1, 3]) this.#liftPlays(seat, this.playerCount === 3 ? FREE_ABOVE : 0);
    this.#placeAside();
  }

  get #replayed(): 3 | 4 | null {
    return !this.isReplay() ? null : this.playerCount === 3 ? 3 : 4;
  }

  /** In a replay plays make way for the open hands, up to the last trick. */
  #makeWay(seat: number, isOpen: boolean): void {
    if (seat === 2) this.#liftPlays(2, isOpen ? OPEN.top : 0);
    if (seat !== 1) return;
    this.#ownLift = isOpen ? OPEN.own[this.#replayed!] : 0;
    this.#placeOwnPlays();
  }

  #liftPlays(seat: number, by: number): void {
    const plays = this.node.need(`Side${seat}/OutCardManager${seat}`);
    const usual = this.#heights.get(seat) ?? plays.y;
    this.#heights.set(seat, usual);
    plays.y = usual + by;
  }

  #placeOwnPlays(): void {
    this.#liftPlays(0, this.#ownLift + (this.#isHigh ? OVER_TWO_ROWS : 0));
  }

  showScore(view: ScoreView | null): void {
    this.node.need("score", ScorePanel).show(view);
    this.part(Beginners).offer(!view);
  }
  showBottom(view: BottomView | null): void {
    this.node.need("bottom", BottomPanel).show(view);
  }
  showBids(view: BidView | null): void {
    this.node.need("bids", BidPanel).show(view);
  }
  showVote(view: VoteView | null): void {
    this.node.need("vote", VotePanel).show(view);
  }
  showTrumps(view: TrumpView | null): void {
    this.node.need("trumps", TrumpPanel).show(view);
  }

  /** What a seat holds, in the order of this round; `raised` stand out. Only replays know the others' cards. */
  showHand(seat: number, cards: readonly number[], order: Order, raised: readonly number[] = []): void {
    const hand = this.hands.get(seat);
    if (!hand) return;
    if (this.isReplay()) this.#makeWay(seat, cards.length > 0);
    const groups = (codes: readonly number[]) => groupsOf(order, codes);
    const lying = groups(cards).flatMap((group) => group.cards);
    const { most, lower } = ROWS[seat > 0 ? "open" : "usual"];
    const isHigh = cards.length > most;
    const rowLength = isHigh ? Math.max(lower, Math.ceil(cards.length / 2)) : Number.POSITIVE_INFINITY;
    // The cards may be on their way to their places.
    if (String(lying) === String(hand.data) && rowLength === hand.rowLength) return;
    hand.glide(() => {
      if (seat === 0) this.#makeRoom(isHigh);
      hand.groups = groups;
      hand.rowLength = rowLength;
      hand.data = lying;
      if (raised.length) hand.setCheckHandCards(raised);
    }, this.pile.node.children);
  }

  /** What a banker lays down who takes the rest. */
  get laidDown(): PokerOutCardManager {
    return this.node.need("laidDown/OutCardManager4", PokerOutCardManager);
  }

  /**
   * How a seat's cards come to the table, before the seat or to another row: out of a hand that is seen, else from the seat.
   * Ask before they leave it.
   */
  entranceOf(
    seat: number,
    cards: readonly number[],
    { node: row } = this.seatViews.get(seat)!.cards,
  ): Entrance {
    return entranceOf(cards, row, { hand: this.hands.get(seat), portrait: this.#portrait(seat) });
  }

  #portrait(seat: number): Node {
    return this.part(Seats).players.get(seat)!.node;
  }

  /** So many buried cards go from where they were in the hand, or from the seat, face down to the middle. */
  bury(seat: number, points: readonly Vec2[], count: number): Promise<boolean> {
    const fan = this.node.need("buried");
    const from = points.length ? points : [this.#portrait(seat).worldPosition];
    return buryFan(
      fan.children.slice(0, count),
      from.map((point) => fan.fromWorld(point)),
      this.isSrf(),
    );
  }

  /** Two rows of cards push the buttons up, and the questions above them. */
  #makeRoom(isHigh: boolean): void {
    if (isHigh === this.#isHigh) return;
    this.#isHigh = isHigh;
    for (const name of ["OperationBtnManager0", "bids", "question", "vote"])
      this.node.need(name).y += isHigh ? SECOND_ROW : -SECOND_ROW;
    this.#placeOwnPlays();
    const height = isHigh ? "high" : "low";
    const margins = MARGINS[height];
    this.hand.node.need("", XWidget).config = pinned({ ...margins, bottom: 6 });
    // Above the middle of the hand: further left lies what the player tells of their trumps.
    this.node.need("OperationBtnManager0").x = (margins.left - margins.right) / 2;
    this.calls.node.y = CALLS[height];
    this.node.need("trumps").y = SUITS[height];
    this.node.need("Side0/said").y = OWN_WORDS[height];
    this.#placeAside();
  }

  /** What lies beside the player's cards and plays: buttons, or in a replay the others' hands. */
  #placeAside(): void {
    const height = this.#isHigh ? "high" : "low";
    const replayed = this.#replayed;
    if (replayed) for (const seat of [1, 3]) this.hands.get(seat)!.node.y = OPEN.sides[replayed][height];
    for (const [name, { y, right }] of Object.entries(ASIDE[replayed ? "replay" : height])) {
      const button = this.node.need(name);
      button.y = y;
      button.need("", XWidget).config = pinned({ right });
    }
  }

  /** The card recorder lies over the table, in place of the bottom. */
  makeWayForRecorder(isInUse: boolean): void {
    this.node.need("Side1/said/suits").y = RIGHT_SUITS[isInUse ? "counting" : "free"];
  }

  /** Who is late is told where the round leaves room. */
  placeLate({ phase, vote }: SdhState): void {
    const hasPanel = vote !== null || phase === "bidding" || phase === "trump";
    const words = this.node.need("OperationBtnManager0/yourTurn");
    words.position = hasPanel ? YOUR_TURN.beside : YOUR_TURN.above;
    const isBefore = phase === "bidding" || phase === "trump" || phase === "burying";
    this.node.need("late").y =
      LATE[this.#isHigh ? "high" : "low"][vote ? "vote" : isBefore ? "before" : "plays"];
  }

  get pile(): BottomPile {
    return this.node.need("pile", BottomPile);
  }

  /** The bottom goes to the banker, and isn't seen again. */
  async takeBottom(chair: number): Promise<boolean> {
    const seats = this.part(Seats);
    const { node: pile } = this.pile;
    const goal = pile.parent!.pointFrom(this.#portrait(seats.getRelativeSelfPosition(chair)));
    const isOver = await this.#fly(pile, { ...goal, opacity: 0 });
    if (isOver) pile.active = false;
    return isOver;
  }

  /** Points go to where they are counted. */
  async flyPoints(points: number): Promise<void> {
    const sum = this.node.need("points");
    sum.need("", Label).string = `+${points}`;
    sum.active = true;
    GameSound.playEffect("res/sounds/coin_fly", BundleInfo.GAME);
    const goal = sum.parent!.pointFrom(this.node.need("score"), vec());
    await this.#fly(sum, goal, FLIGHT_SECONDS);
    sum.active = false;
  }

  async #fly(node: Node, goal: { x: number; y: number; opacity?: number }, delay = 0): Promise<boolean> {
    Tween.stopAll(node);
    const { x, y, scale, opacity } = node;
    const isOver = await tween(node)
      .delay(delay)
      .to(FLIGHT_SECONDS, { ...goal, scale: scale * 0.4 }, "quadIn")
      .finished();
    Object.assign(node, { x, y, scale, opacity });
    return isOver;
  }
}
