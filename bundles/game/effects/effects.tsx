/** Everything that players show each other at a table: what it looks like, how it moves and sounds, how long it's seen. */
import banana from "icon:fluent-emoji-flat/banana";
import bubble from "icon:fluent-emoji-flat/bubbles";
import bucket from "icon:fluent-emoji-flat/bucket";
import beers from "icon:fluent-emoji-flat/clinking-beer-mugs";
import coin from "icon:fluent-emoji-flat/coin";
import egg from "icon:fluent-emoji-flat/egg";
import feather from "icon:fluent-emoji-flat/feather";
import fish from "icon:fluent-emoji-flat/fish";
import gorilla from "icon:fluent-emoji-flat/gorilla";
import ice from "icon:fluent-emoji-flat/ice";
import kiss from "icon:fluent-emoji-flat/kiss-mark";
import pie from "icon:fluent-emoji-flat/pie";
import heart from "icon:fluent-emoji-flat/red-heart";
import riceBall from "icon:fluent-emoji-flat/rice-ball";
import rooster from "icon:fluent-emoji-flat/rooster";
import cake from "icon:fluent-emoji-flat/shortcake";
import sparkles from "icon:fluent-emoji-flat/sparkles";
import tomato from "icon:fluent-emoji-flat/tomato";
import melon from "icon:fluent-emoji-flat/watermelon";
import { Image } from "#bundles/kit/basics";
import { type CharmName, charm } from "#bundles/kit/charms";
import { emoji } from "#bundles/kit/emoji";
import { iconPicture } from "#bundles/kit/icons";
import type { Effect, Effects, Luck, Throw } from "#client/table/social/effect-node";
import { type Clip, type Picture, type Prefab, picture } from "#engine";
import { GameType, PropNo } from "#protocol/const";
import { backs, bomb, smoke, splash } from "./drawings";
import { hop, riffle, scatter, stream, sway, swell, together, turn } from "./motions";

/** A picture with small pieces on it, which its clip sends flying. */
const look = (picture: Picture, piece?: Picture, pieces = 7): Prefab => (
  <Image picture={picture}>{piece && Array.from({ length: pieces }, () => <Image picture={piece} />)}</Image>
);
/**
 * For the thing itself, both on its button and, in several throws, as the picture that moves.
 */
const icon = (svg: string): Picture => iconPicture(svg, 92);
/**
 * For the pieces that fly off a throw, of which there are seven unless a number is given.
 */
const small = (svg: string): Picture => iconPicture(svg, 34);
/**
 * For the pieces that stream past a charm, where they are larger than those of a throw.
 */
const large = (svg: string): Picture => iconPicture(svg, 52);

/**
 * A pair for Object.fromEntries. The key names the face and also finds its emoji, so a new face
 * needs a drawing under the same key. There are no pieces here, so scatter or stream would have
 * nothing to move. The clips in use end within 0.8 seconds, which leaves a short rest before the
 * second is over.
 */
const face = (key: string, clip: Clip): [string, Effect] => [
  key,
  { look: look(emoji[key]!), clip, seconds: 1 },
];

/**
 * A string is taken as the source of an icon and drawn at 92, while a finished picture, such as
 * the ball of the bomb, is used as it is. The effect is spread last and brings look, clip, sound
 * and perhaps a name. At 1.1 seconds a throw outlasts the 0.8 that its longest clips take.
 */
const thrown = (thing: string | Picture, effect: Omit<Effect, "seconds"> & { name?: string }): Throw => ({
  icon: typeof thing === "string" ? icon(thing) : thing,
  seconds: 1.1,
  ...effect,
});

/** Food bursts where it lands. */
const food = (thing: string, color: number): Throw =>
  thrown(thing, {
    look: look(splash(color, 130), splash(color, 26)),
    clip: scatter(80, 40),
    sound: "hudong/hudong_egg",
  });

/**
 * The name of the charm is used three times: for the icon, for the large drawing at 190, and for
 * the sound, so that "caishen" asks for pray/pray_caishen. A new charm therefore needs a sound of
 * that name. The clips contain a stream, which repeats without end, so how long the effect lasts
 * has to come from the seconds and not from the clip.
 */
const luck = (drawing: CharmName, piece: Picture, seconds: number, text: string, clip: Clip): Luck => ({
  icon: picture(charm(drawing)),
  look: look(picture(charm(drawing, 190)), piece, 9),
  clip,
  seconds,
  text,
  sound: `pray/pray_${drawing}`,
});

/**
 * The seconds go to the clip as well, which fits in whole rounds of 0.7: 2.1 gives three, 2.8
 * gives four, and 2.4 gives three with 0.3 of rest at the end. Less than 0.7 would leave no round
 * at all. The twelve backs part into six on either side.
 */
