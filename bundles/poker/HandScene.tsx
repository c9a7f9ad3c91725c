/*
 * Builds a sample poker table and named situations to show on it. Every entry of `samples`
 * receives the built scene, finds the card managers in it by node name, and puts them in a state
 * through `deal`; `slide` then adds touches where a sample needs them. The samples cut their cards
 * from `HAND`, so its order decides what each slice holds.
 */
import { Felt } from "#bundles/kit/felt";
import { GameTable } from "#client/table/game-table";
import { type Node, TouchInput } from "#engine";
import { BIG_JOKER, faceOf, groupByRank, pack52, SMALL_JOKER } from "#games/shared/poker/cards";
import { RecorderPlace } from "#games/shared/poker/table/card-recorder";
import type { Grouping } from "#games/shared/poker/table/hand-groups";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { Recorder } from "./recorder";
import { OwnHand, PlayedCards, ShownHand } from "./rows";

/** The recorder's button asks the table. */
export const hosts = [GameTable];

/** What poker tables do with cards; the samples show it. */
export default (
  <scene name="HandScene" width={1280} height={720}>
    <Felt title="跑得快" />
    <ShownHand seat={1} anchorX={1} x={475} y={176} />
    <ShownHand seat={2} anchorX={0} x={-475} y={176} />
    <PlayedCards seat={0} y={-60} />
    <PlayedCards seat={1} anchorX={1} x={475} y={52} />
    <PlayedCards seat={2} anchorX={0} x={-475} y={52} />
    <OwnHand />
    <Recorder />
  </scene>
);

const HAND = [0x3d, 0x2d, 0x2c, 0x1b, 0x2a, 0x3a, 0x09, 0x18, 0x27, 0x36, 0x05, 0x14, 0x24, 0x33, 0x4e, 0x4f];

/** Equal ranks, the most first. */
const columnsOf: Grouping = (codes) =>
  [...groupByRank(codes, faceOf).values()]
    .sort((a, b) => b.length - a.length)
    .map((cards) => ({
      cards,
      name: cards.length > 1 ? `${cards.length}张` : "",
      mood: cards.length > 4 ? "gold" : cards.length > 3 ? "red" : cards.length > 2 ? "jade" : "night",
    }));

const deal = (scene: Node, seat: number, codes: readonly number[]): PokerHandCardManager => {
  // The lookup is by name and seat, so a second `deal` to the same seat reaches the same manager
  // and keeps the settings made between the two.
  const hand = scene.need(`HandCardManager${seat}`, PokerHandCardManager);
  hand.data = codes;
  return hand;
};

/** A finger on the player's hand, from place to place. */
const slide = ({ node }: PokerHandCardManager, scene: Node, ...places: readonly [x: number, y: number][]) => {
  // Places are in the hand's own coordinates, while the touch wants world points. At least one
  // place is needed, for the start; no end of the touch follows, so the sample stays in
  // mid-gesture.
  const finger = new TouchInput(() => scene);
  const points = places.map(([x, y]) => node.toWorld({ x, y }));
  finger.start(1, points[0]!);
  for (const point of points) finger.move(1, point);
};

export const samples = {
  chosen: (scene: Node) => {
    const hand = deal(scene, 0, HAND);
    hand.limitHandCards((code) => code !== 0x3d);
    hand.setCheckHandCards([0x18, 0x27, 0x36, 0x05, 0x14]);
  },
  slid: (scene: Node) => slide(deal(scene, 0, HAND), scene, [-80, 0], [200, 0]),
  pulled: (scene: Node) => {
    const hand = deal(scene, 0, HAND);
    hand.enabledOutCard = true;
    hand.setCheckHandCards([0x4e, 0x3d]);
    slide(hand, scene, [-80, 0], [120, 20], [120, 200]);
  },
  twoRows: (scene: Node) => {
    // The empty deal gives access to the manager, so the row length is set before the cards come:
    // 16 + 16 + 14 = 46, two rows of 23.
    deal(scene, 0, []).rowLength = 23;
    deal(scene, 0, [...HAND, ...HAND, ...HAND.slice(2)]);
  },
  columns: (scene: Node) => {
    const hand = deal(scene, 0, []);
    Object.assign(hand, { inColumns: true, cardSpace: 99, groups: columnsOf });
    // The slices hold 0x18 three times; with 0x08, 0x28 and 0x38 that makes six of a rank, which
    // `columnsOf` names "6张" in gold.
    deal(scene, 0, [...HAND.slice(4), ...HAND, ...HAND.slice(0, 12), 0x08, 0x28, 0x38]);
    hand.setCheckHandCards([0x18, 0x18, 0x18, 0x08, 0x28, 0x38]);
  },
  groups: (scene: Node) => {
    const hand = deal(scene, 0, []);
    Object.assign(hand, { groups: columnsOf, rowLength: 23 });
    deal(scene, 0, [...HAND, ...HAND, ...HAND.slice(2)]);
    hand.setCheckHandCards([0x18, 0x18, 0x18, 0x05]);
  },
  recorder: (scene: Node) => {
    deal(scene, 0, HAND);
    const recorder = scene.need("GameCountCard", RecorderPlace);
    // `Recorder` starts inactive, so its node is switched on before it is filled.
    recorder.node.active = true;
    recorder.show([...pack52(), SMALL_JOKER, BIG_JOKER], HAND);
    recorder.slide(true);
  },
  replay: (scene: Node) => {
    // The place in the list is the seat: 7, 16 and 10 cards in hand.
    for (const [seat, cards] of [HAND.slice(9), HAND, HAND.slice(6)].entries()) deal(scene, seat, cards);
    for (const [seat, cards] of [HAND.slice(4, 6), HAND.slice(0, 4), HAND].entries())
      scene.need(`OutCardManager${seat}`, PokerOutCardManager).outCard(cards);
  },
};
