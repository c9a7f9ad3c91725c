/** What a seat may do with a card: the calls (chi, peng, wei, ti, pao) and what each of them makes of the seat. */
import { copiesOf, without } from "../cards";
import { allEqual, BIG, POKER_SET } from "./cards";
import { CardGroupType, type dahuType, OperationType } from "./codes";
import { isChi, type ZipaiCardGroup } from "./groups";
import type { Shape, SplitRules } from "./split";

/** The rules in which the zipai games and their rooms differ. */
export interface ZipaiRules extends SplitRules {
  /** Hu-xi that a hu needs. */
  readonly minXi: number;
  /** What a hu without any hu-xi beside its eye's is worth, in rooms that have it. */
  readonly flatXi?: number | undefined;
  /**
   * Three equal cards of a hand stay together: they are neither played nor used for a chi, and a third or fourth
   * equal card joins them without a choice.
   */
  readonly keepsTriples: boolean;
  /** Three equal cards are laid down at the start, as four are in every game. */
  readonly opensTriples?: boolean;
  /** What laying down four dealt equal cards is called, where it isn't a ti like others. */
  readonly dealtFour?: OperationType;
}

/** A seat's cards. */
export interface ZipaiSeat {
  readonly hand: readonly number[];
  readonly melds: readonly ZipaiCardGroup[];
  /** Cards that the seat has let go by or played itself: it may not chi them any more. */
  readonly noChi?: readonly number[];
  /** Cards whose peng the seat has declined: it may not peng them, and a wei of them is a chou wei. */
  readonly noPeng?: readonly number[];
  /** Cards whose wei the seat has declined. */
  readonly noWei?: readonly number[];
  /** Names that the seat has before it wins: it was dealt no pair, or has reported that it plays for five groups. */
  readonly declared?: readonly dahuType[];
}

/** A card on offer, as the seat sees it. */
export interface OfferedCard {
  readonly card: number;
  /** Drawn by the seat itself, turned up from the deck by another seat, or played from another seat's hand. */
  readonly from: "drawn" | "turned" | "played";
  /** The seat is next in turn: of the others only it may chi. */
  readonly next?: boolean;
}

/** One way to chi, and the ways to lay down the next copy of the card that the hand still holds (bi). */
export interface ChiChoice extends ZipaiCardGroup {
  gid: number;
  groups?: ChiChoice[];
}

/** A call as it is offered to a seat. */
export interface ZipaiCall {
  action_id: OperationType;
  relevant_card: number;
  groups?: ChiChoice[];
}

const T = CardGroupType;
const W = OperationType;

export const isWei = ({ action_id }: Pick<ZipaiCall, "action_id">): boolean =>
  action_id === W.WIK_WEI || action_id === W.WIK_CHOU_WEI;

/** The cards that a hand may play, each once. */
export function playable(hand: readonly number[], rules: ZipaiRules): number[] {
  const most = rules.keepsTriples ? 2 : 4;
  return POKER_SET.filter((card) => hand.includes(card) && copiesOf(hand, card) <= most);
}

/** Three equal open cards that a fourth one joins. */
const openTriple = (melds: ZipaiSeat["melds"], card: number) =>
  melds.find(({ cards }) => cards.length === 3 && cards[0] === card && allEqual(cards));

/** The ti or pao that an offered card brings: it makes three equal cards four. */
export function fourthCard({ hand, melds }: ZipaiSeat, { card, from }: OfferedCard): ZipaiCall | undefined {
  const open = openTriple(melds, card);
  if (!open && copiesOf(hand, card) < 3) return undefined;
  // A peng lies there for everybody to see: a card played from a hand does not join it.
  if (open?.typ === T.T_PENG)
    return from === "played" ? undefined : { action_id: W.WIK_PAO, relevant_card: card };
  return { action_id: from === "drawn" ? W.WIK_TI : W.WIK_PAO, relevant_card: card };
}

/** The sets that a chi of `card` can make. */
const chiSets = (card: number, { shapes }: ZipaiRules): Shape[] =>
  shapes
    .flat()
    .filter(({ typ, cards }) => isChi(typ) && cards.includes(card))
    // The small card leads both mixed sets of its number; the big card leads the same two again.
    .filter(({ kind, cards }) => kind !== "mixed" || cards[0]! < BIG);

/** The ways to lay down `card` with cards of `hand`, and with it every further copy that the hand holds. */
function chiChoices(hand: readonly number[], card: number, sets: readonly Shape[]): ChiChoice[] {
  const choices: ChiChoice[] = [];
  for (const { typ, cards } of sets) {
    const rest = without(hand, without(cards, [card])!);
    // A card must be left to play.
    if (!rest?.length) continue;
    const choice: ChiChoice = { gid: choices.length + 1, typ, cards: [...cards] };
    if (rest.includes(card)) {
      choice.groups = chiChoices(without(rest, [card])!, card, sets);
      if (choice.groups.length === 0) continue;
    }
    choices.push(choice);
  }
  return choices;
}

