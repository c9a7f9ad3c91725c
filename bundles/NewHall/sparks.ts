/** What flies up under the player's fingers: small tiles and cards of all the games. */
import { FACE, mahjongTiles } from "#bundles/kit/cards/mahjong";
import { cardName } from "#bundles/kit/cards/names";
import { pokerCards } from "#bundles/kit/cards/poker";
import { zipaiCards } from "#bundles/kit/cards/zipai";
import { type Atlas, atlas, type Pen, type Picture, type Recipe } from "#engine";

/**
 * All sparks are brought to this height, whatever they are drawn from.
 */
const HEIGHT = 58;

/**
 * Width and margin shrink by the same factor as the height, so the shape stays: a picture 116 high
 * is halved. The pen is scaled too, which lets `draw` go on in the measures of the full-sized
 * picture.
 */
const small = ({ width, height, margin = 0 }: Picture, draw: (pen: Pen) => void): Recipe => {
  const scale = HEIGHT / height;
  return {
    width: width * scale,
    height: HEIGHT,
    margin: margin * scale,
    draw: (pen) => pen.at({ scale }, () => draw(pen)),
  };
};

const body = mahjongTiles.Shown!;
const tile = (code: number): Recipe =>
  small(body, (pen) => {
    // The body comes first, or it would cover the face.
    body.recipe.draw(pen);
    // In the middle of the ivory, below which the back shows.
    const place = { x: (body.width - FACE.width) / 2, y: 3 };
    pen.at(place, () => mahjongTiles[code]!.recipe.draw(pen));
  });

const zipai = zipaiCards(3, "S");
/**
 * Takes the atlas first and the code later, so that the result can be handed to `map`.
 */
const card =
  (cards: Atlas, prefix = "") =>
  (code: number): Recipe => {
    const picture = cards[prefix + cardName(code)]!;
    return small(picture, picture.recipe.draw);
  };

/**
 * Counts from 1: the lobby scene asks for `mj_1`.
 */
const numbered = (name: string, recipes: readonly Recipe[]): [string, Recipe][] =>
  recipes.map((recipe, i) => [`${name}_${i + 1}`, recipe]);

export const sparks = atlas(
  Object.fromEntries([
    ...numbered("mj", [1, 5, 17, 25, 33, 65, 66].map(tile)),
    ...numbered("pk", [0x31, 0x2c, 0x1b, 0x07].map(card(pokerCards))),
    ...numbered("zp", [0x02, 0x07, 0x1a, 0x11].map(card(zipai, "s"))),
  ]),
);
