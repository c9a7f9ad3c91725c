/** Cards and tiles that are only shown: in a lobby's poster, a rule book, a list of results. */
import type { Element } from "#engine";
import { Image, type Part } from "../basics";
import { FACE, mahjongTiles } from "./mahjong";
import { cardName } from "./names";
import { pokerCards } from "./poker";
import { zipaiCards } from "./zipai";

const zipai = zipaiCards(3, "S");

/** A poker card by its code; 0 is a card's back. */
export const PokerCard = ({ code, ...props }: Part<{ code: number }>) => (
  <Image picture={pokerCards[cardName(code)]!} {...props} />
);

/** A zipai card by its code, short as in a player's hand or `whole`. */
export const ZipaiCard = ({ code, whole = false, ...props }: Part<{ code: number; whole?: boolean }>) => (
  <Image picture={zipai[(whole ? "" : "s") + cardName(code)]!} {...props} />
);

/** A mahjong tile by its code, standing before its owner or lying on the table; `turn` turns the face to another seat. */
export const MahjongTile = ({
  code,
  lying = false,
  turn = 0,
  children,
  ...node
}: Part<{ code: number; lying?: boolean; turn?: 0 | 90 | 180 | -90 }>) => {
  const across = turn === 90 || turn === -90;
  const body = lying ? (across ? "Fallen_1_1" : "Fallen_0_1") : "Erect_0_0";
  // A lying tile is seen at a slant: its face is as much lower as the table is.
  const low = lying ? 0.85 : 1;
  return (
    <Image picture={mahjongTiles[body]!} {...node}>
      <node y={lying ? 7 : -7} scaleY={low}>
        <Image picture={mahjongTiles[code]!} {...FACE} angle={turn} />
      </node>
      {children}
    </Image>
  );
};

/** Things spread like a hand of cards, `step` apart. */
export const Fan = ({ pieces, step, ...node }: Part<{ pieces: readonly Element[]; step: number }>) => (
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
