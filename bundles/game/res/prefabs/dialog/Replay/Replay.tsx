import { FAR } from "#bundles/kit/basics";
import { ReplayBar } from "#bundles/kit/replay";
import { Replay } from "#client/table/replay/replay";
import { Button } from "#engine";

export default (
  <node name="Replay">
    <Replay
      draw={(players) => (
        <ReplayBar
          views={players.map(() => null)}
          y={-110}
          onReset="onReset"
          onPause="onPause"
          onNext="onNext"
          onView="onView"
          onBack="onBack"
        />
      )}
    />
    <node name="table" width={FAR} height={FAR}>
      <Button press="none" onClick="onClick" />
    </node>
  </node>
);
