/** What is seen on the mahjong table for a moment, or points at something. */
import { Image, type Piece, Text, Veil } from "#bundles/kit/basics";
import { mahjongTiles } from "#bundles/kit/cards/mahjong";
import { MahjongTile } from "#bundles/kit/cards/shown";
import { Glow } from "#bundles/kit/festive";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { SOFT_MARGIN, shadows } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { atlas, ClipPlayer, director, type Node, type Recipe, tween, type Vec2 } from "#engine";
import { bodySize } from "#games/mahjong/rules/placement";
import type { Thrown } from "#games/mahjong/table/drawings";
import type { LaidTile } from "#games/mahjong/table/laid-tiles";
import { MahjongTable } from "#games/mahjong/table/mahjong-table";
import type { Bird } from "#games/mahjong/table/result";
import { MahjongSubGame } from "#protocol/const";

const ORANGE = 0xff7a4d;

/** There wildcards are 耗子. */
const SHANXI: readonly number[] = [MahjongSubGame.SXTDHMJ, MahjongSubGame.SXKDDMJ];

// --- the last discard ---

const last = atlas({
  pointer: {
    width: 26,
    height: 22,
    draw: (pen) => pen.path("M2 2H24L13 20Z", { fill: ORANGE, edge: 0xfff1c9, edgeWidth: 2 }),
  },
  frame: {
    width: 60,
    height: 60,
    insets: 24,
    draw: (pen) => pen.box(0, 0, 60, 60, { radius: 12, edge: ORANGE, edgeWidth: 8 }),
  },
});

/** From the owner's side, where no other discard lies yet. */
const POINTERS = [
  { y: -44, angle: 180 },
  { x: 44, angle: -90 },
  { y: 44, angle: 0 },
  { x: -44, angle: 90 },
];

export const LastDiscard = ({ seat, state, view, x, y, scaleX, scaleY, skewX }: LaidTile) => (
  <node x={x} y={y}>
    <Image
      picture={last.frame}
      {...bodySize(seat, state, view)}
      scaleX={scaleX}
      scaleY={scaleY}
      skewX={skewX}
    />
    <Image picture={last.pointer} {...POINTERS[seat]} />
  </node>
);

/** On a tile of a meld: points to who gave it, as the owner of the meld sees them. */
const GIVERS: Readonly<Record<number, { x?: number; y?: number; angle: number }>> = {
  1: { x: 26, angle: 90 },
  2: { y: 39, angle: 180 },
  3: { x: -26, angle: -90 },
};

export const Giver = ({ seat }: { seat: number }) => (
  <Image name="source" picture={last.pointer} scale={1.3} {...GIVERS[seat]} />
);

// --- dice ---

const DIE = 56;
/** Where the eyes are, from the middle: 1 is a quarter of the die. */
const EYES: readonly (readonly (readonly [x: number, y: number])[])[] = (() => {
  const middle = [[0, 0]] as const;
  const two = [
    [-1, -1],
    [1, 1],
  ] as const;
  const four = [...two, [-1, 1], [1, -1]] as const;
  const sides = [
    [-1, 0],
    [1, 0],
  ] as const;
  return [middle, two, [...middle, ...two], four, [...middle, ...four], [...four, ...sides]];
})();

const die = (eyes: (typeof EYES)[number]): Recipe => ({
  width: DIE,
  height: DIE,
  margin: SOFT_MARGIN,
  draw: (pen) => {
    pen.shadow(shadows.soft, () =>
      pen.box(0, 0, DIE, DIE, { radius: 12, fill: [0xffffff, 0xefe6cf], edge: 0xcbb98a, edgeWidth: 2 }),
    );
    for (const [x, y] of eyes)
      pen.circle(DIE / 2 + x * 14, DIE / 2 + y * 14, eyes.length === 1 ? 10 : 6, {
        // One and four are red, as everywhere in China.
        fill: eyes.length === 1 || eyes.length === 4 ? 0xc42a1c : 0x1d2b28,
      });
  },
});
const dice = atlas(Object.fromEntries(EYES.map((eyes, i) => [i + 1, die(eyes)])));

/** Thrown from the player's side, they turn until they lie. */
const thrown = (turns: number) => (node: Node) => {
  const { x, y } = node;
  return tween(node)
    .set({ x: x * 3, y: y - 170, angle: turns * 360, scale: 1.5 })
    .to(0.55, { x, y, angle: turns * 12, scale: 1 }, "quadOut");
};

export const Dice = (points: readonly number[]) => (
  <node>
    {points.map((eyes, i) => (
      <Image picture={dice[eyes]!} x={(i - (points.length - 1) / 2) * 66}>
        <ClipPlayer clips={{ appear: thrown(i % 2 ? -2 : 2) }} />
      </Image>
    ))}
  </node>
);

// --- birds ---

/** They are turned up one after another. */
const turnedUp = (place: number) => (node: Node) => {
  const { scaleX } = node;
  return tween(node)
    .set({ scaleX: 0 })
    .delay(0.1 + place * 0.12)
    .to(0.18, { scaleX }, "backOut");
};

/** The clock's place is free then, and as much of the felt around it as no discard needs. */
const BIRDS = { width: 316, height: 100, tile: 66 };

