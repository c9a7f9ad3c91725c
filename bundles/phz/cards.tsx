/** Cards at the zipai tables: in large print, since most of them are small there. */
import { Image, type Part } from "#bundles/kit/basics";
import { cardName } from "#bundles/kit/cards/names";
import { zipaiCards } from "#bundles/kit/cards/zipai";
import type { Picture } from "#engine";

const cards = zipaiCards(3, "B");

/** A card as it stands in a column, and the whole one. */
export const shortFace = (code: number): Picture | null => cards[`s${cardName(code)}`] ?? null;
export const wholeFace = (code: number): Picture | null => cards[cardName(code)] ?? null;

/** Of cards that lie on the table. */
export const LAID = { width: 40, height: 45, step: 36 } as const;

export const LaidCard = ({ code, ...node }: Part<{ code: number }>) => (
  <Image picture={shortFace(code)!} width={LAID.width} height={LAID.height} {...node} />
);

/** Cards that belong together, the first one on top. The node is the upper left corner. */
export const LaidGroup = ({ codes, ...node }: Part<{ codes: readonly number[] }>) => (
  <node {...node}>
    {codes.map((code, i) => (
      <LaidCard code={code} x={LAID.width / 2} y={-LAID.height / 2 - i * LAID.step} />
    ))}
  </node>
);