/** What a seat may do before anybody plays: lay down the equal cards that it was dealt. */
function openingCalls(hand: readonly number[], rules: ZipaiRules): ZipaiCall[] {
  const lay = (copies: number, action_id: OperationType): ZipaiCall[] =>
    POKER_SET.filter((card) => copiesOf(hand, card) === copies).map((card) => ({
      action_id,
      relevant_card: card,
    }));
  return [...lay(4, rules.dealtFour ?? W.WIK_TI), ...(rules.opensTriples ? lay(3, W.WIK_CAN) : [])];
}

/**
 * The calls that a seat may make on an offered card, or on its dealt hand when there is none. A call that the rules
 * leave no choice about comes alone.
 */
export function calls(seat: ZipaiSeat, rules: ZipaiRules, offered?: OfferedCard): ZipaiCall[] {
  if (!offered) return openingCalls(seat.hand, rules);
  const { hand, noChi = [], noPeng = [] } = seat;
  const { card, from, next } = offered;
  const found: ZipaiCall[] = [];
  const fourth = fourthCard(seat, offered);
  if (fourth) found.push(fourth);
  const pair = copiesOf(hand, card) >= 2 && playable(without(hand, [card, card])!, rules).length > 0;
  if (pair && from === "drawn")
    found.push({ action_id: noPeng.includes(card) ? W.WIK_CHOU_WEI : W.WIK_WEI, relevant_card: card });
  if (found.length > 0 && rules.keepsTriples) return found.slice(0, 1);

  if (pair && from !== "drawn" && !noPeng.includes(card))
    found.push({ action_id: W.WIK_PENG, relevant_card: card });
  if ((from === "drawn" || next) && !noChi.includes(card)) {
    const free = playable(hand, rules);
    const usable = hand.filter((held) => free.includes(held));
    const groups = chiChoices(usable, card, chiSets(card, rules));
    if (groups.length > 0) found.push({ action_id: W.WIK_CHI, relevant_card: card, groups });
  }
  return found;
}

/** A seat after one of its calls. */
export interface CalledSeat {
  seat: ZipaiSeat;
  /** The melds that the call laid down. */
  made: ZipaiCardGroup[];
  /** The cards that left the hand for them. */
  spent: number[];
}

/** The groups that a path of `gid`s names, or nothing when it does not lead from a choice to its end. */
function followPath(
  choices: readonly ChiChoice[],
  [gid, ...path]: readonly number[],
): ZipaiCardGroup[] | undefined {
  const choice = choices.find((offered) => offered.gid === gid);
  if (!choice || (path.length > 0 && !choice.groups)) return undefined;
  const deeper = choice.groups ? followPath(choice.groups, path) : [];
  return deeper && [{ typ: choice.typ, cards: choice.cards }, ...deeper];
}

const MELD_OF: Partial<Record<OperationType, CardGroupType>> = {
  [W.WIK_PENG]: T.T_PENG,
  [W.WIK_WEI]: T.T_WEI,
  [W.WIK_CHOU_WEI]: T.T_CHOU_WEI,
  [W.WIK_CAN]: T.T_CAN,
  [W.WIK_TI]: T.T_TI,
  [W.WIK_PAO]: T.T_PAO,
  [W.WIK_LONG]: T.T_LONG,
  [W.WIK_ZHA]: T.T_ZHA,
};
const FOURS: readonly CardGroupType[] = [T.T_TI, T.T_PAO, T.T_LONG, T.T_ZHA];

/**
 * Carries out one of the {@link calls} that the seat was offered; a chi is answered with a path of `gid`s, outermost
 * first. Nothing when the answer names no offered choice, or the seat lacks the cards.
 */
export function makeCall(
  seat: ZipaiSeat,
  call: ZipaiCall,
  path: readonly number[] = [],
): CalledSeat | undefined {
  const { action_id, relevant_card: card } = call;
  const { hand, melds } = seat;
  if (call.groups) {
    const [first, ...more] = followPath(call.groups, path) ?? [];
    if (!first) return undefined;
    const made = [{ ...first, taken: card }, ...more];
    const spent = without(
      made.flatMap(({ cards }) => cards),
      [card],
    )!;
    const rest = without(hand, spent);
    return rest && { seat: { ...seat, hand: rest, melds: [...melds, ...made] }, made, spent };
  }
  const typ = MELD_OF[action_id];
  if (typ === undefined) return undefined;
  const four = FOURS.includes(typ);
  const meld = { typ, cards: new Array<number>(four ? 4 : 3).fill(card) };
  const held = hand.filter((other) => other === card);
  const spent = four || typ === T.T_CAN ? held : held.slice(0, 2);
  const grown = four ? openTriple(melds, card) : undefined;
  // Only the offered card may come from elsewhere; three dealt cards lie there whole.
  const missing = meld.cards.length - spent.length - (grown ? 3 : 0);
  if (missing !== 0 && (missing !== 1 || typ === T.T_CAN)) return undefined;
  return {
    seat: {
      ...seat,
      hand: without(hand, spent)!,
      melds: grown ? melds.map((open) => (open === grown ? meld : open)) : [...melds, meld],
    },
    made: [meld],
    spent,
  };
}
