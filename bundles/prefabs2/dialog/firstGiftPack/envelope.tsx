/** A red envelope, as large as the screen allows, with what is in it. */
import { AwardCard, priceOf } from "#bundles/hall/thing";
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { EMBER, Rays } from "#bundles/kit/festive";
import { Stamp } from "#bundles/kit/marks";
import { CloseButton } from "#bundles/kit/paper";
import { DROP_MARGIN, gold, moods, shadows } from "#bundles/kit/theme";
import { fonts, Layout, picture } from "#engine";
import type { PackOffer } from "#protocol/bodies/economy";

/**
 * Offsets in the envelope are reckoned from the middle with these four. The flap lies at (590 -
 * 150) / 2 = 220, flush with the upper edge, and the seal at 295 - 150 + 8 = 153, close to the tip
 * of the flap.
 */
const WIDTH = 1040;
const HEIGHT = 590;
const FLAP = 150;
const SEAL = 84;

/**
 * Drawn as a small square and stretched to the full envelope. The insets of 52 hold the round
 * corners of radius 28, so that only the 36 in the middle stretch.
 */
const BODY = { width: 140, insets: 52 } as const;
const body = picture({
  width: BODY.width,
  height: BODY.width,
  insets: BODY.insets,
  margin: DROP_MARGIN,
  draw: (pen) => {
    const { width, insets } = BODY;
    // The colours change between 52/140 and 88/140, about 0.37 and 0.63, which is just the part
    // that stretches. The borders keep one colour each, so the run stays smooth at full size.
    const fill = [[insets / width, 0xd8402a] as const, [1 - insets / width, 0xa92417] as const];
    pen.shadow(shadows.drop, () =>
      pen.box(0, 0, width, width, { radius: 28, fill, edge: 0xf0bd5c, edgeWidth: 5 }),
    );
    pen.box(11, 11, width - 22, width - 22, { radius: 19, edge: "rgba(255, 226, 160, .55)" });
  },
});

const flap = picture({
  width: WIDTH,
  height: FLAP,
  margin: DROP_MARGIN,
  draw: (pen) => {
    // T mirrors the control point of the first curve, from 332.8 to 707.2, so both halves meet
    // evenly at the tip, 144 down.
    const fold = `M3 26Q${WIDTH * 0.32} ${FLAP - 6} ${WIDTH / 2} ${FLAP - 6}T${WIDTH - 3} 26`;
    // Has no starting point of its own: it goes on where the fold ends and leads back to its
    // beginning. Joined they make one closed shape to fill; drawn alone, it needs the M put before
    // it below.
    const top = `Q${WIDTH - 3} 3 ${WIDTH - 26} 3H26Q3 3 3 26`;
    pen.shadow(shadows.drop, () => pen.path(fold + top, { height: FLAP, fill: [0xf47a50, 0xd4402a] }));
    // The edges come after the fill, or it would cover their inner half.
    pen.path(fold, { edge: 0xf0bd5c, edgeWidth: 4 });
    pen.path(`M${WIDTH - 3} 26${top}`, { edge: 0xf0bd5c, edgeWidth: 5 });
  },
});

const seal = picture({
  width: SEAL,
  height: SEAL,
  margin: DROP_MARGIN,
  draw: (pen) => {
    const middle = SEAL / 2;
    pen.shadow(shadows.drop, () =>
      pen.circle(middle, middle, middle, { fill: gold, edge: gold[0], edgeWidth: 4 }),
    );
    pen.circle(middle, middle, middle - 8, { edge: gold[2] });
    pen.text("福", middle, middle + 1, { font: fonts.brush, size: 48, fill: moods.red.edge });
  },
});

/** Each thing in the envelope, and room for the sign between two. */
const EACH = 208;
const GAP = 36;

/** `words` are what the pack says for itself; a number among them is written large. */
export const Envelope = ({
  title,
  words,
  note,
  offer: { award_info, product, count = 1 },
}: {
  title: string;
  words: readonly (string | number)[];
  note: string;
  offer: PackOffer;
}) => {
  // Three awards take 3 * 244 - 36 = 696 and stand at -244, 0 and 244, each plus sign 122 to the
  // left of its card. Four take 940 and still fit into 950; five take 1184 and shrink to about
  // 0.8. Further down, a missing `count` means 1 and offers the button, while 0 puts the stamp
  // there. Without a currency_id the button carries plain words and no price.
  const row = award_info.length * (EACH + GAP) - GAP;
  return (
    <node name="content" y={-12}>
      <Rays color={EMBER} y={40} opacity={170} />
      <Image picture={body} width={WIDTH} height={HEIGHT} />
      <Image picture={flap} y={(HEIGHT - FLAP) / 2} />
      <Image picture={seal} y={HEIGHT / 2 - FLAP + 8} />
      <Text look="shout" string={title} spacing={12} y={HEIGHT / 2 - 12} />
      <node name="gifts" y={-2} scale={Math.min(1, (WIDTH - 90) / row)}>
        {award_info.map((award, i) => (
          <node x={i * (EACH + GAP) + (EACH - row) / 2}>
            <AwardCard award={award} />
            {i > 0 && <Text string="+" bold fontSize={52} color={gold[0]} x={-(EACH + GAP) / 2} />}
          </node>
        ))}
      </node>
      <node name="words" height={64} y={-152}>
        <Layout type="row" fit="content" spacing={10} />
        {words.map((part) =>
          typeof part === "number" ? (
            <Text
              string={String(part)}
              bold
              fontSize={56}
              color={0xffe28a}
              outline={0x7a1a10}
              outlineWidth={4}
            />
          ) : (
            <Text look="light" fontSize={27} string={part} />
          ),
        )}
      </node>
      {count > 0 ? (
        <ActionButton
          name="buy"
          {...(product.currency_id ? priceOf(product) : { text: "立即购买" })}
          width={300}
          height={80}
          y={-230}
          onClick="onBtnBuy"
        />
      ) : (
        <Stamp text="已购买" y={-228} />
      )}
      <Text look="light" string={note} fontSize={22} opacity={220} y={-HEIGHT / 2 - 32} />
      <CloseButton name="close" x={WIDTH / 2 - 12} y={HEIGHT / 2 - 12} onClick="onBtnClose" />
    </node>
  );
};