const shuffle = (back: Picture, seconds: number, sound: string): Effect => ({
  look: (
    <node>
      {Array.from({ length: 12 }, () => (
        <Image picture={back} />
      ))}
    </node>
  ),
  clip: riffle(seconds),
  seconds,
  sound: `pray/${sound}`,
});

/**
 * Throws are found by number, luck by the number of its prop, and shuffles by the type of game, so
 * a key must not change without those who look it up. Joined clips get along because scatter and
 * stream move the pieces, while sway, swell, hop and turn move the thing that carries them. The
 * tomato takes the common look of food and then replaces its sound. Faces listed with
 * Object.entries begin with 10 to 16, as JavaScript puts keys that are whole numbers first and
 * "01" is not one.
 */
export const effects: Effects = {
  faces: Object.fromEntries([
    face("01", together(sway({ x: 7 }, 5), swell(1.15))),
    face("02", swell(1.25, 3)),
    face("03", sway({ y: 5 }, 4)),
    face("04", sway({ angle: 20 }, 3)),
    face("05", together(turn(-360), swell(1.25))),
    face("06", hop(26, 2)),
    face("07", sway({ angle: 12 }, 1)),
    face("08", turn(180)),
    face("09", swell(1.2)),
    face("10", hop(30, 1)),
    face("11", together(sway({ x: 4 }, 7), swell(1.3))),
    face("12", sway({ y: 8, angle: 6 }, 1)),
    face("13", sway({ y: -9 }, 2)),
    face("14", sway({ angle: 14 }, 4)),
    face("15", sway({ angle: -16 }, 1)),
    face("16", together(swell(1.3, 2), sway({ angle: 8 }, 2))),
  ]),

  throws: {
    0: thrown(kiss, {
      name: "飞吻",
      look: look(icon(kiss), small(heart)),
      clip: together(swell(1.5), scatter(90, -30)),
      sound: "hudong/prop1",
    }),
    1: { ...food(tomato, 0xd8382a), name: "西红柿", sound: "hudong/prop2" },
    2: thrown(rooster, {
      name: "捉鸡",
      look: look(icon(rooster), small(feather)),
      clip: together(hop(40, 3), scatter(90, 30)),
      sound: "hudong/prop3",
    }),
    3: thrown(bomb.ball!, {
      name: "炸弹",
      look: look(bomb.blast!, bomb.spark!, 9),
      clip: together(swell(1.15, 1, 0.5), scatter(130, 20)),
      sound: "hudong/prop4",
    }),
    4: thrown(beers, {
      name: "干杯",
      look: look(iconPicture(beers, 120), small(bubble)),
      clip: together(sway({ angle: 14 }, 2), scatter(100, 30)),
      sound: "hudong/prop5",
    }),
    5: thrown(bucket, {
      name: "冰桶",
      look: look(icon(bucket), small(ice), 9),
      clip: together(turn(150, 0.3), scatter(90, 60)),
      sound: "hudong/prop6",
    }),
    6: thrown(gorilla, {
      name: "猩猩",
      look: look(iconPicture(gorilla, 130), smoke),
      clip: together(swell(1.25, 3), scatter(110)),
      sound: "hudong/prop7",
    }),
    7: food(egg, 0xffc533),
    8: food(cake, 0xfff1dc),
    9: food(pie, 0xe9a94c),
    10: food(melon, 0xe8474c),
    11: food(banana, 0xffe27a),
    12: food(riceBall, 0xffffff),
    13: food(fish, 0x7fb8d6),
  },

  luck: {
    [PropNo.ePorppray0]: luck(
      "xishou",
      large(bubble),
      3.5,
      "搓手去霉，财运亨通！",
      together(sway({ x: 26, angle: 8 }, 6, 3.2), stream(260, 240)),
    ),
    [PropNo.ePorppray1]: luck(
      "caishen",
      large(coin),
      3,
      "财神驾到，财运滚滚！",
      together(hop(20, 3), stream(-320, 420, 1)),
    ),
    [PropNo.ePorppray2]: luck("shaoxiang", smoke, 3, "焚香一柱，求财财到！", stream(280, 90, 1.8)),
    [PropNo.ePorppray3]: luck(
      "chouqian",
      large(sparkles),
      3.5,
      "有求必应，心诚则灵！",
      together(sway({ angle: 14 }, 8, 1.8), stream(200, 320)),
    ),
  },

  shuffles: {
    [GameType.MAHJONG]: shuffle(backs.tile!, 2.1, "mjxipai"),
    [GameType.POKER]: shuffle(backs.poker!, 2.8, "pukexipai"),
    [GameType.ZIPAI]: shuffle(backs.zipai!, 2.4, "zipaixipai"),
  },
};
