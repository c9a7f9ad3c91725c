import { Gain, roundSummary, withGoldTags } from "#bundles/game/results/round";
import { type Piece, Text } from "#bundles/kit/basics";
import { MahjongTile } from "#bundles/kit/cards/shown";
import { Glow } from "#bundles/kit/festive";
import { Crown, Tag } from "#bundles/kit/marks";
import { Avatar } from "#bundles/kit/players";
import { Slip } from "#bundles/kit/slips";
import { Seal } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import type { RoundView } from "#client/table/results/result";
import { Layout, ref, Sprite } from "#engine";
import { HIDDEN_TILE } from "#games/mahjong/rules/tiles";
import type { MjRow } from "#games/mahjong/table/result";
import { WildMark } from "./effects";

type Row = RoundView<MjRow>["rows"][number];

const WIDTH = 1190;
/** The heights of a winner's row and of the others by how many have won. */
const HEIGHTS = [
  [0, 88],
  [164, 88],
  [124, 88],
  [118, 76],
] as const;
/** Of a tile as it is shown. */
const TILE = { width: 76, height: 112 };
/** Where the player is in a row, where the tiles begin, and where the points do. */
const PLAYER = -534;
const FIRST = -462;
const POINTS = 400;

const GAP = 14;

/** Melds and hand of a player, with a gap between them: as large as they may be, or as there is room. */
const Tiles = ({
  row: { melds, cards, wild },
  size,
  room,
  ...node
}: Piece<{ row: MjRow; size: number; room: number }>) => {
  const count = melds.flat().length + cards.length;
  const scale = Math.min(size, (room - GAP * melds.length) / (count * TILE.width));
  return (
    <node anchorX={0} {...node}>
      <Layout type="row" fit="content" spacing={GAP} />
      {[...melds, cards].map((codes) => (
        <node>
          <Layout type="row" fit="content" countScale />
          {codes.map((code) => (
            <MahjongTile code={code === HIDDEN_TILE ? codes.at(-1)! : code} scale={scale}>
              {wild.includes(code) && <WildMark y={40} />}
            </MahjongTile>
          ))}
        </node>
      ))}
    </node>
  );
};

const Player = ({ row, size }: { row: Row; size: number }) => (
  <Avatar width={size} x={PLAYER} y={12}>
    <Head spHead={ref("head/picture", Sprite)} headUrl={row.player.head} />
    <Seal text="庄" x={size / 2 + 4} y={-6} active={!!row.banker} />
  </Avatar>
);

const Name = ({ row, ...node }: Piece<{ row: Row }>) => (
  <Text
    string={GlobalFunc.seatName(row.player.nick)}
    fontSize={22}
    width={116}
    height={30}
    overflow="shrink"
    {...node}
  />
);

/** What the player has won or lost, below where they sit: that tells who has paid whom. */
const Points = ({ row, size }: { row: Row; size: number }) => (
  <node x={572} anchorX={1}>
    <Text look="note" string={row.seat} fontSize={22} align="right" y={size / 2 + 3} />
    <Gain row={row} fontSize={size} align="right" y={-11} />
  </node>
);

function birdsText(birds: MjRow["birds"]): string {
  const hits = birds.filter(({ hit }) => hit).length;
  const { name } = birds[0]!;
  return hits > 0 ? `中${name} ×${hits}` : `未中${name}`;
}

/** The tiles that were turned up for a player, each as clear as it counts. */
const Birds = ({ birds, scale }: { birds: MjRow["birds"]; scale: number }) =>
  birds.map(({ tile, hit }) => <MahjongTile code={tile} scale={scale} opacity={hit ? 255 : 110} />);

/** Kinds of win, hands that were shown before, and the birds that count. */
const Tags = ({ row: { tags = [], birds, shown }, ...node }: Piece<{ row: Row }>) => (
  <node anchorX={0} height={44} {...node}>
    <Layout type="row" fit="content" spacing={10} countScale />
    {tags.map((text) => (
      <Tag text={text} />
    ))}
    {shown.map((text) => (
      <Tag text={text} mood="amber" />
    ))}
    {birds.length > 0 && <Tag text={birdsText(birds)} mood="amber" />}
    <Birds birds={birds} scale={0.4} />
  </node>
);

