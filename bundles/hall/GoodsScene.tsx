/*
 * Shows every picture of five atlases on one still page, each kind in a band of its own, from the
 * props at the top down to the backgrounds. The clocks wrap into lines of fourteen, and each
 * carries a sample number placed by the entry of `CLOCK_FACES` at the same index. So the clock
 * atlas has to keep the order of that list.
 */
import { Image, Text } from "#bundles/kit/basics";
import { Panel } from "#bundles/kit/paper";
import { CLOCK_FACES } from "#client/hall/goods/clock-faces";
import type { Atlas } from "#engine";
import backgrounds from "./res/goods/backgrounds";
import clocks from "./res/goods/clocks";
import heads from "./res/goods/heads";
import money from "./res/goods/money";
import props from "./res/goods/props";

/**
 * Centres the pictures on x = 0: three with a step of 100 stand at -100, 0 and 100. The step is
 * fixed, so more pictures make a wider row.
 */
const Row = ({ of, y, step, scale }: { of: Atlas; y: number; step: number; scale: number }) =>
  Object.values(of).map((picture, i, all) => (
    <Image picture={picture} x={(i - (all.length - 1) / 2) * step} y={y} scale={scale} />
  ));

/** Everything that players can own, on one page. */
export default (
  <scene name="GoodsScene" width={1334} height={750}>
    <Panel width={1320} height={740} />
    <Row of={props} y={300} step={52} scale={0.5} />
    <Row of={money} y={210} step={79} scale={0.56} />
    <Row of={heads} y={100} step={98} scale={0.75} />
    {Object.values(clocks).map((picture, i) => (
      <Image picture={picture} x={-592 + (i % 14) * 91} y={-10 - Math.floor(i / 14) * 96} scale={0.8}>
        <Text
          string="12"
          fontSize={30}
          color={CLOCK_FACES[i]!.labelColor}
          x={CLOCK_FACES[i]!.clockPosX}
          y={CLOCK_FACES[i]!.clockPosY}
        />
      </Image>
    ))}
    <Row of={backgrounds} y={-280} step={100} scale={0.62} />
  </scene>
);
