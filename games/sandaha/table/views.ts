import type { CardGroup } from "#games/shared/poker/table/hand-groups";
import { FACE_NAMES, faceOf, pointsOf } from "../../shared/poker/cards";
import { NO_SUIT } from "../messages";
import { chongGuan, chongGuanBid, RAISED } from "../rules/bidding";
import { formOf, getColorCountAndBouble, isTractor, pairsOf, sorted } from "../rules/forms";
import { marked, unmarked } from "../rules/marks";
import { type Order, orderOf, TRUMP } from "../rules/order";
import type { SdhRoom } from "../rules/room";
import { TRUMPS } from "../rules/round";
import { SDH_Color, SDHLogic } from "../rules/sdh-global";
import { ALL_TRICKS } from "../rules/variants";
import {
  caughtCards,
  handOf,
  isBanker,
  isOutOfTrumps,
  leadOf,
  orderNow,
  pointsLeft,
  type SdhState,
} from "./state";

/** What is drawn of a round, as functions of its state. */

const BETS: Readonly<Record<number, string>> = { 1: "不加倍", 2: "加倍", 4: "超级加倍" };

/** What a player has said last, by the place of their chair. */
export function callOf({ room, phase, calls, bets, trumps }: SdhState, index: number): string {
  const told = trumps.find(({ chair_id }) => chair_id === index + 1);
  if (told) return told.no_trump ? "无主" : `主${told.trump_count} 对${told.pair_count}`;
  if (phase === "betting") return BETS[bets[index]!] ?? "";
  const bid = phase === "bidding" ? calls[index]! : null;
  return bid === null ? "" : bid ? bidName(room, bid) : "不叫";
}

/** Nobody has outbid this player yet. */
export const hasBestBid = ({ phase, calls, bid }: SdhState, index: number): boolean =>
  phase === "bidding" && bid > 0 && calls[index] === bid;

/** 拍: this player's bid has doubled the round. */
export const hasRaised = ({ phase, calls, raiser }: SdhState, index: number): boolean =>
  phase === "bidding" && raiser === index + 1 && calls[index]! > 0;

/** A throw, and what others add to it; who takes the trick from it lays the cards down in order. */
export function isThrown(state: SdhState, chair: number): boolean {
  const lead = leadOf(state);
  const isThrow = lead.length > 0 && formOf(orderNow(state), lead) > SDHLogic.CT_DOUBLE_LINE;
  return isThrow && (chair === state.leader || chair !== state.winner);
}

/** 罩 is no number of points. */
export const bidName = ({ variant }: SdhRoom, bid: number): string =>
  bid === ALL_TRICKS ? variant.nameOf(bid) : `${variant.nameOf(bid)}分`;

export interface ScoreView {
  /** a suit from 0 to 3, or more where the trumps have a `name`; null before they are chosen */
  trump: number | null;
  name: string;
  bid: string;
  /** 拍: somebody has doubled the round with a bid */
  isRaised: boolean;
  /** how many times the round counts */
  times: number;
  caught: number;
  left: number;
  /** which cards brought the points, and how many of each; empty as long as there are none */
  cards: readonly (readonly [name: string, count: number])[];
  /** how bad it is for the banker already */
  grade: number;
}

/** By the bid, and by what players have added to it. */
export const timesOf = ({ room, bid, raiser, bets }: SdhState): number =>
  room.variant.level(bid, room.light) * (raiser ? 2 : 1) * Math.max(1, ...bets);

export function scoreView(state: SdhState): ScoreView | null {
  const { room, banker, trump, bid, caught, multiple } = state;
  // The banker's question hangs in the same place.
  if (!banker || trumpView(state)) return null;
  return {
    trump: trump === null ? null : trump >> 4,
    name: trumpName(room, trump),
    bid: room.variant.nameOf(bid),
    isRaised: state.raiser > 0,
    times: timesOf(state),
    caught,
    left: pointsLeft(state),
    grade: Math.min(0, multiple),
    cards: countOf(caughtCards(state)),
  };
}

const countOf = (cards: readonly number[]): ScoreView["cards"] =>
  [13, 10, 5].flatMap((face) => {
    const count = cards.filter((card) => faceOf(card) === face).length;
    return count ? [[FACE_NAMES[face - 1]!, count] as const] : [];
  });

/** 看牌器: whether there is something to see for who has one. */
export const canPeek = ({ room, phase, bottom }: SdhState): boolean =>
  room.peeks && phase === "bidding" && !bottom.length;

export interface BottomView {
  title: string;
  /** what the cards count, where it was the banker's choice */
  points: number | null;
  cards: readonly number[];
}

