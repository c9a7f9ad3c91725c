import { Text } from "#bundles/kit/basics";
import { Fan, MahjongTile, PokerCard, ZipaiCard } from "#bundles/kit/cards/shown";
import type { Element } from "#engine";
import { type AllGameID, allGameDef, GameType, gameTypeOf } from "#protocol/const";

const hands: Readonly<Record<GameType, (codes: readonly number[]) => Element>> = {
  [GameType.POKER]: (codes) => (
    <Fan pieces={codes.map((code) => <PokerCard code={code} scale={0.84} />)} step={60} />
  ),
  [GameType.ZIPAI]: (codes) => (
    <Fan pieces={codes.map((code) => <ZipaiCard code={code} scale={0.8} />)} step={68} />
  ),
  [GameType.MAHJONG]: (codes) => (
    <node>
      {codes.map((code, i) => (
        <MahjongTile code={code} x={(i - (codes.length - 1) / 2) * 82} />
      ))}
    </node>
  ),
};

/** What sets games with the same cards apart: where they come from, and how they are played there. */
const MARKS = new RegExp(
  [
    "常德",
    "邵阳",
    "怀化",
    "衡阳",
    "衡山",
    "郴州",
    "耒阳",
    "益阳",
    "沅江",
    "长沙",
    "湘潭",
    "岳阳",
    "茶陵",
    "鄂州",
  ]
    .concat(["二人", "十五张", "不洗牌", "癞子", "经典"])
    .join("|"),
  "g",
);

/** Written from top to bottom, as on a shop's sign. */
const Sign = ({ text, size, x }: { text: string; size: number; x: number }) => (
  <Text
    string={[...text].join("\n")}
    x={x}
    font="brush"
    fontSize={size}
    lineHeight={size * 1.02}
    color={0xfff6df}
    outline={0x1d1d1b}
    outlineWidth={2}
  />
);

function face(name: string, hand: Element): Element {
  const [large, small] = name.match(MARKS) ?? [];
  if (!large) return hand;
  return (
    <node>
      <node x={small ? 56 : 42} scale={small ? 0.62 : 0.74}>
        {hand}
      </node>
      <Sign text={large} size={large.length > 2 ? 48 : 62} x={-97} />
      {small !== undefined && <Sign text={small} size={34} x={-48} />}
    </node>
  );
}

/** What stands for each game: its cards as a hand holds them, or its tiles, and what is special about it. */
export const gameArt: Readonly<Partial<Record<AllGameID, Element>>> = Object.fromEntries(
  allGameDef.map(({ subID, name, cards }) => [subID, face(name, hands[gameTypeOf(subID)](cards))]),
);
