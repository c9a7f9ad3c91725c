/** What players keep in their bag, throw at one another and pray with. */
import bento from "icon:fluent-emoji-flat/bento-box";
import bomb from "icon:fluent-emoji-flat/bomb";
import champagne from "icon:fluent-emoji-flat/bottle-with-popping-cork";
import beers from "icon:fluent-emoji-flat/clinking-beer-mugs";
import comet from "icon:fluent-emoji-flat/comet";
import crown from "icon:fluent-emoji-flat/crown";
import dagger from "icon:fluent-emoji-flat/dagger";
import egg from "icon:fluent-emoji-flat/egg";
import eye from "icon:fluent-emoji-flat/eye";
import star from "icon:fluent-emoji-flat/glowing-star";
import kiss from "icon:fluent-emoji-flat/kiss-mark";
import liar from "icon:fluent-emoji-flat/lying-face";
import rose from "icon:fluent-emoji-flat/rose";
import inLove from "icon:fluent-emoji-flat/smiling-face-with-heart-eyes";
import sandal from "icon:fluent-emoji-flat/thong-sandal";
import thumb from "icon:fluent-emoji-flat/thumbs-up";
import { charm } from "#bundles/kit/charms";
import { drawEnamel, type EnamelName } from "#bundles/kit/enamel";
import { gold, type MoodName, moods } from "#bundles/kit/theme";
import { atlas, type Recipe } from "#engine";

/**
 * The month cards are laid out with plain numbers that fit this size, so they don't follow when it
 * changes.
 */
const SIZE = 96;
const icon = (svg: string): Recipe => ({
  width: SIZE,
  height: SIZE,
  // Fills the whole square from corner to corner, with no margin set for anything that would reach
  // past it.
  draw: (pen) => pen.svg(svg, 0, 0, SIZE, SIZE),
});

/**
 * Does for the enamel drawings what `icon` does for the imported ones, in the same square, so that
 * both kinds can stand side by side at one scale.
 */
const drawn = (name: EnamelName): Recipe => ({
  width: SIZE,
  height: SIZE,
  draw: (pen) => drawEnamel(pen, name, 0, 0, SIZE),
});

/** A month card: a plate with a sign on it. */
const monthCard = (mood: MoodName, sign: string): Recipe => ({
  width: SIZE,
  height: SIZE,
  // The plate goes first, or it would hide the sign. Both are centred in the 96: the plate leaves
  // 3 at the sides and 13 above and below, the sign 24 all round.
  draw: (pen) => {
    pen.box(3, 13, 90, 70, { radius: 12, fill: moods[mood].fill, edge: gold[1], edgeWidth: 5 });
    pen.svg(sign, 24, 24, 48, 48);
  },
});

/**
 * The keys are the names of the pictures, so a drawing can be swapped freely while its key has to
 * stay. Several things share a source with other pictures, such as the phone and the gift, which
 * are enamel used elsewhere too. The charms bring whole recipes of their own and so don't depend
 * on the size set here.
 */
export default atlas({
  jipaiqi: drawn("abacus"),
  kanpaiqi: icon(eye),
  choujiang: drawn("ticket"),
  shouji: drawn("phone"),
  lipin50: drawn("gift"),
  lipin100: icon(bento),
  lijiu: icon(champagne),
  se: icon(inLove),
  feidao: icon(dagger),
  pao: icon(comet),
  weixin: drawn("speech"),
  xia: icon(liar),
  zan: icon(thumb),
  jidan: icon(egg),
  zui: icon(kiss),
  pijiu: icon(beers),
  hua: icon(rose),
  tuoxie: icon(sandal),
  zhadan: icon(bomb),
  xishou: charm("xishou"),
  caishen: charm("caishen"),
  shaoxiang: charm("shaoxiang"),
  chouqian: charm("chouqian"),
  xipai: drawn("cards"),
  yueka1: monthCard("jade", star),
  yueka2: monthCard("red", crown),
});
