import { Image } from "../basics";
import { enamel, enamelNames } from "../enamel";
import { River } from "../scenery";

/** All of them at a glance. */
export default (
  <scene name="IconsScene" width={1334} height={750}>
    <River moon={false} boat={false} />
    {enamelNames.map((name, i) => (
      <Image picture={enamel(name, 120)} x={-580 + (i % 9) * 145} y={290 - Math.floor(i / 9) * 145} />
    ))}
  </scene>
);
