import { allEqual, BIG, caseOf, isRed, SMALL } from "./cards";
import { CardGroupType } from "./codes";
import { groupXi } from "./groups";

/** A card as views and messages hold it: its code, or the code's decimal text. */
export type CardText = number | string;

/** What the logic reads of the room that is being played. */
export interface ZipaiRoom {
  /** The room's rule parameters; none before the table is built. */
  readonly params?: { readonly can_1510?: number } | undefined;
}

const T = CardGroupType;
const codeOf = (card: CardText): number => Number.parseInt(String(card), 10);

/** True when `cards` are these three numbers of one case, in any order. */
const isSet = (cards: readonly number[], ...numbers: number[]): boolean =>
  [SMALL, BIG].some((bits) => numbers.every((n) => cards.includes(n + bits)));

/** What the columns of a hand are worth, as the player reads it above them. */
export class PHZLogic {
  /** 1 once a short column has got its point in this pass over the columns (see `getWHZHuXi`). */
  yywhzHu = 0;

  /** `room` gives the room being played, which decides whether a column 1-5-10 counts. */
  constructor(private readonly room: () => ZipaiRoom | null | undefined = () => undefined) {}

  /** Hu-xi of a hand column, judged by its lowest three cards (and a fourth equal one). */
  getHuXi(column: readonly CardText[]): number {
    const cards = column.slice(0, 4).map(codeOf);
    const three = cards.slice(0, 3);
    const first = three[0]!;
    if (three.length < 3) return 0;
    if (allEqual(three)) return groupXi(cards.length === 4 && allEqual(cards) ? T.T_TI : T.T_CAN, first);
    const counts1510 = this.room()?.params?.can_1510 === 1;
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
}
