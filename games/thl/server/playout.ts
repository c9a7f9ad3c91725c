import { pointsOf } from "../../shared/poker/cards";
import { rankOf } from "../../shared/poker/ranks";
import type { companyOf } from "../../shared/poker/rules/sides";
import { type CardLayerData, canPlay, dealGroups, THLLogicType as Kind, playable } from "../rules/groups";
import { type THLOptions, tongHuaOf } from "../rules/room";
import { xiOf } from "../rules/scoring";

/** A group with what it brings. */
export interface Piece {
  group: CardLayerData;
  points: number;
  xi: number;
}

const pieceOf = (group: CardLayerData, room: THLOptions): Piece => ({
  group,
  points: group.cards.length * pointsOf([group.cards[0]!]),
  xi: xiOf(group, room),
});

/** A hand in groups, weakest first. */
export const piecesOf = (cards: readonly number[], room: THLOptions): Piece[] =>
  playable(dealGroups(cards, tongHuaOf(room))).map((group) => pieceOf(group, room));

/** The same for a hand that is only imagined, and much faster: the suits of what is no tong hua don't matter. */
export function imagine(cards: readonly number[], room: THLOptions): Piece[] {
  const least = tongHuaOf(room);
  const counts = new Uint8Array(0x40);
  for (const card of cards) counts[card]!++;
  const groups: CardLayerData[] = [];
  for (let face = 1; face <= 13; face++) {
    const value = rankOf(face);
    let rest = 0;
    for (let color = 0; color < 0x40; color += 0x10) {
      const size = counts[color + face]!;
      if (size < least) rest += size;
      else groups.push({ id: 0, type: Kind.TONG_HUA, cards: Array(size).fill(face), value, color });
    }
    const type = Math.min(rest, Kind.BOMB);
    if (rest) groups.push({ id: 0, type, cards: Array(rest).fill(face), value, color: 0 });
  }
  return playable(groups).map((group) => pieceOf(group, room));
}

/** A round in the middle, as somebody imagines it. Lists go by seat. */
export interface Scene {
  hands: Piece[][];
  seat: number;
  owner: number;
  standing: CardLayerData | undefined;
  /** the points in the trick */
  pile: number;
  /** what each has by now, 喜分 too */
  counts: number[];
  /** who is out */
  places: number[];
}

/** The seat to act plays a group of its hand, or passes. Whoever has won the trick leads. */
export function move(scene: Scene, play: Piece | undefined, company: ReturnType<typeof companyOf>): void {
  const { hands, seat, counts, places } = scene;
  if (play) {
    hands[seat] = hands[seat]!.filter((piece) => piece !== play);
    scene.pile += play.points;
    counts[seat]! += play.xi;
    scene.standing = play.group;
    scene.owner = seat;
    if (!hands[seat].length) places.push(seat);
  }
  const { owner } = scene;
  const isOver = company.isOver(places);
  const after = (from: number) => (from + 1) % hands.length;
  let next = after(seat);
  while (next !== owner && !hands[next]!.length) next = after(next);
  if (isOver || next === owner) {
    counts[owner]! += scene.pile;
    scene.pile = 0;
    scene.standing = undefined;
    const partner = company.partnerOf(owner);
    if (!hands[owner]!.length && partner !== undefined && hands[partner]!.length) next = partner;
    while (!isOver && !hands[next]!.length) next = after(next);
  }
  scene.seat = next;
}

/** Plays the round to its end: everybody plays the weakest group that they can, and leaves a partner's trick alone. */
export function playOut(scene: Scene, company: ReturnType<typeof companyOf>): void {
  while (!company.isOver(scene.places)) {
    const { hands, seat, standing, owner } = scene;
    const isOurs = standing && company.partnerOf(seat) === owner;
    const play = isOurs ? undefined : hands[seat]!.find(({ group }) => canPlay(group, standing));
    move(scene, play, company);
  }
}
