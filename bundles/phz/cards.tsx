/** Cards at the zipai tables, as the player likes them. */
import { Image, type Piece } from "#bundles/kit/basics";
import { cardName } from "#bundles/kit/cards/names";
import { zipaiCards } from "#bundles/kit/cards/zipai";
import { type Atlas, director, type Picture } from "#engine";
import { cardLook } from "#games/shared/zipai/table/card-look";

type Print = Parameters<typeof zipaiCards>[1];
const packs = new Map<string, Atlas>();

function packOf(design: number, print: Print): Atlas {
  const key = `${design}${print}`;
  if (!packs.has(key)) packs.set(key, zipaiCards(design, print));
  return packs.get(key)!;
}

/** Penghu has a look of its own. */
const hasOwnLook = () => director.scene?.name === "PHZ";
const design = () => (hasOwnLook() ? 0 : cardLook.design);
const print = (): Print => (cardLook.isSmallPrint && !hasOwnLook() ? "S" : "B");

/** A card as it stands in a column, and the whole one. */
export const shortFace = (code: number): Picture | null =>
  packOf(design(), print())[`s${cardName(code)}`] ?? null;
export const wholeFace = (code: number): Picture | null => packOf(design(), print())[cardName(code)] ?? null;

/** Cards that lie on the table are small: their print is always large. */
export const LAID = { width: 40, height: 45, step: 36 } as const;

export const LaidCard = ({ code, ...node }: Piece<{ code: number }>) => (
  <Image
    picture={packOf(design(), "B")[`s${cardName(code)}`]!}
    width={LAID.width}
    height={LAID.height}
    {...node}
  />
);

/**
 * Cards that belong together, the first one on top. The node is the upper left corner. At Penghu everybody sees which of
 * them was taken.
 */
export const LaidGroup = ({
  codes,
  taken,
  ...node
}: Piece<{ codes: readonly number[]; taken?: number | undefined }>) => {
  const marked = taken !== undefined && hasOwnLook() ? codes.indexOf(taken) : -1;
  return (
    <node {...node}>
      {codes.map((code, i) => (
        <LaidCard
          code={code}
          x={LAID.width / 2}
          y={-LAID.height / 2 - i * LAID.step}
          {...(i === marked && { color: 0xb9b3a4 })}
        />
      ))}
    </node>
  );
};
