/*
 * Draws the controls for watching a replay over a table-sized area that takes clicks itself.
 * `Replay` calls `draw` with the players, and the bar gets one empty view for each of them.
 */
import { FAR } from "#bundles/kit/basics";
import { ReplayBar } from "#bundles/kit/replay";
import { Head } from "#client/framework/head";
import { pinned, XWidget } from "#client/framework/x-widget";
import { seated } from "#client/table/fixtures";
import { Replay } from "#client/table/replay/replay";
import { Button, type Node, ref, Sprite } from "#engine";

export default (
  <node name="Replay">
    <Replay
      draw={({ players }) => (
        <ReplayBar
          views={players.map(() => null)}
          head={<Head spHead={ref("head/picture", Sprite)} />}
          onReset="onReset"
          onPause="onPause"
          onNext="onNext"
          onView="onView"
          onBack="onBack"
        >
          <XWidget config={pinned({ top: 4, right: 4 })} />
        </ReplayBar>
      )}
    />
    <node name="table" width={FAR} height={FAR}>
      <Button press="none" onClick="onClick" />
    </node>
  </node>
);

/**
 * `viewer` is an index into the seated players, not a chair or `uid`; it must be below `players`,
 * or there is nobody to read the `uid` from.
 */
const seenBy = (viewer: number, players: number) => (node: Node) => {
  const people = seated(players);
  node.need("", Replay).setData({ viewer: people[viewer]!.uid, restart() {} }, people);
};

export const samples = {
  two: seenBy(1, 2),
  six: seenBy(0, 6),
  // The data is set first, and `content/more` is looked up after that and hidden.
  folded: (node: Node) => {
    seenBy(0, 4)(node);
    node.need("content/more").active = false;
  },
};
