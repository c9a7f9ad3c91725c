/*
 * Lays out the mahjong table as one tree of nodes, 1280 by 720. The parts that run the game come
 * from the game's own modules and are given drawing functions here, so rules and looks stay apart:
 * `Laid` draws a tile on the table, `Held` one in the hand, and the rest come from the effects and
 * choices. Parts reach each other through `ref` with node names and relative paths, which makes
 * names and nesting part of how the scene works. Much starts inactive and waits for a part to
 * switch it on.
 */
import eyes from "icon:fluent-emoji-flat/eyes";
import { GainLayer } from "#bundles/game/results/gains";
import { TableFrame } from "#bundles/game/table";
import { FAR, Image, Text } from "#bundles/kit/basics";
import { FACE, mahjongTiles } from "#bundles/kit/cards/mahjong";
import { MahjongTile } from "#bundles/kit/cards/shown";
import { MahjongDesk } from "#bundles/kit/felt";
import { Glow } from "#bundles/kit/festive";
import { iconPicture, icons } from "#bundles/kit/icons";
import { Call } from "#bundles/kit/moves";
import { NightBox } from "#bundles/kit/night";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned, XWidget } from "#client/framework/x-widget";
import { TimeClock } from "#client/table/time-clock";
import { ClipPlayer, picture, ref, Sprite } from "#engine";
import { MIDDLE } from "#games/mahjong/rules/table-view";
import { MjCalls } from "#games/mahjong/table/calls";
import { ChoiceBar } from "#games/mahjong/table/choice-bar";
import { MjDice } from "#games/mahjong/table/dice";
import {
  MjBirds,
  MjChoices,
  MjDrawn,
  MjLastDiscard,
  MjShownTiles,
  MjThrown,
  MjWaiting,
  MjWays,
} from "#games/mahjong/table/drawings";
import { GoldRain } from "#games/mahjong/table/gold-rain";
import type { LaidTile } from "#games/mahjong/table/laid-tiles";
import { MahjongTable } from "#games/mahjong/table/mahjong-table";
import { OwnHand } from "#games/mahjong/table/own-hand";
import { OwnRow } from "#games/mahjong/table/own-row";
import { TableTiles } from "#games/mahjong/table/table-tiles";
import { TallTable } from "#games/mahjong/table/tall-table";
import { DeskByView } from "#games/mahjong/table/view";
import { bodies } from "../bodies";
import { ChoiceButtons, WaitingTiles, Ways } from "../choices";
import {
  Birds,
  Dice,
  DrawnTile,
  Giver,
  LastDiscard,
  SeatMarks,
  ShownHand,
  ThrownTile,
  TurnedUp,
  Wildcards,
  WildMark,
} from "../effects";
import results from "../results";

/** A tile on the table. */
const Laid = ({ key, code, seat, state, view, face, giver, isWild, hasWon, ...place }: LaidTile) => {
  // What is left in `place` is narrowed to these six fields, which are then passed on one by one,
  // so that nothing else a `LaidTile` may carry ends up on the picture.
  const { x, y, scaleX, scaleY, skewX, zIndex } = place;
  // The body depends on view, state and seat together, and `bodies` needs an entry for each
  // combination that occurs: the `!` merely quiets the compiler. A tile without `face` is drawn as
  // its body alone, with neither wild mark nor giver, since both hang on the face. A giver of 0
  // draws no mark. The key becomes the node's name, as in "discards0.0.24", by which the table
  // test finds a tile.
  return (
    <Image
      name={key}
      picture={bodies[view][`${state}.${seat}`]!}
      x={x}
      y={y}
      scaleX={scaleX}
      scaleY={scaleY}
      skewX={skewX}
      zIndex={zIndex}
    >
      {hasWon && <Glow width={240} height={280} opacity={150} />}
      {face && (
        <node {...face}>
          <Image picture={mahjongTiles[code]!} {...FACE} />
          {isWild && <WildMark y={34} />}
          {giver > 0 && <Giver seat={giver} />}
        </node>
      )}
    </Image>
  );
};

/** A tile in the player's hand. */
const Held = (code: number) => (
  <MahjongTile code={code} pose="held">
    <WildMark name="wild" y={29} active={false} />
    <Image name="ting1" picture={mahjongTiles.icon_ting2!} y={74} active={false} />
    <Image name="ting2" picture={mahjongTiles.icon_ting3!} y={74} active={false} />
    <Image name="back" picture={mahjongTiles.ErectBack!} active={false} />
  </MahjongTile>
);

/** The lower edge of the screen, from which the player's own row grows. */
const EDGE = -354;

/** Points from the middle to whose turn it is. */
const side = picture({
  width: 76,
  height: 8,
  // A bar with slanted ends: the long edge takes the full width of 76, the short one runs from 8
  // to 68 and is 60 long.
  draw: (pen) => pen.path("M0 8 8 0H68L76 8Z", { fill: 0xff7a4d }),
});
/**
 * By seat: below, right, above, left. The picture is used as drawn above, mirrored below and
 * turned at the sides. The numbers fit the box named "middle", 124 by 92: 42 and half the bar's 8
 * make 46, half the height, and 58 + 4 = 62 is half the width. At the sides the bar shrinks to 76
 * × 0.8, about 61, to suit the shorter edge. If the box changes, these have to change too.
 */
const SIDES = [
  { y: -42, angle: 0, scaleY: -1 },
  { x: 58, angle: 90, scaleX: 0.8 },
  { y: 42 },
  { x: -58, angle: -90, scaleX: 0.8 },
];

