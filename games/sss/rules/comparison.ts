import { suitOf } from "../../shared/poker/cards";
import { inDisplayOrder, isSpecial, Place, type RowPlace, type SSSCardGroup } from "./groups";
import { rankOf } from "./rows";

/** A row to reveal, with the place of its player in the list of the comparison. */
type RevealedRow = SSSCardGroup & { index: number };

/** What the comparison reveals, each list weakest first. */
export interface Reveals {
  /** Front, middle and back rows. */
  touslic: RevealedRow[];
  zhongslic: RevealedRow[];
  weislic: RevealedRow[];
  /** Special hands, whole; the back row tells the player's place. */
  tesslic: [RevealedRow, ...SSSCardGroup[]][];
}

/** By kind, then card by card in the order given, then by the suit of the first card. */
function compareGroups(a: SSSCardGroup, b: SSSCardGroup, orderOf: (card: number) => number): number {
  const differences = a.cards.map((card, i) => orderOf(card) - orderOf(b.cards[i]!));
  return (
    a.cardsType - b.cardsType ||
    differences.find((difference) => difference) ||
    suitOf(a.cards[0]!) - suitOf(b.cards[0]!)
  );
}

/** Puts all players' rows into the order in which they are revealed. Chairs without an arrangement are left out. */
export function revealsOf(
  entries: readonly ({ group?: readonly SSSCardGroup[] } | null | undefined)[],
): Reveals {
  const hands = entries.flatMap((entry, index) => (entry?.group ? [{ index, groups: entry.group }] : []));
  const ordinary = hands.filter(({ groups }) => !isSpecial(groups));
  const rowsAt = (place: RowPlace) =>
    ordinary
      .map(({ index, groups }) => ({ ...groups[place]!, cards: inDisplayOrder(groups[place]!), index }))
      .sort((a, b) => compareGroups(a, b, rankOf));

  const special = hands.filter(({ groups }) => isSpecial(groups));
  // A lone special hand keeps the order in which the server arranged it.
  const arranged = (cards: readonly number[]) =>
    special.length > 1 ? [...cards].sort((a, b) => rankOf(a) - rankOf(b)) : [...cards];
  const tesslic = special
    .map(({ index, groups }): Reveals["tesslic"][number] => {
      const [back, ...others] = groups.map((group) => ({ ...group, cards: arranged(group.cards) }));
      return [{ ...back!, index }, ...others];
    })
    .sort(([a], [b]) => compareGroups(a, b, Number));
  return {
    touslic: rowsAt(Place.front),
    zhongslic: rowsAt(Place.middle),
    weislic: rowsAt(Place.back),
    tesslic,
  };
}
