/** Who may have the card in the middle, and who gets it. */
import { OperationType } from "../codes";
import type { ZipaiCall } from "../seat";

/** A seat's right to the card. */
export interface Claim {
  readonly seat: number;
  readonly call: ZipaiCall;
  /** Nobody is asked: the rules leave no choice. */
  readonly isForced: boolean;
}

/** What a seat has chosen; null when it lets the card go by. A chi comes with the path through its choices. */
export type Choice = { readonly action: OperationType; readonly path: readonly number[] } | null;
export type Choices = ReadonlyMap<number, Choice>;

const W = OperationType;
/** Calls on a card that somebody else has brought, the strongest first. */
const STRENGTH: readonly OperationType[] = [W.WIK_HU, W.WIK_TI, W.WIK_PAO, W.WIK_PENG, W.WIK_CHI];

/**
 * Claims in the order in which they get the card. Who draws it sees it first: nobody can win or pao what that seat takes
 * into three or four equal ones. A chi comes last, the drawer's own before the next seat's. `distance` is how far a seat
 * sits from the one that has brought the card.
 */
export function inOrder(claims: readonly Claim[], distance: (seat: number) => number): Claim[] {
  const rank = ({ seat, call: { action_id } }: Claim) => {
    const isOwn = distance(seat) === 0;
    return isOwn && action_id !== W.WIK_CHI
      ? Number(action_id !== W.WIK_HU)
      : 2 + STRENGTH.indexOf(action_id);
  };
  return [...claims].sort((a, b) => rank(a) - rank(b) || distance(a.seat) - distance(b.seat));
}

/** The claims that are a question: nobody needs to answer what a forced one settles. */
export function inQuestion(claims: readonly Claim[]): readonly Claim[] {
  const settled = claims.findIndex(({ isForced }) => isForced);
  return settled < 0 ? claims : claims.slice(0, settled);
}

/** Who gets the card: a claim, nobody (null), or nothing yet while a stronger claim is still being thought about. */
export function settle(claims: readonly Claim[], choices: Choices): Claim | null | undefined {
  for (const claim of claims) {
    if (claim.isForced) return claim;
    const choice = choices.get(claim.seat);
    if (choice === undefined) return undefined;
    if (choice?.action === claim.call.action_id) return claim;
  }
  return null;
}
