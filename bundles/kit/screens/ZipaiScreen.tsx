import { Image, Text } from "../basics";
import { CallButton } from "../buttons";
import { zipaiCards, zipaiStock } from "../cards/zipai";
import { Felt } from "../felt";
import { Dial } from "../players";

const cards = zipaiCards(3, "S");
const HAND = [
  ["1A", "17", "12"],
  ["03", "02", "01"],
  ["16", "16", "16"],
  ["06", "05", "04"],
  ["18", "18", "08"],
  ["19", "19"],
  ["09", "07"],
];

/** How a zipai table is put together. */
export default (
  <scene name="ZipaiScreen" width={1280} height={720}>
    <Felt title="常德跑胡子" titleX={-242} titleY={58} oval={false} />
    <Image picture={zipaiStock} x={4} y={254} />
    <Text look="number" string="余 19 张" fontSize={20} y={192} />
    <Image picture={cards["0x18"]!} y={46} scale={0.82} />
    <Dial seconds="9" x={120} y={60} />
    {HAND.map((column, i) =>
      column.map((_, row) => (
        <Image
          picture={cards[`s0x${column[column.length - 1 - row]}`]!}
          x={-264 + i * 88}
          y={-294 + (column.length - 1 - row) * 76}
          scale={0.83}
          color={column[0] === "16" ? 0xd9d2c0 : 0xffffff}
        />
      )),
    )}
    <CallButton text="碰" x={320} y={-70} />
    <CallButton text="吃" mood="amber" x={436} y={-70} />
    <CallButton text="过" mood="jade" x={552} y={-70} />
  </scene>
);
