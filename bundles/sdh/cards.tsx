/** Cards that show which of them are trumps. */

import { Image, type Piece } from "#bundles/kit/basics";
import { CARD, pokerFace } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { pointsSeal, trumpSeals } from "#bundles/kit/cards/trumps";
import { ChosenRing } from "#bundles/poker/rows";
import { ref, Sprite } from "#engine";
import { Mark, unmarked } from "#games/sandaha/rules/marks";
import { TrumpPoker } from "#games/sandaha/table/trump-poker";
import { pointsOf } from "#games/shared/poker/cards";

/** Below the suit in the corner: the next card leaves it free, and so does the row in front. */
const BELOW_SUIT = { x: 23 - CARD.width / 2, y: CARD.height / 2 - 99 };
/** Where no row lies in front there is room for a larger one, which smaller cards need. */
const IN_CORNER = { x: 29 - CARD.width / 2, y: 29 - CARD.height / 2, scale: 1.35 };

/** The next card leaves it free. */
const BESIDE_RANK = { x: 54 - CARD.width / 2, y: CARD.height / 2 - 20, scale: 0.9 };

const withSeal = (place: Piece) => (
  <node {...CARD}>
    <Sprite />
    <TrumpPoker face={(code) => pokerFace(unmarked(code))} seals={trumpSeals} ring={ref("ring")} />
    <node name="seal" {...place}>
      <Sprite sizeMode="picture" />
    </node>
    <ChosenRing />
  </node>
);

/** A card of a hand. */
export const trumpCard = withSeal(BELOW_SUIT);
/** A card of a play. */
export const playedTrump = withSeal(IN_CORNER);

/** A card that is only shown. */
const TrumpCard = ({
  code,
  tellsPoints = false,
  children,
  ...node
}: Piece<{ code: number; tellsPoints?: boolean }>) => (
  <PokerCard code={unmarked(code)} {...node}>
    {code >= Mark.TRUMP && (
      <Image picture={code & Mark.OWN ? trumpSeals.own : trumpSeals.trump} {...IN_CORNER} />
    )}
    {tellsPoints && pointsOf([unmarked(code)]) > 0 && <Image picture={pointsSeal} {...BESIDE_RANK} />}
    {children}
  </PokerCard>
);

/** Cards in a row that is no wider than this, from its left end. */
export const TrumpCards = ({
  codes,
  width,
  scale,
  step = 48,
  tellsPoints = false,
  ...node
}: Piece<{
  codes: readonly number[];
  width: number;
  scale: number;
  step?: number;
  /** Cards that count points are marked. */
  tellsPoints?: boolean;
}>) => {
  const card = CARD.width * scale;
  const distance = Math.min(step, (width - card) / Math.max(1, codes.length - 1));
  return (
    <node {...node}>
      {codes.map((code, i) => (
        <TrumpCard code={code} tellsPoints={tellsPoints} scale={scale} x={card / 2 + i * distance} />
      ))}
    </node>
  );
};
