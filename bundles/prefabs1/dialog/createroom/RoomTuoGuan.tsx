/*
 * Shows a grid of times to choose from. RoomTuoGuan gets the ListView, whose template is the one
 * Tab named "row". Five tabs of 104 with gaps of 4 take 536 of the 540 in width.
 */
import { Tab } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { RoomTuoGuan } from "#client/rules/room-tuo-guan";
import { ListView, Mask, type Node, ref } from "#engine";

export default (
  <node name="RoomTuoGuan">
    <RoomTuoGuan list={ref("content/list", ListView)} />
    <Curtain onClick="close" />
    <DialogFrame name="content" title="托管时间" width={640} height={420} onClose="close">
      <node name="list" width={540} height={288} y={-14}>
        <Mask />
        <ListView template={ref("row")} columns={5} spacing={4} />
        <Tab name="row" width={104} onClick="onSelTime" />
      </node>
    </DialogFrame>
  </node>
);

export const samples = {
  // From 15 to 300 in steps of 15 makes 20 times with both ends counted, four rows of five; 60 is
  // the fourth.
  chosen: (node: Node) =>
    node.need("", RoomTuoGuan).setData({ key: "auto_time", least: 15, most: 300, step: 15 }, 60, () => {}),
};