/** What the player knows of the bottom, beside the table. */
export function bottomView(state: SdhState): BottomView | null {
  const { bottom, buried, phase } = state;
  const order = orderNow(state);
  const show = (title: string, cards: readonly number[], points: number | null = null) =>
    cards.length ? { title, points, cards: sorted(order, cards).map((card) => marked(order, card)) } : null;
  // While the banker buries, the bottom is in the hand.
  if (phase === "waiting" || (isBanker(state) && phase !== "tricks" && phase !== "over")) return null;
  return show("埋牌", buried, pointsOf(buried)) ?? show("底牌", bottom);
}

export interface OneBid {
  bid: number;
  name: string;
  /** how many times the round will count */
  level: number;
  /** It outbids the others. */
  isOpen: boolean;
}

export interface BidView {
  /** all bids of the room, by their level; 0 is a row for all levels */
  rows: readonly { level: number; bids: readonly OneBid[] }[];
  /** empty when nobody has bid yet */
  standing: string;
  /** 拍: somebody has doubled the round already */
  isRaised: boolean;
  rises: boolean;
  /** what else there is to know before a bid */
  hint: string;
}

export function bidView(state: SdhState, isRaising: boolean): BidView | null {
  const { room, call, bid, raiser, turn, own, phase } = state;
  if (phase !== "bidding" || !call || !turn.chairs.includes(own)) return null;
  const highest = isRaising ? Math.min(RAISED, call.call_score_max) : call.call_score_max;
  const isOpen = (one: number) => one <= highest && one >= call.call_score_min;
  const { level, nameOf } = room.variant;
  const raised = raiser || isRaising ? 2 : 1;
  const all = room.bids.map((one) => ({
    bid: one,
    name: nameOf(one),
    isOpen: isOpen(one),
    level: raised * level(one, room.light),
  }));
  const levels = [...new Set(all.map((one) => one.level))];
  return {
    // It says nothing where all bids have the same, or every bid its own.
    rows:
      levels.length === 1 || levels.length === all.length
        ? [{ level: 0, bids: all }]
        : levels.map((times) => ({ level: times, bids: all.filter((one) => one.level === times) })),
    standing: bid ? nameOf(bid) : "",
    isRaised: raiser > 0,
    rises: room.rises || hasOwnNames(room),
    hint: isRaising ? "加拍：叫得够低，这一局输赢加倍" : hintFor(state, highest) + passingHint(room),
  };
}

/** Where a bid can double the round, nobody may wait for others to do so. */
const passingHint = ({ raises, passesForGood }: SdhRoom): string =>
  raises && passesForGood ? "；放弃后不能再叫" : "";

/** Players say 1, 2 and 3 for bids that fall. */
const hasOwnNames = ({ bids, variant }: SdhRoom): boolean =>
  Number(variant.nameOf(bids[0]!)) < Number(variant.nameOf(bids.at(-1)!));

/** What a rare hand can earn, or what it will cost to give up. */
function hintFor(state: SdhState, bid: number): string {
  const { room } = state;
  if (room.rises) return "庄家要拿够自己叫的分；罩，是一轮都不能输";
  if (hasOwnNames(room))
    return `叫${room.bids.map(room.variant.nameOf).join("、")}分，闲家捡到${room.bids.join("、")}分就赢`;
  const { times } = chongGuan(room, handOf(state));
  if (times) return `您有冲关牌型，叫分≤${chongGuanBid(times)}分可获得冲关分`;
  if (Math.min(...room.bids) >= 55) return "庄家投降，作垮庄处理";
  if (bid >= 55) return "叫到55分及以上投降，作垮庄处理";
  if (bid > room.light) return `叫到50-${room.light + 5}分之间投降，作小倒处理`;
  return `叫到${room.light}分及以下投降，作大倒处理`;
}

export interface TrumpView {
  question: string;
  /** what a suit's button does */
  operation: "trump" | "keep";
  suits: readonly { suit: number; name: string; cards: number; pairs: number }[];
}

const { SDH_BLACK_COLOR_VALUE, SDH_RED_COLOR_VALUE, SDH_MEI_COLOR_VALUE, SDH_FANG_COLOR_VALUE } = SDH_Color;
const SUITS = [SDH_BLACK_COLOR_VALUE, SDH_RED_COLOR_VALUE, SDH_MEI_COLOR_VALUE, SDH_FANG_COLOR_VALUE];

/** What the banker can choose, with what the hand has of it. */
export function trumpView(state: SdhState): TrumpView | null {
  if (state.phase !== "trump" || !isBanker(state)) return null;
  const { room } = state;
  const choices = [...SUITS.map((main) => ({ main, name: "" })), ...room.moreTrumps];
  return {
    question: "请选择主花色",
    operation: "trump",
    suits: choices.map(({ main, name }) => {
      const { ColorNum, DoubleNum } = getColorCountAndBouble(
        orderOf(room, name ? main : undefined),
        handOf(state),
        name ? TRUMP : main,
      );
      return { suit: main >> 4, name, cards: ColorNum, pairs: DoubleNum };
    }),
  };
}

