import { Image, Text } from "../basics";
import { CallButton } from "../buttons";
import { ZipaiCard } from "../cards/shown";
import { zipaiStock } from "../cards/zipai";
import { Felt } from "../felt";
import { Dial } from "../players";

/** Columns from top to bottom. */
const HAND = [
  [0x12, 0x17, 0x1a],
  [0x01, 0x02, 0x03],
  [0x16, 0x16, 0x16],
  [0x04, 0x05, 0x06],
  [0x08, 0x18, 0x18],
  [0x19, 0x19],
  [0x07, 0x09],
];

/** How a zipai table is put together. */
export default (
  <scene name="ZipaiScreen" width={1280} height={720}>
    <Felt title="常德跑胡子" titleX={-242} titleY={58} oval={false} />
    <Image picture={zipaiStock(19)} x={4} y={254} />
    <Text look="number" string="余 19 张" y={190} />
    <ZipaiCard code={0x18} whole y={46} scale={0.82} />
    <Dial seconds="9" x={120} y={60} />
    {HAND.map((column, i) =>
      column.map((code, row) => (
        <ZipaiCard
          code={code}
          x={-264 + i * 88}
          y={-294 + (column.length - 1 - row) * 76}
          scale={0.83}
          color={code === 0x16 ? 0xd9d2c0 : 0xffffff}
        />
      )),
    )}
    <CallButton text="碰" x={320} y={-70} />
    <CallButton text="吃" mood="amber" x={436} y={-70} />
    <CallButton text="过" mood="jade" x={552} y={-70} />
  </scene>
);
