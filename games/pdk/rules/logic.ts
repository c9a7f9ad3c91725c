import { faceOf, groupByRank, isRun, sortByRank } from "../../shared/poker/cards";
import { Kind, rankOf, readLastPlay, readPlay } from "./plays";
import { type PdkRoom, type PdkRoomRecord, roomOf } from "./room";
import { judge, offersFor } from "./turn";

/** A card as messages (number) or card rows (decimal text) hold it. */
type Code = number | string;

const numbers = (cards: readonly Code[]): number[] => cards.map(Number);

/** Groups of equal cards. The lists hold faces, an ace as 1, one entry for every card of a group. */
export interface PdkAnalysis {
  fourCount: number;
  fourCardData: number[];
  threeCount: number;
  threeCardData: number[];
}

/** The rules as one table asks for them: it knows the room, so that the callers need not. */
export class PDKLogic {
  static readonly CT_ERROR = 0;
  static readonly CT_SINGLE = Kind.SINGLE;
  static readonly CT_DOUBLE = Kind.DOUBLE;
  static readonly CT_THREE = Kind.THREE;
  static readonly CT_SINGLE_LINE = Kind.SINGLE_LINE;
  static readonly CT_DOUBLE_LINE = Kind.DOUBLE_LINE;
  static readonly CT_THREE_LINE = Kind.THREE_LINE;
  static readonly CT_THREE_TAKE_SINGLE = Kind.THREE_TAKE_SINGLE;
  static readonly CT_THREE_TAKE_DOUBLE = Kind.THREE_TAKE_DOUBLE;
  static readonly CT_THREE_LINE_TAKE_SINGLE = Kind.THREE_LINE_TAKE_SINGLE;
  static readonly CT_THREE_LINE_TAKE_DOUBLE = Kind.THREE_LINE_TAKE_DOUBLE;
  static readonly CT_FOUR_TAKE_THREE = Kind.FOUR_TAKE_THREE;
  static readonly CT_BOMB = Kind.BOMB;
  static readonly CT_ROCKET = Kind.ROCKET;

  /** What the room plays by. */
  room: PdkRoom = roomOf();

  /** Takes the options of the room that the table is built from. */
  setRoomInfo(record: PdkRoomRecord): void {
    this.room = roomOf(record);
  }

  /** 3 to 13 by face, ace 14, two 15, small joker 16, big joker 17. */
  getLogicValue(card: Code): number {
    return rankOf(Number(card));
  }

  getCardValue(card: Code): number {
    return faceOf(Number(card));
  }

  /** The kind of a set that may be played at any time, `CT_ERROR` for any other. */
  getCardType(cards: readonly Code[]): number {
    return readPlay(numbers(cards), this.room)?.kind ?? PDKLogic.CT_ERROR;
  }

  /** The kind of a set as played: also the short forms in which a hand's last cards may go out. */
  getOutCardType(cards: readonly Code[]): number {
    return readLastPlay(numbers(cards), this.room)?.kind ?? PDKLogic.CT_ERROR;
  }

  /** Sorts the list itself, highest first. */
  sortCard<C extends Code>(cards: C[]): C[] {
    const order = sortByRank(numbers(cards), rankOf);
    return cards.sort((a, b) => order.indexOf(Number(a)) - order.indexOf(Number(b)));
  }

  /** A new list in display order, the deciding cards first. */
  sortOutCard(cards: readonly Code[]): number[] {
    return readLastPlay(numbers(cards), this.room)?.cards ?? sortByRank(numbers(cards), rankOf);
  }

  /** What the hand can play on `standing`, or lead when nothing stands; 1 as `zhaChai` lets bombs be split. */
  getCanOut(hand: readonly Code[], standing: readonly Code[], zhaChai?: number): number[][] {
    const rules = zhaChai === undefined ? this.room : { ...this.room, splitBombs: zhaChai === 1 };
    return offersFor({ hand: numbers(hand), standing: numbers(standing), rules }).map(({ cards }) => cards);
  }

  /** Why the picked cards can't be played, as the player reads it; nothing when they can. `must` opens the round. */
  whyNot(
    picked: readonly Code[],
    hand: readonly Code[],
    standing: readonly Code[],
    must?: number,
  ): string | undefined {
    const turn = { hand: numbers(hand), standing: numbers(standing), rules: this.room, must };
    const play = judge(numbers(picked), turn);
    return typeof play === "string" ? play : undefined;
  }

  /** The pairs that beat a standing pair, in the order in which they are offered. */
  findTipsDouble(hand: readonly Code[], pair: readonly Code[]): number[][] {
    return this.getCanOut(hand, pair).filter((cards) => this.getCardType(cards) === PDKLogic.CT_DOUBLE);
  }

  /** Groups of equal cards. A four of a kind counts as a triple too unless `apart` is set. */
  analyseCard(cards: readonly Code[], apart = false): PdkAnalysis {
    const groups = [...groupByRank(numbers(cards), rankOf).values()];
    const fours = groups.filter((group) => group.length === 4);
    const threes = groups.filter((group) => group.length === 3 || (!apart && group.length === 4));
    return {
      fourCount: fours.length,
      fourCardData: fours.flatMap((group) => group.map(faceOf)),
      threeCount: threes.length,
      threeCardData: threes.flatMap((group) => group.slice(0, 3).map(faceOf)),
    };
  }

  /** One face for each triple of an analysis. */
  getThreeList(threeCardData: readonly number[]): number[] {
    return threeCardData.filter((_, i) => i % 3 === 0);
  }

  /** The highest card of a straight. */
  getShunZiMaxCardVale(cards: readonly Code[]): number {
    return sortByRank(numbers(cards), rankOf)[0]!;
  }

  /**
   * The largest pattern within cards that a player has picked, so that a swipe across the hand leaves a straight.
   * Cards that only wait for followers or for the last card of a pair stay as they are: a player who taps card
   * after card must not see them drop again.
   */
  searchBestCard(analysis: PdkAnalysis, picked: readonly Code[]): number[] {
    const cards = numbers(picked);
    const whole = readLastPlay(cards, this.room);
    if (whole) return whole.cards;
    const ranks = cards.map(rankOf);
    const lone = ranks.filter((rank) => ranks.indexOf(rank) === ranks.lastIndexOf(rank));
    const onlyPairs = analysis.threeCount + analysis.fourCount === 0 && lone.length === 1;
    if (onlyPairs && isRun([...new Set(ranks)])) return [];
    const plays = offersFor({ hand: cards, standing: [], rules: this.room }).map((play) => play.cards);
    const best = plays.reduce((most, play) => (play.length > most.length ? play : most), []);
    return best.length < 4 ? [] : best;
  }
}