/**
 * Four of these lie on top of each other in the middle box, one for each seat, and differ in name,
 * `pos` and the place of the ring. Two texts are called "time" and are told apart by their path,
 * as the second is inside "alarm". Both "alarm" and "face" start hidden, and the sprite in "face"
 * starts without a picture.
 */
const Clock = ({ seat }: { seat: number }) => (
  <node name={`TimeClock${seat}`}>
    <TimeClock pos={seat} />
    <node name="face" active={false}>
      <Sprite />
    </node>
    <node name="ring" width={76} height={8} {...SIDES[seat]}>
      <Sprite picture={side} />
    </node>
    <ClipPlayer />
    <Text name="time" look="number" fontSize={42} color={0xffd978} y={14} />
    <node name="alarm" active={false}>
      <Text name="time" look="number" fontSize={48} bold color={0xff5a3c} y={14} />
    </node>
  </node>
);

export { samples } from "../samples";

/**
 * The index becomes part of the node's name, "words0" to "words4", so the order matters. The first
 * four follow the seats as in `SIDES`: below, right, above, left. The fifth belongs to none of
 * them and is near the middle.
 */
const WORDS = [{ y: -148 }, { x: 330, y: 70 }, { y: 190 }, { x: -330, y: 70 }, { y: 40 }];

/**
 * `TallTable` sorts the nodes into groups by name, so a node renamed below must be renamed there
 * too. "ownRow" has its origin at `EDGE`, and its children take that back: "laid" at 354 ends up
 * at 0, and "hand" at -290 + 354 = 64 ends up at -290. That way the row can grow from the lower
 * edge while its tiles keep their places at normal size. "ground" reaches far beyond the screen
 * and lies behind the rest; the tiles and the hand both refer to it.
 */
export default (
  <scene name="MJ" width={1280} height={720}>
    <MahjongTable viewIcon={iconPicture(eyes)} />
    <SceneDialogs prefabs={[results]} />
    <TallTable
      felt={["Background", "tiles", "last"].map((name) => ref(name))}
      above={["middle", "turnedUp", "wild", "dice", "birds", "lastTile", "calls"].map((name) => ref(name))}
      below={["ownRow", "drawn", "waits", "choices", "late"].map((name) => ref(name))}
      beside={["Player1", "Player3", "Free1", "Free3", "thrown"].map((name) => ref(name))}
      own={ref("Player0")}
    />
    <node name="ground" width={FAR} height={FAR} zIndex={-1} />
    <TableFrame
      desk={(cloth) => (
        <node name="desk">
          <DeskByView />
          <MahjongDesk name="deep" cloth={cloth} />
          <MahjongDesk name="flat" cloth={cloth} flat />
        </node>
      )}
      seats={["own", "right", "topRight", "left"]}
      marks={<SeatMarks />}
      turn={{ y: -110 }}
    >
      <NightBox name="middle" width={124} height={92} {...MIDDLE} active={false}>
        {SIDES.map((_, seat) => (
          <Clock seat={seat} />
        ))}
        <Text name="left" look="lightQuiet" y={-24} />
      </NightBox>
      <node name="tiles">
        <TableTiles
          tile={Laid}
          ownRow={ref("../ownRow/laid")}
          last={ref("../last", MjLastDiscard)}
          ground={ref("../ground")}
        />
      </node>
      <node name="last">
        <MjLastDiscard draw={LastDiscard} />
      </node>
      <node name="thrown">
        <MjThrown draw={ThrownTile} />
      </node>
      <node name="turnedUp" x={MIDDLE.x + 88} y={MIDDLE.y}>
        <MjShownTiles draw={TurnedUp} />
      </node>
      <node name="wild" x={MIDDLE.x - 98} y={MIDDLE.y}>
        <MjShownTiles draw={Wildcards} />
      </node>
      <node name="dice" y={-60}>
        <MjDice draw={Dice} />
      </node>
      <node name="birds" {...MIDDLE}>
        <MjBirds draw={Birds} />
      </node>
      <node name="lastTile" x={MIDDLE.x + 88} y={MIDDLE.y}>
        <MjShownTiles draw={TurnedUp} />
      </node>
      {/* Where the buttons are for who has something to choose. */}
      <Text name="late" look="lightQuiet" outline={0x0b2a25} outlineWidth={3} x={330} y={-158} />
      <Text name="othersThink" look="light" string="等待其他玩家起手胡" y={-30} active={false} />
      <node name="ownRow" y={EDGE}>
        <OwnRow />
        <node name="laid" y={-EDGE} />
        <node name="hand" y={-290 - EDGE} width={1160} height={176}>
          <OwnHand tile={Held} ground={ref("../../ground")} />
        </node>
      </node>
      <node name="drawn" x={430} y={-130}>
        <MjDrawn draw={DrawnTile} />
      </node>
      <node name="waits" x={-478} y={-172}>
        <MjWaiting draw={WaitingTiles} />
      </node>
      <node name="choices" y={-187}>
        <XWidget config={pinned({ right: 12 })} />
        <ChoiceBar buttons={ref("buttons", MjChoices)} ways={ref("ways", MjWays)} />
        <node name="buttons">
          <MjChoices draw={ChoiceButtons} />
        </node>
        <node name="ways" y={108}>
          <MjWays draw={Ways} />
        </node>
      </node>
      <node name="shownHand">
        <MjShownTiles draw={ShownHand} />
      </node>
      <node name="calls">
        <MjCalls />
        {WORDS.map((place, seat) => (
          <Call name={`words${seat}`} great active={false} {...place} />
        ))}
      </node>
      <node name="goldRain">
        <GoldRain coin={<Image picture={icons.coin} />} />
      </node>
      <GainLayer name="payments" takesTaps={false} />
    </TableFrame>
  </scene>
);
