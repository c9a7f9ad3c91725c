import {
  allEqual,
  BIG,
  caseOf,
  countCards,
  INVALID_CARD,
  isRed,
  numberOf,
  otherCase,
  POKER_SET,
  SMALL,
} from "./cards";
import { CardGroupType, dahuType, OperationType, WuFuState } from "./codes";
import { type CountedGroup, groupXi, isChi, type ZipaiCardGroup } from "./groups";
import { bestSplit, type Kind, shapesOf } from "./split";

/** A card as views and messages hold it: its code, or the code's decimal text. */
export type CardText = number | string;

/** What a hu search found. */
export interface HuResult {
  hu: boolean;
  /** The most hu-xi, -1 without a hu. */
  max_xi: number;
  max_hu_groups: CountedGroup[] | undefined;
  max_left_cards: number[] | undefined;
  yx_hu_flag: boolean;
}

/** What the logic reads of the room that is being played. */
export interface ZipaiRoom {
  /** The room's rule parameters; none before the table is built. */
  readonly params?: { readonly can_1510?: unknown } | undefined;
}

const T = CardGroupType;
const codeOf = (card: CardText): number => Number.parseInt(String(card), 10);

/** True when `cards` are these three numbers of one case, in any order. */
const isSet = (cards: readonly number[], ...numbers: number[]): boolean =>
  [SMALL, BIG].some((bits) => numbers.every((n) => cards.includes(n + bits)));

/** The zipai card model that tables and hand views share: code tables, hu-xi of hand columns, hu search. */
export class PHZLogic {
  static readonly OperationType = OperationType;
  static readonly CardGroupType = CardGroupType;
  static readonly dahuType = dahuType;
  static readonly WuFuState = WuFuState;
  static readonly BIG = BIG;
  static readonly SMALL = SMALL;
  static readonly INVALID_CARD = INVALID_CARD;
  static readonly POKER_SET = POKER_SET;

  /** 1: the hu search forms 2-7-10. */
  can_2710 = 1;
  /** 1: the hu search forms 1-5-10. */
  can_1510 = 0;
  /** Groups of the number after this card's score a bonus. */
  jiang_card = 0;
  /** 1 once a short column has got its point in this pass over the columns (see `getWHZHuXi`). */
  yywhzHu = 0;

  /** `room` gives the room being played, which decides whether a column 1-5-10 counts. */
  constructor(private readonly room: () => ZipaiRoom | null | undefined = () => undefined) {}

  readonly value = numberOf;
  readonly color = caseOf;
  readonly isRed = isRed;
  readonly othercard = otherCase;
  readonly isChi = isChi;
  readonly nextValue = (code: number): number => (numberOf(code) % 10) + 1;
  readonly bigcard = (code: number): number => numberOf(code) + BIG;
  readonly smallcard = numberOf;
  /** The sum of a count table. */
  cardNum(counts: Readonly<Record<number, number>>): number {
    return Object.values(counts).reduce((sum, copies) => sum + copies, 0);
  }

  /** Appends a group to `groups` and says what it is worth. */
  push_groups(groups: ZipaiCardGroup[], typ: CardGroupType, ...cards: [first: number, ...more: number[]]) {
    const group = { typ, cards, xi: this.#xi(typ, cards[0]) };
    groups.push(group);
    return { xi: group.xi, group };
  }

  /** Removes the last group and returns its hu-xi. */
  pop_groups(groups: ZipaiCardGroup[]): number {
    return groups.pop()?.xi ?? 0;
  }

  /** Splits a count table (card code to copies) into groups for the most hu-xi; `needPair` allows one pair. */
  hu(counts: Readonly<Record<number, number>>, needPair: boolean): HuResult {
    const cards = Object.entries(counts).flatMap(([code, copies]) =>
      new Array<number>(copies).fill(Number(code)),
    );
    const kinds: Kind[] = ["pair", "triple", "quad", "run", "mixed"];
    if (this.can_2710 === 1) kinds.push("2710");
    if (this.can_1510 === 1) kinds.push("1510");
    const best = cards.every((card) => POKER_SET.includes(card))
      ? bestSplit(countCards(cards), needPair, {
          shapes: shapesOf(...kinds),
          xi: (typ, first) => this.#xi(typ, first),
        })
      : undefined;
    return {
      hu: best !== undefined,
      max_xi: best?.xi ?? -1,
      max_hu_groups: best?.groups,
      max_left_cards: best && [],
      yx_hu_flag: best !== undefined,
    };
  }

  /** The hu search on a list of cards; a pair is allowed when the cards are two more than whole triples. */
  judgeHu(cards: readonly CardText[]): HuResult {
    const counts: Record<number, number> = {};
    for (const card of cards.map(codeOf)) counts[card] = (counts[card] ?? 0) + 1;
    return this.hu(counts, cards.length % 3 === 2);
  }

  /** Hu-xi of a hand column, judged by its lowest three cards (and a fourth equal one). */
  getHuXi(column: readonly CardText[]): number {
    const cards = column.slice(0, 4).map(codeOf);
    const three = cards.slice(0, 3);
    const first = three[0]!;
    if (three.length < 3) return 0;
    if (allEqual(three)) return groupXi(cards.length === 4 && allEqual(cards) ? T.T_TI : T.T_CAN, first);
    const counts1510 = Number(this.room()?.params?.can_1510) === 1;
    return isSet(three, 1, 2, 3) || isSet(three, 2, 7, 10) || (counts1510 && isSet(three, 1, 5, 10))
      ? groupXi(T.T_JU123, first)
      : 0;
  }

  /**
   * Points of a hand column in the WHZ games: one for equal cards and for 2-7-10. The first short column that is
   * on its way there (a pair, or two of 2, 7, 10) gets one too; set `yywhzHu` to 0 before each pass.
   */
  getWHZHuXi(column: readonly CardText[]): number {
    const cards = column.map(codeOf);
    const three = cards.slice(0, 3);
    if (cards.length <= 3 && this.yywhzHu === 0 && this.#isPartial(three)) {
      this.yywhzHu = 1;
      return 1;
    }
    return three.length === 3 && (allEqual(three) || isSet(three, 2, 7, 10)) ? 1 : 0;
  }

  /** Exactly two equal cards, or two of 2-7-10 at the bottom without the third. */
  #isPartial(cards: readonly number[]): boolean {
    const equalPairs = cards.filter((card, i) => card !== 0 && cards.indexOf(card) !== i).length;
    if (equalPairs === 1) return true;
    const [a, b] = cards;
    if (a === undefined || b === undefined || a === b || isSet(cards, 2, 7, 10)) return false;
    return isRed(a) && isRed(b) && caseOf(a) === caseOf(b);
  }

  #xi(typ: CardGroupType, first: number): number {
    const raised = [T.T_PAO, T.T_PENG, T.T_LONG, T.T_CAN] as CardGroupType[];
    if (!raised.includes(typ) || numberOf(first) !== this.nextValue(this.jiang_card))
      return groupXi(typ, first);
    return groupXi(typ, this.bigcard(first)) * (first > BIG ? 2 : 1);
  }
}
