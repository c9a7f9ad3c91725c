/** What results of poker games are made of. */
import { type Piece, Text } from "#bundles/kit/basics";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { PointsInk } from "#bundles/kit/results";
import { Slip } from "#bundles/kit/slips";
import { signed } from "#client/table/results/amounts";
import { faceOf, pointsOf } from "#games/shared/poker/cards";

const COLUMN = 104;

/** What a round has brought, one thing beside the other: each number below its name. */
export const Counts = ({ counts }: { counts: readonly (readonly [name: string, points: number])[] }) =>
  counts.map(([name, points], i) => (
    <node x={(i + 0.5) * COLUMN}>
      <Text look="note" string={name} y={17} />
      <Text string={signed(points)} fontSize={27} bold y={-16}>
        <PointsInk />
      </Text>
    </node>
  ));

const SCALE = 0.5;
const WIDTH = 852;
const STEP = 40;

/** The cards that somebody still had; those that bring points stand out. */
export const LeftOver = ({
  caption,
  cards,
  ...node
}: Piece<{ caption: string; cards: readonly number[] }>) => {
  const width = CARD.width * SCALE;
  const room = WIDTH - 190 - width;
  const step = Math.min(STEP, room / Math.max(1, cards.length - 1));
  return (
    <Slip width={WIDTH} height={92} {...node}>
      <Text look="note" string={caption} align="left" x={24 - WIDTH / 2} y={14} />
      <Text look="note" string={`${pointsOf(cards)}分`} align="left" x={24 - WIDTH / 2} y={-16} />
      {cards.map((code, i) => (
        <PokerCard
          code={code}
          scale={SCALE}
          x={170 - WIDTH / 2 + width / 2 + i * step}
          {...(pointsOf([faceOf(code)]) > 0 && { color: 0xffe08a })}
        />
      ))}
    </Slip>
  );
};
