/*
 * Builds the card of one gold level and connects its parts to the GoldRoomBtn component by node
 * path. The component gets two sets of sheets in the same level order, bright and darkened, so one
 * index fits both. Below the bar with the coin, two blocks share one place: base score and
 * players, or opening times. The times and the mark of the best level start inactive.
 */
import friends from "icon:game-icons/three-friends";
import { Image, Text } from "#bundles/kit/basics";
import { icons } from "#bundles/kit/icons";
import { NightBar, NightBox } from "#bundles/kit/night";
import { gold, ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { GoldRoomBtn } from "#client/hall/gold-room/gold-room-btn";
import { Question } from "#client/online/question";
import { Button, Label, Layout, picture, ref, Sprite } from "#engine";
import { farSheets, LEVEL, levelSheets } from "../levels";

const { width, height } = LEVEL;

const people = picture({
  width: 32,
  height: 32,
  draw: (pen) => pen.svg(friends, 0, 0, 32, 32, ink.light),
});

/**
 * Stretched from 60 by 60 to 238 by 402, so that it stands out 6 on each side of the card. Insets
 * of 26 keep the corners, of radius 24, from being distorted.
 */
const halo = picture({
  width: 60,
  height: 60,
  insets: 26,
  margin: 14,
  // The glow spreads beyond the box, which is what the margin of 14 is for.
  draw: (pen) =>
    pen.shadow({ blur: 6, color: "rgba(255, 217, 120, .9)" }, () =>
      pen.box(0, 0, 60, 60, { radius: 24, edge: gold, edgeWidth: 5 }),
    ),
});

/**
 * The box with the times reaches from -187 to -69: it covers the rows at -97 and -150, yet stays 6
 * below the coin bar.
 */
export default (
  <Image name="GoldRoomBtn" picture={levelSheets[0]!} width={width} height={height}>
    <Question />
    <Button onClick="onSelGoldGame" />
    <GoldRoomBtn
      bg={ref("", Sprite)}
      roomNameSp={levelSheets}
      farSheets={farSheets}
      txt_limit={ref("limit/text", Label)}
      txt_score={ref("open/score/text", Label)}
      txt_play={ref("open/play/text", Label)}
      nd_open={ref("open")}
      nd_kaifangNode={ref("kaifang")}
      lb_kaifangTimes={ref("kaifang/times")}
      nodeAnt={ref("best")}
    />
    <NightBar name="limit" y={-40} width={204} height={46}>
      <Image picture={icons.coin} x={-82} width={32} height={32} />
      <Text name="text" look="number" x={16} width={158} height={40} overflow="shrink" fontSize={27} />
    </NightBar>
    <node name="open">
      <node name="score" y={-97} width={width}>
        <Layout type="row" align="center" across="center" spacing={10} />
        <Text look="light" string="底分" fontSize={27} />
        <Text name="text" look="number" fontSize={29} />
      </node>
      <node name="play" y={-150} width={width}>
        <Layout type="row" align="center" across="center" spacing={6} />
        <Image picture={people} />
        <Text name="text" look="light" fontSize={27} />
      </node>
    </node>
    <NightBox name="kaifang" y={-128} width={width - 22} height={118} active={false}>
      <Text look="light" string="开启时间" fontSize={26} y={37} />
      <node name="times" y={-18} width={width - 22} height={72}>
        <Layout type="column" across="center" align="center" />
        <Text look="number" fontSize={26} />
      </node>
    </NightBox>
    <node name="best" active={false}>
      <Image name="halo" picture={halo} width={width + 12} height={height + 12} />
      <Seal text="荐" x={width / 2 - 16} y={height / 2 - 16} scale={1.4} />
    </node>
  </Image>
);
