/*
 * Draws the loading indicator: a ring around a spade, with a line of progress text beneath.
 * Loading gets the mask and the whole animated group by reference.
 */
import spade from "icon:game-icons/spades";
import { Text } from "#bundles/kit/basics";
import { Curtain } from "#bundles/kit/dialogs";
import { NightBar } from "#bundles/kit/night";
import { Ring } from "#bundles/kit/values";
import { Loading } from "#client/framework/dialogs/loading";
import { Layout, picture, ref, Sprite } from "#engine";

const figure = picture({
  width: 44,
  height: 44,
  draw: (pen) => pen.svg(spade, 0, 0, 44, 44, 0xffe9b0),
});

/**
 * The closing bracket belongs to the number's text, so whatever rewrites the number has to write
 * the bracket again.
 */
export default (
  <node name="Loading">
    <Loading touch={ref("mask")} percent={ref("Ani")} />
    <Curtain />
    <node name="Ani">
      <Ring name="circle" />
      <node name="taoxin">
        <Sprite picture={figure} />
      </node>
      <NightBar name="layout" y={-84}>
        <Layout type="row" fit="content" padding={{ left: 26, right: 26 }} />
        <Text name="label" look="light" string="游戏正在加载中(" />
        <Text name="number" look="light" string="0%)" />
      </NightBar>
    </node>
  </node>
);
