/** Cards and tiles that are only shown: in a lobby's poster, a rule book, a list of results. */
import type { Element } from "#engine";
import { Image, type Piece } from "../basics";
import { FACE, mahjongTiles } from "./mahjong";
import { cardName } from "./names";
import { pokerCards } from "./poker";
import { zipaiCards } from "./zipai";

const zipai = zipaiCards(3, "S");

/** A poker card by its code; 0 is a card's back. */
export const PokerCard = ({ code, ...props }: Piece<{ code: number }>) => (
  <Image picture={pokerCards[cardName(code)]!} {...props} />
);

/** A zipai card by its code, short as in a player's hand or `whole`. */
export const ZipaiCard = ({ code, whole = false, ...props }: Piece<{ code: number; whole?: boolean }>) => (
  <Image picture={zipai[(whole ? "" : "s") + cardName(code)]!} {...props} />
);

/** Which side of its thickness a tile shows, how far that moves the face from the middle, and how low the face looks. */
const POSES = {
  shown: { body: "Shown", y: 5, low: 1 },
  held: { body: "Erect_0_0", y: -7, low: 1 },
  lying: { body: "Fallen_0_1", y: 7, low: 0.85 },
} as const;

/**
 * A mahjong tile by its code: before somebody who only looks at it, `held` by its owner with the back above the face,
 * or `lying` on the table, which is seen at a slant. `turn` turns the face of a lying one to another seat.
 */
export const MahjongTile = ({
  code,
  pose = "shown",
  turn = 0,
  children,
  ...node
}: Piece<{ code: number; pose?: keyof typeof POSES; turn?: 0 | 90 | 180 | -90 }>) => {
  const { body, y, low } = POSES[pose];
  const across = turn === 90 || turn === -90;
  return (
    <Image picture={mahjongTiles[across ? "Fallen_1_1" : body]!} {...node}>
      <node y={y} scaleY={low}>
        <Image picture={mahjongTiles[code]!} {...FACE} angle={turn} />
      </node>
      {children}
    </Image>
  );
};

/** Things spread like a hand of cards, `step` apart. */
export const Fan = ({ pieces, step, ...node }: Piece<{ pieces: readonly Element[]; step: number }>) => (
  <node {...node}>
    {pieces.map((piece, i) => {
      const side = i - (pieces.length - 1) / 2;
      return (
        <node x={side * step} y={-side * side * step * 0.16} angle={-side * 14}>
          {piece}
        </node>
      );
    })}
  </node>
);
