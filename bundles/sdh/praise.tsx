/** What bursts behind the words for a banker's great round. */
import { scatter } from "#bundles/game/effects/motions";
import { Image, type Piece } from "#bundles/kit/basics";
import { atlas, type Clip, ClipPlayer, type Recipe, type Stop, tween } from "#engine";

/**
 * A curled strip whose colours run from top to bottom over its full height. Path, size and height
 * of the fill belong together.
 */
const ribbon = (colors: readonly Stop[]): Recipe => ({
  width: 34,
  height: 92,
  draw: (pen) =>
    pen.path("M2 4 14 0C38 16 36 34 18 46 4 56 8 70 32 84L24 92C-6 78-6 54 10 42 24 30 22 18 2 4Z", {
      fill: colors,
      height: 92,
    }),
});

const spark = (color: string): Recipe => ({
  width: 30,
  height: 30,
  // Nearly white in the middle, the given colour at 0.4 of the radius, and clear at the rim, so
  // that no edge shows.
  draw: (pen) => pen.glow(15, 15, 15, 15, ["#fffbe6", [0.4, color], [1, "rgba(255, 208, 92, 0)"]]),
});

/**
 * The keys are what the lists of ribbons and stars below choose by.
 */
const pictures = atlas({
  red: ribbon([0xff8a72, 0xc93a2b]),
  gold: ribbon([0xffe9b0, 0xd99a35]),
  jade: ribbon([0x8fe0bd, 0x2b8f6e]),
  amber: spark("#ffc94d"),
  rose: spark("#ff7d66"),
  mint: spark("#7fe3bd"),
});

/** The pieces of each ring fly apart, those of the outer ones further. */
const apart =
  (reach: readonly number[], fall: number, seconds: number): Clip =>
  (node) =>
    node.children.flatMap((ring, i) => scatter(reach[i]!, fall, seconds)(ring));

/**
 * Turns each piece by 300 degrees. It lasts 1.3 seconds, as long as the flight of the ribbons.
 */
const flutter: Clip = (node) =>
  node.children.flatMap((ring) => ring.children.map((piece) => tween(piece).by(1.3, { angle: 300 })));

const RIBBONS = ["red", "gold", "jade"] as const;

/**
 * Two rings of 10 and 16 pieces, paired by order with the reaches 210 and 350: a further ring
 * needs a further reach. The colours take turns, and each piece is turned 70 degrees more than the
 * one before.
 */
export const Ribbons = (props: Piece) => (
  <node name="ribbons" active={false} {...props}>
    <ClipPlayer clips={{ burst: (node) => [apart([210, 350], 150, 1.3)(node), flutter(node)].flat() }} />
    {[10, 16].map((count) => (
      <node>
        {Array.from({ length: count }, (_, i) => (
          <Image picture={pictures[RIBBONS[i % 3]!]} angle={i * 70} />
        ))}
      </node>
    ))}
  </node>
);

/**
 * The order counts: the reaches of the fireworks, 150, 170 and 130, are matched to these by
 * position.
 */
const STARS = [
  { kind: "amber", x: -300, y: 120 },
  { kind: "rose", x: 280, y: 150 },
  { kind: "mint", x: 10, y: 190 },
] as const;

/**
 * All 18 sparks of a star begin on one spot, and only the burst spreads them.
 */
export const Fireworks = (props: Piece) => (
  <node name="fireworks" active={false} {...props}>
    <ClipPlayer clips={{ burst: apart([150, 170, 130], 20, 1.1) }} />
    {STARS.map(({ kind, ...place }) => (
      <node {...place}>
        {Array.from({ length: 18 }, () => (
          <Image picture={pictures[kind]} />
        ))}
      </node>
    ))}
  </node>
);
