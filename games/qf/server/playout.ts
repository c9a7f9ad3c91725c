import { ACE, rankOf, TWO } from "../../shared/poker/ranks";
import type { RankedPlay as Play } from "../../shared/poker/rules/judging";
import type { Random } from "../../shared/random";
import { QFLogicType as Kind } from "../rules/plays";
import { goldOptions } from "../rules/room";
import { PLACES, xiFor } from "../rules/scoring";

/** How many cards of each rank a hand holds. Fours and more are bombs, and stay whole. */
export type Holding = Uint8Array;
const LOWEST = 5;
const RANKS = 18;

export function holdingOf(cards: readonly number[]): Holding {
  const holding = new Uint8Array(RANKS);
  for (const card of cards) holding[rankOf(card)]!++;
  return holding;
}

/** What a card of each rank brings. */
const POINTS = Uint8Array.from({ length: RANKS }, (_, rank) => ({ 5: 5, 10: 10, 13: 10 })[rank] ?? 0);

/** A play without its suits: equal cards of each rank, how many ranks in a row, and what rides along. */
export interface Form {
  width: number;
  length: number;
  rank: number;
  riders: number;
}

/** By kind: the equal cards of each rank, and how many there are with what they take along. */
const WIDTHS: Readonly<Record<number, readonly [width: number, all: number]>> = {
  [Kind.CT_SINGLE]: [1, 1],
  [Kind.DOUBLE]: [2, 2],
  [Kind.CT_SINGLE_LINE]: [1, 1],
  [Kind.DOUBLE_LINE]: [2, 2],
  [Kind.CT_THREE_TAKE_DOUBLE]: [3, 5],
  [Kind.CT_THREE_LINE_TAKE_DOUBLE]: [3, 5],
};

export function formOf({ kind, rank, cards }: Play): Form {
  const [width, all] = WIDTHS[kind] ?? [cards.length, cards.length];
  const length = cards.length / all;
  return { width, length, rank, riders: (all - width) * length };
}

/** A round in the middle, as somebody imagines it. Lists go by seat. */
export interface Scene {
  hands: Holding[];
  /** how many cards each holds */
  left: number[];
  seat: number;
  owner: number;
  standing: Form | null;
  /** the points in the trick, and in what nobody has */
  pile: number;
  bottom: number;
  /** what each has by now, 喜分 too */
  points: number[];
  /** who is out */
  places: number[];
}

/** Plays the round to its end, everybody in the plainest way. Gives what each has then. */
export function playOut(scene: Scene, random: Random): readonly number[] {
  const { hands, left, points, places } = scene;
  while (places.length < left.length - 1) {
    const { standing } = scene;
    const hand = hands[scene.seat]!;
    move(scene, standing ? answer(hand, standing, scene, random) : lead(hand));
  }
  const last = left.findIndex((count) => count > 0);
  const rest = hands[last]!.reduce((sum, count, rank) => sum + count * POINTS[rank]!, scene.bottom);
  points[scene.owner]! += scene.pile;
  points[places[0]!]! += rest;
  for (const [place, seat] of [...places, last].entries())
    points[seat]! += PLACES[goldOptions.rank_reward]![place]!;
  return points;
}

/** The seat to act plays, or passes; then it's the next one's turn who has cards. Whoever has won the trick leads. */
export function move(scene: Scene, play: Form | null): void {
  const { left, points, places } = scene;
  if (play) take(scene, play);
  const { owner } = scene;
  if (places.length === left.length - 1) return;
  const next = (seat: number) => (seat + 1) % left.length;
  let seat = next(scene.seat);
  while (seat !== owner && !left[seat]) seat = next(seat);
  if (seat === owner) {
    points[owner]! += scene.pile;
    scene.pile = 0;
    scene.standing = null;
    while (!left[seat]) seat = next(seat);
  }
  scene.seat = seat;
}

function take(scene: Scene, play: Form): void {
  const { seat, hands, left } = scene;
  const { width, length, rank, riders } = play;
  const hand = hands[seat]!;
  const give = (from: number, count: number) => {
    hand[from]! -= count;
    scene.pile += count * POINTS[from]!;
    left[seat]! -= count;
  };
  for (let i = rank; i < rank + length; i++) give(i, width);
  for (let i = LOWEST, missing = riders; missing > 0 && i < RANKS; i++) {
    const count = hand[i]! < 4 ? Math.min(missing, hand[i]!) : 0;
    give(i, count);
    missing -= count;
  }
  scene.points[seat]! += xiFor(width);
  scene.standing = play;
  scene.owner = seat;
  if (!left[seat]) scene.places.push(seat);
}

/** The lowest cards first, as many of them as can go, and the smallest bomb in the end. */
function lead(hand: Holding): Form {
  let bomb = 0;
  for (let rank = LOWEST; rank < RANKS; rank++) {
    const count = hand[rank]!;
    if (count > 3 && (!bomb || count < hand[bomb]!)) bomb = rank;
    if (count === 0 || count > 3) continue;
    let length = 1;
    while (rank + length <= ACE && hand[rank + length]! > 0 && hand[rank + length]! < 4) length++;
    if (count === 1 && length > 4) return { width: 1, length, rank, riders: 0 };
    if (count === 3 && rank <= TWO && looseIn(hand) > 4) return { width: 3, length: 1, rank, riders: 2 };
    return { width: Math.min(count, 2), length: 1, rank, riders: 0 };
  }
  return { width: hand[bomb]!, length: 1, rank: bomb, riders: 0 };
}

const looseIn = (hand: Holding): number => hand.reduce((sum, count) => (count < 4 ? sum + count : sum), 0);

/** The lowest play that does it, pairs and triples torn last; a bomb where that is worth it. */
function answer(hand: Holding, standing: Form, scene: Scene, random: Random): Form | null {
  const { width, length, rank, riders } = standing;
  const fits = (low: number, spare: number): boolean => {
    for (let i = low; i < low + length; i++)
      if (hand[i]! > 3 || (length > 1 ? hand[i]! < width : hand[i] !== width + spare)) return false;
    return true;
  };
  const highest = length > 1 ? (width === 1 ? ACE : TWO) : width > 2 ? TWO : RANKS - 1;
  if (width < 4 && (!riders || looseIn(hand) >= width * length + riders))
    for (let spare = 0; spare < (length > 1 ? 1 : 4 - width); spare++)
      for (let low = rank + 1; low + length - 1 <= highest; low++)
        if (fits(low, spare)) return { width, length, rank: low, riders };
  return wantsBomb(scene, random) ? bombOn(hand, standing) : null;
}

function bombOn(hand: Holding, { width, rank }: Form): Form | null {
  let best = 0;
  for (let i = LOWEST; i < RANKS; i++) {
    const count = hand[i]!;
    const beats = count > 3 && (count > width || (count === width && i > rank));
    if (beats && (!best || count < hand[best]!)) best = i;
  }
  return best ? { width: hand[best]!, length: 1, rank: best, riders: 0 } : null;
}

/** For a rich trick, against somebody who is nearly out, and now and then for the lead. */
const wantsBomb = ({ pile, left }: Scene, random: Random): boolean =>
  pile >= 20 || left.some((count) => count > 0 && count <= 10) || random() < 0.5;
