import { Tab } from "#bundles/kit/choices";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame } from "#bundles/kit/paper";
import { RoomTuoGuan } from "#client/rules/room-tuo-guan";
import { ListView, Mask, type Node, ref } from "#engine";

export default (
  <node name="RoomTuoGuan">
    <RoomTuoGuan list={ref("content/list", ListView)} />
    <Curtain onClick="close" />
    <DialogFrame name="content" title="托管时间" width={700} height={560} onClose="close">
      <node name="list" width={620} height={440} y={-10}>
        <Mask />
        <ListView template={ref("row")} columns={6} spacing={4} />
        <Tab name="row" width={96} onClick="onSelTime" />
      </node>
    </DialogFrame>
  </node>
);

export const samples = {
  chosen: (node: Node) =>
    node.need("", RoomTuoGuan).setData({ key: "auto_time", least: 15, most: 300, step: 1 }, 60, () => {}),
};
