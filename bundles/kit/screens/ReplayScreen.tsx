import { Call } from "../moves";
import { ReplayBar } from "../replay";
import { Cards, FOX, KING, PANDA, SampleTable } from "./sample";

/** A round that is watched once more: all cards are open. */
export default (
  <scene name="ReplayScreen" width={1280} height={720}>
    <SampleTable
      scores={["−12", "+17", "−5"]}
      hand={[0x2c, 0x2b, 0x1a, 0x0a, 0x39, 0x29, 0x18, 0x28, 0x27, 0x36]}
      room={{ room: "房号 683 201", round: "第 2/8 局", replay: true }}
    >
      <Cards small codes={[0x3d, 0x1b, 0x2a, 0x08, 0x34, 0x13, 0x33]} step={62} x={-326} y={176} />
      <Cards small codes={[0x32, 0x2d, 0x2d, 0x3c, 0x1c, 0x2b, 0x3a, 0x19]} step={62} x={307} y={176} />
      <Cards small codes={[0x07, 0x26, 0x15, 0x04, 0x23]} step={62} x={364} y={52} />
      <Call text="不要" x={-370} y={62} />
      <ReplayBar
        step="23"
        steps="68"
        share="33.82%"
        progress={0.338}
        views={[KING.picture, FOX.picture, PANDA.picture]}
        x={636}
        y={314}
      />
    </SampleTable>
  </scene>
);
