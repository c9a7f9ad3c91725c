import { Fill, type Part } from "#bundles/kit/basics";
import { Lantern, River } from "#bundles/kit/scenery";
import { HallCenter } from "#client/hall/entries/hall-center";
import { Hall } from "#client/hall/hall";
import { TouchEffect } from "#client/hall/touch-effect";
import { Question } from "#client/online/question";
import { Layout, ref, Sprite } from "#engine";
import { BottomBar, GiftColumn, RoomButtons, TopBar } from "../bars";
import { Marquee } from "../marquee";
import { posterStyles } from "../posters";
import { sparks } from "../sparks";

/** Light on the water. */
const Glint = (props: Part) => <Fill height={2} color={0xffe9b4} opacity={64} {...props} />;

export default (
  <scene name="NewHall" width={1334} height={750}>
    <Hall />
    <Question />
    <River moonX={343} moonY={175} moonScale={0.52} boat={false} />
    <Glint x={-615} y={-232} width={66} />
    <Glint x={253} y={-224} width={120} />
    <Glint x={300} y={-248} width={70} />
    <Lantern x={-604} y={375} />
    <Lantern x={538} y={375} cord={74} size={44} />
    <Lantern x={595} y={375} cord={95} size={70} />
    <node name="middle" y={33} width={1334} height={440}>
      <Layout type="row" spacing={18} align="center" />
      <GiftColumn />
      <node name="center" width={1120} height={440}>
        <HallCenter styles={posterStyles} />
      </node>
    </node>
    <TopBar />
    <BottomBar />
    <RoomButtons />
    <Marquee />
    <node name="TouchEffect" zIndex={1000}>
      <TouchEffect spark={ref("spark")} pictures={sparks} />
      {/* Unseen, but there: so the pictures are drawn with the lobby and not under the first finger. */}
      <node name="spark" opacity={0}>
        <Sprite picture={sparks.mj_1!} sizeMode="picture" />
      </node>
    </node>
  </scene>
);
