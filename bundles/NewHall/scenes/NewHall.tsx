/*
 * Puts the lobby together in layers: the view of the river, moon and lanterns in the upper right
 * corner, the gifts and posters, the bars, the news, and the touch effect over everything. The
 * middle is pinned between the two bars, and in its row "center" takes whatever width the gifts
 * leave, which is the wall the posters are then hung on. HallCenter gets all poster styles at
 * once.
 */
import { riverViews } from "#bundles/hall/views";
import { Lantern, Moon } from "#bundles/kit/scenery";
import { Background } from "#client/framework/background";
import { pinned, XWidget } from "#client/framework/x-widget";
import { HallDoor } from "#client/hall/bars/hall-door";
import { HallCenter } from "#client/hall/entries/hall-center";
import { Hall } from "#client/hall/hall";
import { HallView } from "#client/hall/hall-view";
import { UserGold } from "#client/hall/players/user-gold";
import { TouchEffect } from "#client/hall/touch-effect";
import { Question } from "#client/online/question";
import { Layout, type Node, ref, Sprite } from "#engine";
import { BottomBar, GiftColumn, TopBar } from "../bars";
import { HallNews, Marquee, Outage } from "../marquee";
import { posterStyles } from "../posters";
import { sparks } from "../sparks";

export default (
  <scene name="NewHall" width={1334} height={750}>
    <Hall />
    <Question />
    <node name="view">
      <Background grounds={riverViews} />
      <HallView />
    </node>
    <node name="evening">
      <XWidget config={pinned({ top: 0, right: 0 })} />
      <Moon x={-176} y={-76} scale={0.5} />
      <Lantern x={-98} cord={22} size={40} />
      <Lantern x={-46} cord={36} size={58} />
    </node>
    <node name="middle">
      <XWidget config={pinned({ top: 118, bottom: 122, left: 26, right: 26 })} />
      <Layout type="row" spacing={18} grow={ref("center")} />
      <GiftColumn />
      <node name="center">
        <HallCenter styles={posterStyles} />
      </node>
    </node>
    <TopBar />
    <BottomBar />
    <HallNews />
    <Marquee />
    <Outage />
    <node name="TouchEffect" zIndex={1000}>
      <TouchEffect spark={ref("spark")} pictures={sparks} />
      {/* Unseen, but there: so the pictures are drawn with the lobby and not under the first finger. */}
      <node name="spark" opacity={0}>
        <Sprite picture={sparks.mj_1!} sizeMode="picture" />
      </node>
    </node>
  </scene>
);

/** With a way to every dialog that there will be. */
export const samples = {
  // Shows the fullest lobby, to see whether everything still fits when nothing is hidden.
  full: (scene: Node) => {
    // A HallDoor sits on the entry it belongs to, so its node is the whole icon or button.
    for (const door of scene.componentsBelow(HallDoor)) door.node.active = true;
    // These two have no HallDoor of their own, so they are switched on by path.
    for (const name of ["middle/gifts", "top/share"]) scene.need(name).active = true;
    for (const money of scene.componentsBelow(UserGold)) money.plus!.active = true;
  },
};
