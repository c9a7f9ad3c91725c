import { shortestRow } from "../rules/plays";
import { BOMB, SHUT_OUT } from "../rules/scoring";
import { above, type Holding, highest, JOKERS, lowest, RUNNING, row, rowsIn, SIZE, take } from "./holding";

/** A play without its suits. */
export interface Form {
  /** Equal cards of each rank, and how many ranks in a row, from the lowest. */
  width: number;
  length: number;
  rank: number;
  /** With the cards that it takes along. */
  size: number;
  isBomb: boolean;
}

/** A round in the middle, as somebody imagines it. */
export interface Scene {
  hands: Holding[];
  /** How often each seat has played. */
  plays: number[];
  seat: number;
  standing: Form;
  owner: number;
  /** Whoever played last pays for everybody if the next player goes out at once. */
  isCareless: boolean;
}

/** What a leader gets rid of first, as long as it can be: planes, straights, pairs in a row. */
const ROWS = [3, 1, 2].map((width) => ({ width, least: shortestRow(width) }));
const KING = 13;

/** The ranks of a hand's bombs. Both jokers are among them, or none. */
const bombsIn = (holding: Holding): number => holding[4]! | ((holding[1]! & JOKERS) === JOKERS ? JOKERS : 0);

function lowestBomb(ranks: number): Form {
  const rank = lowest(ranks);
  return (1 << rank) & JOKERS
    ? { width: 1, length: 2, rank, size: 2, isBomb: true }
    : { width: 4, length: 1, rank, size: 4, isBomb: true };
}

/** Where the hand has higher plays of the same form, bombs left whole. */
function higherThan(holding: Holding, { width, length, rank, size, isBomb }: Form): number {
  if (isBomb || holding[SIZE]! < size) return 0;
  const held = holding[width]! & ~bombsIn(holding);
  return (length > 1 ? rowsIn(held & RUNNING, length) : held) & above(rank);
}
const bombsOn = (holding: Holding, { rank, isBomb }: Form): number =>
  isBomb ? bombsIn(holding) & above(rank) : bombsIn(holding);

/** The cheapest play that beats `standing`, or the highest for a player who must not let the next one through. */
function answer(holding: Holding, standing: Form, isPressed: boolean): Form | undefined {
  const higher = higherThan(holding, standing);
  if (higher) {
    const { width, length, size } = standing;
    const loose = length > 1 ? higher : higher & ~holding[width + 1]!;
    const rank = isPressed ? highest(higher) : lowest(loose || higher);
    return { width, length, rank, size, isBomb: false };
  }
  const bombs = bombsOn(holding, standing);
  return bombs ? lowestBomb(bombs) : undefined;
}

/** What a hand can lead, the first choice first. */
function leads(holding: Holding, isPressed: boolean): Form[] {
  const size = holding[SIZE]!;
  const bombs = bombsIn(holding);
  const ones = holding[1]! & ~bombs;
  if (!ones) return [lowestBomb(bombs)];

  const found: Form[] = [];
  const add = (width: number, length: number, rank: number) => {
    const full = width === 3 ? 5 * length : width * length;
    found.push({ width, length, rank, size: Math.min(size, full), isBomb: false });
  };
  for (const { width, least } of ROWS) {
    const held = holding[width]! & ~bombs & RUNNING;
    let starts = rowsIn(held, least);
    if (!starts) continue;
    let length = least;
    for (let longer = starts & (held >> length); longer; longer = starts & (held >> length)) {
      starts = longer;
      length++;
    }
    add(width, length, lowest(starts));
  }
  const twos = holding[2]! & ~bombs;
  const threes = holding[3]! & ~bombs;
  if (threes && (size <= 5 || lowest(threes) < KING)) add(3, 1, lowest(threes));
  const loose = ones & ~twos || ones;
  const pairFirst = twos && (isPressed || lowest(twos) < lowest(loose));
  if (pairFirst) add(2, 1, lowest(twos));
  add(1, 1, isPressed ? highest(ones) : lowest(loose));
  if (twos && !pairFirst) add(2, 1, lowest(twos));
  return found;
}

/** Whether none of the others has anything on a lead of the seat. */
function stands(form: Form, hands: readonly Holding[], seat: number): boolean {
  for (let i = 0; i < hands.length; i++)
    if (i !== seat && (higherThan(hands[i]!, form) || bombsOn(hands[i]!, form))) return false;
  return true;
}

/** A lead that ends the round, or that nobody can beat, or else the first choice. */
function lead(hands: readonly Holding[], seat: number): Form {
  const size = hands[seat]![SIZE]!;
  const isPressed = hands.some((other, i) => i !== seat && other[SIZE] === 1);
  const choice = leads(hands[seat]!, isPressed);
  return (
    choice.find((form) => form.size === size) ??
    choice.find((form) => stands(form, hands, seat)) ??
    choice[0]!
  );
}

/** Takes a play out of a hand, with the cheapest cards for what it takes along. */
function lay(holding: Holding, { width, length, rank, size }: Form): void {
  take(holding, row(rank, length), width);
  for (let more = size - width * length; more > 0; more--) {
    const cheap = holding[1]! & ~holding[2]! || holding[2]! & ~holding[3]! || holding[1]!;
    take(holding, cheap & -cheap, 1);
  }
}

/**
 * Plays a scene to its end as fair players would who remember nothing, and tells what it brings to `me`. It changes
 * the scene.
 */
export function playOut(scene: Scene, me: number): number {
  const { hands, plays } = scene;
  let { seat, standing, owner } = scene;
  let points = 0;
  for (let turns = 0; ; turns++) {
    const isOver = hands[owner]![SIZE] === 0;
    if ((isOver || seat === owner) && standing.isBomb)
      points += owner === me ? (hands.length - 1) * BOMB : -BOMB;
    if (isOver) return points + cardPoints(scene, owner, me, scene.isCareless && turns === 1);

    const next = (seat + 1) % hands.length;
    const play =
      seat === owner ? lead(hands, seat) : answer(hands[seat]!, standing, hands[next]![SIZE] === 1);
    if (play) {
      lay(hands[seat]!, play);
      plays[seat]!++;
      standing = play;
      owner = seat;
    }
    seat = next;
  }
}

/** What the cards that are left bring to `me`, or cost. */
function cardPoints({ hands, plays }: Scene, winner: number, me: number, paysForAll: boolean): number {
  let points = 0;
  for (let seat = 0; seat < hands.length; seat++) {
    const left = hands[seat]![SIZE]!;
    if (left > 1 && (winner === me || seat === me || paysForAll))
      points += left * (plays[seat] ? 1 : SHUT_OUT);
  }
  return winner === me ? points : -points;
}