const Winner = ({ row, height }: { row: Row; height: number }) => {
  const size = height > 150 ? 0.72 : 0.52;
  const won = POINTS - 60 - 20 * size;
  return (
    <Slip name="row" look="won" width={WIDTH} height={height}>
      <Player row={row} size={height > 150 ? 92 : 64} />
      <Crown x={PLAYER} y={height / 2 - 18} />
      <Name row={row} x={PLAYER} y={22 - height / 2} />
      <Tags row={row} x={FIRST} y={height / 2 - 28} />
      <Tiles
        row={row}
        size={size}
        room={won - 60 - FIRST}
        x={FIRST}
        y={(size * TILE.height - height) / 2 + 11}
      />
      <Glow x={won} width={140} height={height} />
      <MahjongTile code={row.winning!} scale={size * 1.14} x={won}>
        {row.wild.includes(row.winning!) && <WildMark y={40} />}
      </MahjongTile>
      <Seal text="胡" x={won + 40 * size} y={50 * size} />
      <Points row={row} size={height > 150 ? 56 : 46} />
    </Slip>
  );
};

/** How large birds are beside a remark: large enough to be read, where there is room. */
const sizeOf = ({ length }: MjRow["birds"], lines: number) => (lines > 1 || length > 4 ? 0.3 : 0.46);

/** What there is to say of who hasn't won: columns of as many lines as a row has room for. */
function remarksOf({ tags = [], birds, shown }: Row, height: number) {
  const lines = height > 80 ? 2 : 1;
  const all: { text: string; birds?: MjRow["birds"] }[] = [...tags, ...shown].map((text) => ({ text }));
  if (birds.length > 0) all.push({ text: birdsText(birds), birds });
  return Array.from({ length: Math.ceil(all.length / lines) }, (_, i) => {
    const column = all.slice(i * lines, (i + 1) * lines);
    const remarks = column.map(({ text, birds = [] }) => ({
      text,
      birds,
      size: sizeOf(birds, column.length),
    }));
    const widths = remarks.map(
      ({ text, birds, size }) => 40 + 22 * text.length + (6 + size * TILE.width) * birds.length,
    );
    return { remarks, width: Math.max(...widths) };
  });
}

const Other = ({ row, height }: { row: Row; height: number }) => {
  const columns = remarksOf(row, height);
  const width = columns.reduce((sum, column) => sum + column.width, 0);
  return (
    <Slip name="row" look={row.own ? "own" : "plain"} width={WIDTH} height={height}>
      <Player row={row} size={height - 42} />
      <Name row={row} x={PLAYER} y={16 - height / 2} />
      <Tiles row={row} size={height > 80 ? 0.62 : 0.54} room={POINTS - width - 10 - FIRST} x={FIRST} />
      <node x={POINTS} anchorX={1} width={width} height={height}>
        <Layout type="row" />
        {columns.map((column) => (
          <node width={column.width} height={height - 12}>
            <Layout type="column" align="center" spacing={4} />
            {column.remarks.map(({ text, birds, size }) => (
              <node height={34}>
                <Layout type="row" fit="content" spacing={6} countScale />
                <Tag text={text} mood={row.tags?.includes(text) ? "night" : "amber"} height={34} />
                <Birds birds={birds} scale={size} />
              </node>
            ))}
          </node>
        ))}
      </node>
      <Points row={row} size={44} />
    </Slip>
  );
};

const heightsOf = ({ rows }: RoundView<MjRow>) => {
  const [high, low] = HEIGHTS[rows.filter(({ winning }) => winning).length]!;
  return rows.map(({ winning }) => (winning ? high : low));
};

const Rows = (view: RoundView<MjRow>) => {
  const heights = heightsOf(view);
  return view.rows
    .map(withGoldTags)
    .map((row, i) =>
      row.winning ? <Winner row={row} height={heights[i]!} /> : <Other row={row} height={heights[i]!} />,
    );
};

/** Room for all rows, the gaps between them and the edge. */
const sheet = (view: RoundView<MjRow>) => ({
  width: 1230,
  height: heightsOf(view).reduce((sum, height) => sum + height + 9, 52),
});

export { sheets as samples } from "./samples";

/** How a round ends: everybody's tiles, and what the winner's hand is. */
export default roundSummary<MjRow>({ rows: Rows, sheet });