/** What the trump is called that isn't a suit. */
export const trumpName = ({ moreTrumps }: SdhRoom, trump: number | null): string =>
  moreTrumps.find(({ main }) => main === trump)?.name ?? "";

/** 留守: a player without trumps chooses a suit to keep, of those that they have; or none. */
export function keepView(state: SdhState): TrumpView {
  const hand = handOf(state);
  return {
    question: "请选择留守花色",
    operation: "keep",
    suits: [3, 2, 1, 0, NO_SUIT].flatMap((suit) => {
      const cards = hand.filter((card) => card >> 4 === suit);
      const name = suit === NO_SUIT ? "冒留" : "";
      return cards.length || name ? [{ suit, name, cards: cards.length, pairs: pairsOf(cards).length }] : [];
    }),
  };
}

/** What a seat has to tell: of its suits, or of the sticks that it holds. */
export interface SuitView {
  words: string;
  /** 0 to 3 */
  suits: readonly number[];
  /** the cards that it is about */
  cards?: readonly number[];
}

/** `isCounting`: the player has a card recorder, which tells which suits the others have run out of. */
export function suitView(state: SdhState, chair: number, isCounting: boolean): SuitView | null {
  const { banker, kept, sideCards, phase, missing, own, sticks, chongGuans, chongTimes } = state;
  // Where there are sticks, nobody has to tell of their suits.
  const held = sticks[chair - 1];
  if (held) return { words: `筷子 ${held}`, suits: [] };
  const cards = chongGuans[chair - 1] ?? [];
  if (cards.length) return { words: `冲${chongTimes}关`, suits: [], cards };
  if (phase !== "tricks") return null;
  const gone = missing[chair - 1]!;
  if (isCounting && chair !== own && gone.length)
    return {
      words: gone.includes(TRUMPS) ? "缺主" : "缺",
      suits: gone.filter((suit) => suit !== TRUMPS),
    };
  if (chair === banker) return sideCards === null ? null : { words: `报副 ${sideCards}张`, suits: [] };
  const suit = kept[chair - 1]!;
  if (suit === null) return isOutOfTrumps(state, chair) ? { words: "报副", suits: [] } : null;
  return suit === NO_SUIT ? { words: "冒留", suits: [] } : { words: "留守", suits: [suit] };
}

/** What the player's own hand has to lead with, once the trump is named. */
export function trumpPairsView(state: SdhState): SuitView | null {
  if (state.trump === null || state.phase === "over") return null;
  const { DoubleNum } = getColorCountAndBouble(orderNow(state), handOf(state), TRUMP);
  return DoubleNum ? { words: `主牌对子：${DoubleNum}对`, suits: [] } : null;
}

/** How a hand lies: strongest first, its tractors in gold. */
export function groupsOf(order: Order, codes: readonly number[]): CardGroup[] {
  const cards = sorted(order, codes.map(unmarked));
  const groups: { cards: number[]; mood?: "gold" }[] = [];
  for (let i = 0; i < cards.length; ) {
    let length = 2;
    while (i + length < cards.length && isTractor(order, cards.slice(i, i + length + 2))) length += 2;
    const isRow = length > 2;
    if (isRow) groups.push({ cards: cards.slice(i, i + length), mood: "gold" });
    else if (groups.at(-1) && !groups.at(-1)!.mood) groups.at(-1)!.cards.push(cards[i]!);
    else groups.push({ cards: [cards[i]!] });
    i += isRow ? length : 1;
  }
  return groups.map((group) => ({ ...group, cards: group.cards.map((card) => marked(order, card)) }));
}

const MEANING = ["获得2位闲家同意，即按当前得分结算，", "未达到垮庄分数按垮庄结算"];
/** What it means when the others let the banker give up. */
export const SURRENDER = MEANING.join("");
const NEEDED = 2;

export interface VoteView {
  question: string;
  /** what follows from either answer */
  rules: readonly string[];
}

/** The banker asks to give up: everybody sees how the others have answered, and what they decide. */
export function voteView({ vote, hands }: SdhState): VoteView | null {
  if (!vote) return null;
  const { agree_count: agreed } = vote;
  // Where too few are left to agree, it is refused.
  const refusals = hands.length - NEEDED;
  return {
    question: `庄家请求投降，已有 ${agreed} 人同意，还差 ${NEEDED - agreed} 人`,
    rules: [
      ...MEANING,
      `获得${refusals}位闲家不同意，游戏继续进行`,
      "庄家强制投降时，则本局游戏结束，按大倒结算",
    ],
  };
}
