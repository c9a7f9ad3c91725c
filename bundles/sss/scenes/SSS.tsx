/*
 * Lays out a card table for up to six seats and offers states of it to look at. The scene supplies
 * positions, pictures and drawing functions, and the table components from `#games/sss` are
 * attached to its nodes. Each sample is a function that takes the finished scene: most only build
 * a room on it, while the last two build a compared round and then change single parts. Those
 * parts are found by node name, so a node such as `words` or `special` can't be renamed without
 * changing the samples too.
 */
import { OwnClock, operation, TableFrame } from "#bundles/game/table";
import { FAR, Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Stamp } from "#bundles/kit/marks";
import { Call } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { drawArranger, HAND, handLayout } from "#bundles/sss/arranger";
import { drawSpecial, drawSums, Pile } from "#bundles/sss/pile";
import { arranging, compared, filling, picking, waiting } from "#bundles/sss/samples";
import { pinned, XWidget } from "#client/framework/x-widget";
import { TimeClock } from "#client/table/time-clock";
import { Button, Label, type Node, picture, ref } from "#engine";
import { cardsOf } from "#games/sss/rules/fixtures";
import { SSSLogicType } from "#games/sss/rules/rows";
import { SSSArranger } from "#games/sss/table/arranger";
import { MatchClock } from "#games/sss/table/match-clock";
import { faceDown, SSSPile } from "#games/sss/table/pile";
import { SSSShots } from "#games/sss/table/shots";
import { SSSSpecial } from "#games/sss/table/special-hand";
import { SSSGameTable } from "#games/sss/table/sss-game-table";
import { SSSSums } from "#games/sss/table/sums";

/** Where the hands lie, from the player's own on around the table, each beside its seat. */
const PILES = [
  { y: -226, scale: 1.15, side: { bottom: 18 } },
  { x: 364, y: -72, side: { right: 162 } },
  { x: 364, y: 142, side: { right: 162 } },
  { y: 148, side: {} },
  { x: -364, y: 142, side: { left: 162 } },
  { x: -364, y: -72, side: { left: 162 } },
];
/**
 * In the same order as `PILES`, since both are indexed by seat: 0 is the player's own at the
 * bottom, and the numbers go on counterclockwise, so 1 is at the lower right and 3 at the top.
 */
const SEATS = ["bottom", "lowerRight", "right", "top", "left", "lowerLeft"] as const;

const bullet = picture({
  width: 26,
  height: 8,
  // A radius of 4 is half the height, which makes both ends fully round.
  draw: (pen) => pen.box(0, 0, 26, 8, { radius: 4, fill: [0xffe9a8, 0xd98a1f] }),
});
const hole = picture({
  width: 44,
  height: 44,
  draw: (pen) => {
    // Five cracks, all starting from the centre at 22, 22.
    pen.path("M22 22 6 10M22 22 38 8M22 22 40 30M22 22 24 42M22 22 4 32", { edge: 0xffffff, edgeWidth: 2 });
    // Drawn after the cracks, so that the disc covers the point where they meet.
    pen.circle(22, 22, 9, { fill: 0x1b1b1b, edge: 0x5a5a5a, edgeWidth: 2 });
  },
});

const Buttons = () => (
  <>
    <ActionButton mood="red" text="开始" width={164} height={76} {...operation("start")} />
    <OwnClock />
  </>
);

/**
 * A pile's seat number is its position in `PILES`; `side` goes to the widget that pins it to the
 * screen's edges, the rest to the pile itself. The stamp, the match clock, the words and the
 * arranger start inactive and must be switched on by whoever shows them. Inside the arranger, the
 * wide button for `onGround` comes before the hand, so that the cards lie over it.
 */
export default (
  <scene name="SSS" width={1280} height={720}>
    <SSSGameTable />
    <TableFrame
      seats={SEATS}
      chatY={-340}
      moves={<Buttons />}
      movesY={-28}
      turn={{ x: 350, y: 348 }}
      gains={{ clearOfCards: true }}
      marks={<Stamp name="won" text="胜" fontSize={48} active={false} />}
    >
      <Text name="pool" look="light" y={22} />
      {PILES.map(({ side, ...place }, seat) => (
        <Pile seat={seat} {...place}>
          <XWidget config={pinned(side)} />
        </Pile>
      ))}
      <node name="sums" x={352} y={-272} width={300} height={166}>
        <SSSSums draw={drawSums} />
        <XWidget config={pinned({ bottom: 6 })} />
      </node>
      <Text name="matchClock" look="number" align="left" x={-606} y={272} active={false}>
        <MatchClock />
        <XWidget config={pinned({ left: 34, top: 74 })} />
      </Text>
      <node name="shots">
        <SSSShots bullet={<Image picture={bullet} />} hole={<Image picture={hole} />} />
      </node>
      <node name="special" y={96}>
        <SSSSpecial draw={drawSpecial} />
      </node>
      <Call name="words" great y={-34} active={false} />
      <node name="arranger" active={false}>
        <SSSArranger draw={drawArranger} hand={ref("hand")} handLayout={handLayout} />
        <node width={FAR} height={FAR}>
          <Button press="none" onClick="onGround" />
        </node>
        <node name="hand" {...HAND} />
        <node y={320} width={10} height={10}>
          <Text look="call" string="理牌" fontSize={50} x={130} />
          <Dial x={226} width={64}>
            <TimeClock pos={0} />
          </Dial>
        </node>
      </node>
    </TableFrame>
  </scene>
);

/**
 * The numbers are players and seed. `arranging` and `picking` share both and so show the same
 * cards, as do `four`, `faceDown` and `special`, which start from one round.
 */
export const samples = {
  arranging: arranging(4, 1),
  picking: picking(4, 1),
  byHand: arranging(6, 2, true),
  filling: filling(3, 5),
  waiting: waiting(4, 3),
  two: compared(2, 4),
  four: compared(4, 5),
  six: compared(6, 6),
  /** Special hands wait for the others; the winners are about to be told. */
  faceDown: (scene: Node) => {
    // Has to come first: it fills the whole table, and the lines below replace parts of what it
    // shows.
    compared(4, 5)(scene);
    // Three straights of 5, 5 and 3 cards make up the 13 of a hand. The type belongs to the hand
    // as a whole, so every row carries the same one.
    const rows = ["A♠ K♦ Q♠ J♠ 10♠", "9♥ 8♥ 7♣ 6♥ 5♥", "4♣ 3♦ 2♠"].map((cards) => ({
      cards: cardsOf(cards),
      cardsType: SSSLogicType.SAN_SHUN_ZI,
    }));
    // The second argument is true for the player's own pile alone. The piles of the other seats
    // stay as the comparison left them.
    for (const seat of [0, 2]) scene.need(`Pile${seat}`, SSSPile).show(faceDown(rows, seat === 0));
    // These are places in the scene, not chairs: bottom, right, top and left. The stamps are
    // inactive in the scene, so each has to be switched on.
    for (const seat of [0, 2, 3, 4]) scene.need(`Player${seat}/won`).active = true;
  },
  special: (scene: Node) => {
    compared(4, 5)(scene);
    // The node is inactive in the scene, so setting the text alone would show nothing.
    const words = scene.need("words", Label);
    words.string = "三顺子";
    words.node.active = true;
    const rows = ["A♠ K♦ Q♠ J♠ 10♠", "9♥ 8♥ 7♣ 6♥ 5♥", "4♣ 3♦ 2♠"].map(cardsOf);
    scene.need("special", SSSSpecial).show({ rows, marked: [], words: "", great: true, lit: null });
  },
};
