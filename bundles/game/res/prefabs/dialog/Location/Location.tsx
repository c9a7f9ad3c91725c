/*
 * Shows how far apart the players of a table are, as a triangle of cells with the players along
 * its diagonal. `Location` calls `draw` with the players and a `between` function, and the
 * dialog's size follows from the number of seats.
 */
import { Text } from "#bundles/kit/basics";
import { Curtain } from "#bundles/kit/dialogs";
import { DialogFrame, Shade } from "#bundles/kit/paper";
import { Avatar } from "#bundles/kit/players";
import { Head } from "#client/framework/head";
import type { GamePlayerData } from "#client/table/game-player-data";
import { type Distances, Location } from "#client/table/social/location";
import { type Node, ref, Sprite } from "#engine";

const CELL = { width: 190, height: 88 };

/**
 * An empty seat is null and gets a note instead of a name. Without an address the nick moves to
 * the middle of the cell.
 */
const Player = ({ player }: { player: GamePlayerData | null }) =>
  player ? (
    <>
      <Avatar name="head" width={62} x={-62}>
        <Head spHead={ref("head/picture", Sprite)} />
      </Avatar>
      <Text string={player.nick} {...NAME} y={player.ip ? 13 : 0} />
      {player.ip !== "" && <Text look="note" string={player.ip} {...NAME} y={-15} />}
    </>
  ) : (
    <Text look="note" string="空位" />
  );
const NAME = { align: "left", x: -24, width: 118, height: 32, overflow: "shrink" } as const;

/** As in an atlas: a distance stands below one of the players and beside the other. */
const Table = ({ players, between }: Distances) => {
  // Cells are centred on the middle of the grid. With four players `middle` is 1.5, so the first
  // player stands at (-294, 141) and the last at (294, -141); their distance is at column 0, row
  // 3, which is (-294, -141).
  const middle = (players.length - 1) / 2;
  const at = (column: number, row: number) => ({
    x: (column - middle) * (CELL.width + 6),
    y: (middle - row) * (CELL.height + 6),
  });
  // Row `row` draws just the columns before it, so each pair appears once and `between` gets the
  // lower index first. Four players make six distances.
  return players.map((player, row) => (
    <>
      {players.slice(0, row).map((_, column) => (
        <Shade {...CELL} {...at(column, row)}>
          <Text string={between(column, row)} />
        </Shade>
      ))}
      <node {...CELL} {...at(row, row)}>
        <Player player={player} />
      </node>
    </>
  ));
};

/**
 * Two players would need a width of 462 and get the minimum of 560; six get 1246 by 674.
 */
const sizeFor = (count: number) => ({
  width: Math.max(560, count * (CELL.width + 6) + 70),
  height: count * (CELL.height + 6) + 110,
});

export default (
  <node name="Location">
    <Location
      draw={(distances) => (
        <DialogFrame name="content" title="位置信息" {...sizeFor(distances.players.length)} onClose="close">
          <node y={-14}>
            <Table {...distances} />
          </node>
        </DialogFrame>
      )}
    />
    <Curtain onClick="close" />
  </node>
);

const sample = (count: number) => (node: Node) => {
  const players = Array.from({ length: count }, (_, i) => ({
    nick: ["衡山听雨", "湘水渔翁", "橘子洲头", "岳麓", "爱晚亭", "浏阳河边人"][i],
    ip: i % 3 ? "" : "10.0.0.7",
    head: "",
  }));
  node.need("", Location).show({
    players: players as unknown as GamePlayerData[],
    // Pairs whose lower index is 1 show an unknown distance; players 2 and 3 show 27.14km.
    between: (one, other) => (one === 1 ? "未知距离" : `${one * 12 + other}.14km`),
  });
};

export const samples = { two: sample(2), four: sample(4), six: sample(6) };
