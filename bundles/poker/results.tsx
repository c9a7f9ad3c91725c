/** What results of poker games are made of. */
import { type Piece, Text } from "#bundles/kit/basics";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { PointsInk } from "#bundles/kit/results";
import { Slip } from "#bundles/kit/slips";
import { sides } from "#bundles/kit/theme";
import { GlobalFunc } from "#client/framework/global-func";
import { signed } from "#client/table/results/amounts";
import { Layout } from "#engine";
import { FACE_NAMES, faceOf, groupByRank, pointsOf } from "#games/shared/poker/cards";
import { ordered, rankOf, TWO } from "#games/shared/poker/ranks";

const COLUMN = 104;

/** What a round has brought, one thing beside the other: each number below its name. */
export const Counts = ({
  counts,
  column = COLUMN,
}: {
  counts: readonly (readonly [name: string, points: number])[];
  column?: number;
}) =>
  counts.map(([name, points], i) => (
    <node x={(i + 0.5) * column}>
      <Text look="note" string={name} y={17} />
      <Text
        string={signed(points)}
        fontSize={27}
        bold
        y={-16}
        width={column - 8}
        height={36}
        overflow="shrink"
      >
        <PointsInk />
      </Text>
    </node>
  ));

const SCALE = 0.5;
const WIDTH = 852;
const STEP = 40;

/** More cards than this would hide each other's ranks. */
const FEW = 19;

/** The cards that somebody still had; those that bring points stand out. */
export const LeftOver = ({
  caption,
  cards,
  ...node
}: Piece<{ caption: string; cards: readonly number[] }>) => {
  if (cards.length > FEW) return <ByRank caption={caption} cards={cards} height={92} {...node} />;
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

const RANK = 53;
const JOKERS = ["小王", "大王"];
const nameOf = (card: number): string => JOKERS[rankOf(card) - TWO - 1] ?? FACE_NAMES[faceOf(card) - 1]!;

/** Cards that nobody got. */
export const Undealt = (props: Piece<{ cards: readonly number[]; width?: number }>) => (
  <ByRank caption="未发的牌" {...props} />
);

/** The same for a few cards where no slip has room: two lines that begin at the node. */
export const UndealtNote = ({ cards, ...node }: Piece<{ cards: readonly number[] }>) => (
  <node {...node}>
    <Text look="light" string={`未发的牌 ${pointsOf(cards)}分`} align="left" y={15} />
    <Text look="light" string={ordered(cards).map(nameOf).join("  ")} align="left" y={-15} />
  </node>
);

const LINE = 30;
export const heightOfHands = (count: number): number => 14 + count * LINE;

/** Where several players may have had many cards: a line for each, with how often each rank is among them. */
export const HandsLeft = ({
  hands,
  width,
}: {
  hands: readonly { player: { nick: string }; left: readonly number[] }[];
  width: number;
}) => (
  <Slip width={width} height={heightOfHands(hands.length)}>
    {hands.map(({ player, left }, line) => (
      <node x={-width / 2} y={((hands.length - 1) / 2 - line) * LINE}>
        <Text look="note" string={GlobalFunc.seatName(player.nick)} align="left" x={20} {...NAME} />
        <Text look="note" string={`剩${pointsOf(left)}分`} align="left" x={142} />
        <node x={246} anchorX={0}>
          <Layout type="row" fit="content" spacing={10} />
          {[...groupByRank(left, rankOf)].map(([rank, same]) => (
            <node>
              <Layout type="row" fit="content" />
              <Text {...counted(rank, same)} />
              <Text look="note" string={`×${same.length}`} />
            </node>
          ))}
        </node>
      </node>
    ))}
  </Slip>
);
const NAME = { width: 114, height: LINE, overflow: "shrink" } as const;

/** How a rank is written; what brings points stands out. */
const counted = (rank: number, same: readonly number[]) => ({
  string: nameOf(same[0]!),
  fontSize: rank > TWO ? 22 : 27,
  bold: true,
  ...(pointsOf(same) > 0 && { color: sides.won }),
});

/** However many cards there are: how often each rank is among them. */
const ByRank = ({
  caption,
  cards,
  width = WIDTH,
  height = 84,
  ...node
}: Piece<{ caption: string; cards: readonly number[]; width?: number; height?: number }>) => (
  <Slip width={width} height={height} {...node}>
    <Text look="note" string={caption} align="left" x={24 - width / 2} y={15} />
    <Text look="note" string={`${pointsOf(cards)}分`} align="left" x={24 - width / 2} y={-15} />
    {[...groupByRank(cards, rankOf)].map(([rank, same], i) => (
      <node x={174 - width / 2 + i * RANK}>
        <Text {...counted(rank, same)} y={15} />
        <Text look="note" string={`×${same.length}`} y={-15} />
      </node>
    ))}
  </Slip>
);
