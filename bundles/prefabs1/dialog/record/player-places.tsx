/*
 * Builds the avatar and the block of players that the record dialogs share. A block holds one
 * sample place with fixed node names, inside a grid that sets places side by side and grows with
 * their number. The texts in it are placeholders.
 */
import silhouette from "icon:fluent-emoji-flat/bust-in-silhouette";
import crown from "icon:fluent-emoji-flat/crown";
import { Image, type Piece, Text } from "#bundles/kit/basics";
import { iconPicture } from "#bundles/kit/icons";
import { Avatar, portrait } from "#bundles/kit/players";
import { Head } from "#client/framework/head";
import { Layout, ref, Sprite } from "#engine";

const nobody = portrait(silhouette);
const best = iconPicture(crown, 26);

/** The avatar of a record, filled by its `Head`. */
export const RecordHead = ({ width = 56, children, ...node }: Piece) => (
  <Avatar name="head" picture={nobody} width={width} {...node}>
    <Head spHead={ref("head/picture", Sprite)} />
    {children}
  </Avatar>
);

/** The players of a row, four in a line. Each has a crown on "dyj" for the biggest winner. */
export const PlayerPlaces = ({ width = 840, ...node }: Piece) => {
  const place = width / 4;
  const left = -place / 2;
  // Shared by the three texts of a place. With a width of 840, place is 210 and left is -105, so
  // texts start at -37 and are 138 wide, ending at 101, 4 short of the edge. Longer names shrink
  // to fit.
  const line = { x: left + 68, width: place - 72, height: 32, align: "left", overflow: "shrink" } as const;
  return (
    <node name="players" width={width} anchorX={0} anchorY={1} {...node}>
      <Layout type="grid" columns={4} fit="content" />
      <node name="player" width={place} height={106}>
        <RecordHead width={60} x={left + 32} y={4} />
        <Image name="dyj" picture={best} x={left + 32} y={36} active={false} />
        <Text name="name" string="大概七个字" fontSize={22} y={36} {...line} />
        <Text name="uid" look="note" string="ID:100001" y={9} {...line} />
        <Text name="score" string="+0" fontSize={34} bold y={-25} {...line} height={44} />
      </node>
    </node>
  );
};
