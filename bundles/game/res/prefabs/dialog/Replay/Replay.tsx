import { FAR } from "#bundles/kit/basics";
import { ReplayBar } from "#bundles/kit/replay";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Head } from "#client/hall/players/head";
import { seated } from "#client/table/fixtures";
import { Replay } from "#client/table/replay/replay";
import { Button, type Node, ref, Sprite } from "#engine";

export default (
  <node name="Replay">
    <Replay
      draw={({ players, look }) => (
        <ReplayBar
          look={look}
          views={players.map(() => null)}
          head={<Head spHead={ref("head/picture", Sprite)} />}
          y={look === "low" ? -172 : -110}
          onReset="onReset"
          onPause="onPause"
          onNext="onNext"
          onView="onView"
          onBack="onBack"
        >
          {/* Right above the player's own row, which lies at the lower edge of every screen. */}
          {look === "low" && <XWidget config={pinned({ bottom: 146 })} />}
        </ReplayBar>
      )}
    />
    <node name="table" width={FAR} height={FAR}>
      <Button press="none" onClick="onClick" />
    </node>
  </node>
);

const seenBy = (viewer: number, players: number, look?: "low") => (node: Node) => {
  const people = seated(players);
  node.need("", Replay).setData({ viewer: people[viewer]!.uid, restart() {} }, people, look);
};

export const samples = { two: seenBy(1, 2), six: seenBy(0, 6), low: seenBy(0, 4, "low") };