export const Birds = (birds: readonly Bird[]) => {
  const step = Math.min(BIRDS.tile, (BIRDS.width - 72) / birds.length);
  return (
    <NightBox width={84 + birds.length * step} height={BIRDS.height}>
      <Text look="light" string={`${birds[0]!.name}牌`} x={-birds.length * (step / 2)} />
      {birds.map(({ tile, hit }, i) => (
        <MahjongTile
          code={tile}
          scale={(0.7 * step) / BIRDS.tile}
          x={(i - (birds.length - 1) / 2) * step + 30}
          opacity={hit ? 255 : 120}
        >
          {hit && <Seal text="中" x={30} y={40} scale={1.3} />}
          <ClipPlayer clips={{ appear: turnedUp(i) }} />
        </MahjongTile>
      ))}
    </NightBox>
  );
};

// --- tiles that everybody is to see ---

/** Large over the middle first, which lies so far from here, then beside the clock. */
const settles = (middle: Vec2, large: number, begins: number) => (node: Node) => {
  const { x, y, scale } = node;
  return tween(node)
    .set({ x: x + middle.x, y: y + middle.y, scale: 0 })
    .delay(begins)
    .to(0.25, { scale: large }, "backOut")
    .delay(1.2)
    .to(0.3, { x, y, scale }, "quadInOut");
};

/** What an opened gang has turned up, and the last tile for whoever has asked for it. */
export const TurnedUp = (codes: readonly number[]) => (
  <node scale={0.5}>
    <ClipPlayer clips={{ appear: settles({ x: -130, y: -20 }, 1.2, 0) }} />
    {codes.map((code, i) => (
      <MahjongTile code={code} x={84 * i} />
    ))}
  </node>
);

/** Between the words of those at the sides and the player's own, and no wider than the felt. */
const SHOWN = { y: -42, step: 66, widest: 820 };

const comesAndGoes = (node: Node) =>
  tween(node).set({ opacity: 0 }).to(0.2, { opacity: 255 }).delay(1.35).to(0.2, { opacity: 0 });

/** The table darkens for a hand that somebody shows, and what is called is read above it. */
export const ShownHand = (codes: readonly number[]) => {
  const step = Math.min(SHOWN.step, SHOWN.widest / codes.length);
  return (
    <node>
      <ClipPlayer clips={{ appear: comesAndGoes }} />
      <Veil opacity={185} />
      {codes.map((code, i) => (
        <MahjongTile
          code={code}
          scale={(0.72 * step) / SHOWN.step}
          x={(i - (codes.length - 1) / 2) * step}
          y={SHOWN.y}
        />
      ))}
    </node>
  );
};

/** What counts as any other tile in this round. It appears when the dice have gone. */
export const Wildcards = (codes: readonly number[]) => (
  <node scale={codes.length > 1 ? 0.5 : 0.7}>
    <ClipPlayer clips={{ appear: settles({ x: 98 + 70 * (codes.length - 1), y: -20 }, 1.5, 0.3) }} />
    {codes.map((code, i) => (
      <MahjongTile code={code} x={-92 * i}>
        <WildMark y={40} />
      </MahjongTile>
    ))}
  </node>
);

// --- discards ---

/** Comes out of the hand. */
const flies = (node: Node) => {
  const { scale } = node;
  return tween(node)
    .set({ scale: scale * 0.3 })
    .to(0.2, { scale }, "backOut");
};

/** Between a portrait and the tiles of its seat. */
const THROWN = [{}, { x: 466, y: 176 }, { x: 424, y: 296 }, { x: -466, y: 176 }];

export const ThrownTile = ({ seat, tile, isWild }: Thrown) => (
  <MahjongTile code={tile} scale={0.72} {...THROWN[seat]}>
    {isWild && <WildMark y={40} />}
    <ClipPlayer clips={{ appear: flies }} />
  </MahjongTile>
);

/** Turned over above the player's hand; light falls on the tile that wins. */
const turns = (node: Node) => {
  const { y, scaleX } = node;
  return tween(node)
    .set({ y: y - 60, scaleX: 0 })
    .to(0.25, { y, scaleX }, "backOut");
};
const lights = (node: Node) => tween(node).set({ opacity: 0 }).delay(0.3).to(0.15, { opacity: 255 });

export const DrawnTile = ({ tile, wins }: { tile: number; wins: boolean }) => (
  <node>
    {wins && (
      <Glow width={260}>
        <ClipPlayer clips={{ appear: lights }} />
      </Glow>
    )}
    <MahjongTile code={tile} scale={1.3}>
      <ClipPlayer clips={{ appear: turns }} />
    </MahjongTile>
  </node>
);

/** On a tile that counts as any other: what the game at this table calls it. */
export const WildMark = (props: Piece) => {
  const room = director.scene?.find("", MahjongTable)?.roomInfo?.roomInfo;
  const name = room && SHANXI.includes(room.sub_type) ? "icon_hao" : "icon_lai";
  return <Image picture={mahjongTiles[name]!} x={-22} {...props} />;
};

// --- seats ---

/** On every portrait: what its player has staked, or shown for points, and that their hand waits. */
export const SeatMarks = () => (
  <>
    <Tag name="told" mood="amber" height={34} y={-32} active={false} />
    <Seal name="waits" text="听" x={-38} y={-10} active={false} />
  </>
);
