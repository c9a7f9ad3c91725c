import { Image, type Piece } from "#bundles/kit/basics";
import { DROP_MARGIN, gold, moods, shadows } from "#bundles/kit/theme";
import { fonts, type Paint, type Picture, picture } from "#engine";

/** Letters with a thick outline that throws a shadow. */
function word(
  text: string,
  size: number,
  look: { fill: Paint; outline: number; outlineWidth: number },
): Picture {
  const spacing = size / 40;
  const [width, height] = [text.length * (size + spacing), size * 1.2];
  const draw = { font: fonts.brush, size, spacing, ...look };
  return picture({
    width,
    height,
    margin: DROP_MARGIN,
    draw: (pen) => {
      // The letters' own shadow would dim their outline.
      const outline = { ...draw, fill: look.outline };
      pen.shadow(shadows.drop, () => pen.text(text, width / 2, height / 2, outline));
      pen.text(text, width / 2, height / 2, draw);
    },
  });
}

const seal = picture({
  width: 60,
  height: 88,
  margin: 4,
  draw: (pen) => {
    pen.box(0, 0, 60, 88, { radius: 9, fill: moods.red.fill, edge: 0xffe2a0 });
    for (const [i, character] of [..."湘韵"].entries())
      pen.text(character, 30, 26 + 38 * i, { font: fonts.brush, size: 34, fill: 0xfff6df });
  },
});

const MAKER_SIZE = 96;
/** Three characters are as large as the moon allows; more share the room. */
const NAME = { size: 158, width: 500 };
const GAP = { name: 36, seal: 20 };

/** An edition's title in brush strokes: who makes the game, its name in gold, and the seal of the house. */
export const Logo = ({ title, ...node }: Piece<{ title: string }>) => {
  const [maker, name] = [title.slice(0, 2), title.slice(2)];
  const parts = {
    maker: word(maker, MAKER_SIZE, { fill: 0xfff6df, outline: 0x0b4336, outlineWidth: 16 }),
    name: word(name, Math.min(NAME.size, NAME.width / name.length), {
      fill: gold,
      outline: 0x7a1a10,
      outlineWidth: 22,
    }),
  };
  const end = (parts.maker.width + GAP.name + parts.name.width + GAP.seal + seal.width) / 2;
  return (
    <node {...node}>
      <Image picture={parts.maker} x={parts.maker.width / 2 - end} y={-6} />
      <Image picture={parts.name} x={end - seal.width - GAP.seal - parts.name.width / 2} />
      <Image picture={seal} x={end - seal.width / 2} y={68} angle={-8} />
    </node>
  );
};
