/**
 * Who plays with whom, who pays whom. Seats count from 0. In teams, partners sit opposite each other: 0 and 2 against 1
 * and 3, so that the side of a seat is its number modulo the number of sides.
 */

/** When a round ends, and who leads for a partner who is out: everybody plays alone, or two against two. */
export const companyOf = (players: number, inTeams = false) => ({
  isOver: (places: readonly number[]): boolean =>
    inTeams
      ? [0, 1].some((side) => places.filter((seat) => seat % 2 === side).length === 2)
      : places.length >= players - 1,
  partnerOf: (seat: number): number | undefined => (inTeams ? (seat + 2) % 4 : undefined),
});

/** What each side has of what its seats have. */
export const sidesOf = (counts: readonly number[], inTeams = false): readonly number[] =>
  inTeams ? [counts[0]! + counts[2]!, counts[1]! + counts[3]!] : counts;

/** The side that has most. Of equal ones it's the side whose seat comes first in `order`, and without any there is none. */
export const bestSide = (sides: readonly number[], order: readonly number[]): number | undefined =>
  order.map((seat) => seat % sides.length).find((side) => sides[side] === Math.max(...sides));

/**
 * What each seat gets when every side settles with each of the others for the difference between their counts. It adds
 * up to nothing.
 */
export function settled(sides: readonly number[], players = sides.length): number[] {
  const all = sides.reduce((sum, count) => sum + count, 0);
  return Array.from({ length: players }, (_, seat) => sides.length * sides[seat % sides.length]! - all);
}

/** What players call the place of who is out, from 1 on; nothing for 0. */
export function placeName(place: number, players: number): string {
  if (place === 0) return "";
  if (place === 1) return "上游";
  if (place === players) return "下游";
  return players === 3 ? "中游" : ["二游", "三游"][place - 2]!;
}
