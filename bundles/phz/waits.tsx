import { type Piece, Text } from "#bundles/kit/basics";
import { NightBox } from "#bundles/kit/night";
import type { WaitFacts } from "#games/shared/zipai/table/views";
import { LaidCard } from "./cards";

/** So many cards have room in a line, between the one in the middle and the right edge: fewer with their units. */
const A_LINE = { whole: 3, short: 5 };
const CELL = { whole: 98, short: 68, height: 50 };
const HEAD = 58;

/** Two short lines where one of the usual height stands. */
const Two = ({ above, below, ...node }: Piece<{ above: string; below: string }>) => (
  <node {...node}>
    <Text look="number" string={above} fontSize={22} y={12} />
    <Text look="light" string={below} fontSize={22} y={-12} />
  </node>
);

/**
 * 听: the cards that complete the hand, what each would bring, and how many of it may still come. Its right end is at
 * the node; a second line grows upwards.
 */
export const WaitStrip = ({ waits }: { waits: readonly WaitFacts[] }) => {
  const isShort = waits.length > A_LINE.whole;
  const cell = isShort ? CELL.short : CELL.whole;
  const lines = Math.ceil(waits.length / A_LINE.short);
  const columns = Math.ceil(waits.length / lines);
  const height = CELL.height * lines;
  const width = cell * columns;
  const copies = waits.reduce((sum, { left }) => sum + left, 0);
  return (
    <NightBox width={width + HEAD} height={height + 6} anchorX={1} anchorY={0} y={-27}>
      <Two above="听" below={`${copies}张`} x={30 - width - HEAD} y={height / 2 + 3} />
      {waits.map(({ card, worth, unit, left }, i) => {
        const [column, line] = [i % columns, Math.floor(i / columns)];
        return (
          <node
            x={(column + 0.5) * cell - width - 2}
            y={height + 3 - (line + 0.5) * CELL.height}
            opacity={left ? 255 : 150}
          >
            <LaidCard code={card} scale={0.82} x={isShort ? -17 : -31} />
            <Two
              above={isShort ? String(worth) : worth + unit}
              below={isShort ? `×${left}` : `${left}张`}
              x={15}
            />
          </node>
        );
      })}
    </NightBox>
  );
};
