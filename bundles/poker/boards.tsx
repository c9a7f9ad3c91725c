/** What stands over the table where tricks bring points: what everybody has, and what lies in the trick. */
import { Fill, Image, type Piece, Text } from "#bundles/kit/basics";
import { icons } from "#bundles/kit/icons";
import { Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { gold, ink } from "#bundles/kit/theme";
import { GlobalFunc } from "#client/framework/global-func";
import { withMinus } from "#client/framework/score-text";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Button, type Children, Layout, vec } from "#engine";
import { ScoreBoard, type Scores } from "#games/shared/poker/table/score-board";
import { SlideAway } from "#games/shared/poker/table/slide-away";
import { TrickPoints } from "#games/shared/poker/table/trick-points";

const LINE = 32;
const NAME = 128;
const COLUMN = 102;

const widthOf = (columns: number) => NAME + columns * COLUMN + 24;

/** A line for each player, a column for each title. */
const Board = ({ titles, rows, x = 0 }: Scores & { x?: number }) => {
  const width = widthOf(titles.length);
  const height = (rows.length + 1) * LINE + 12;
  const left = 16 - width / 2;
  const column = (i: number) => left + NAME + (i + 0.5) * COLUMN;
  return (
    <NightBox width={width} height={height} x={x} y={-height / 2}>
      <Button press="none" onClick="onSlide" />
      <Text look="lightQuiet" string="玩家" align="left" x={left} y={height / 2 - LINE / 2 - 4} />
      {titles.map((title, i) => (
        <Text look="lightQuiet" string={title} x={column(i)} y={height / 2 - LINE / 2 - 4} />
      ))}
      <Fill width={width - 24} height={1.5} color={gold[1]} opacity={130} y={height / 2 - LINE - 4} />
      {rows.map(({ name, numbers }, i) => {
        const y = height / 2 - (i + 1.5) * LINE - 6;
        return (
          <>
            <Text look="light" string={GlobalFunc.seatName(name)} fontSize={22} align="left" x={left} y={y} />
            {numbers.map((number, k) => (
              <Text
                name={`${i} ${k}`}
                look="light"
                string={withMinus(number)}
                bold
                color={!number ? ink.lightQuiet : titles[k]!.includes("喜") ? ink.score : ink.light}
                x={column(k)}
                y={y}
              />
            ))}
          </>
        );
      })}
    </NightBox>
  );
};

/** Which cards bring points, and what they count in the trick. */
const COUNTED = [
  ["five", "5"],
  ["ten", "10"],
  ["king", "K"],
] as const;

/** Between the longest plays of both sides. */
const POINTS_WIDTH = 300;

/** What lies in the trick. It's as high as what it tells; below the points a game may have a line of its own. */
export const Points = ({ line, children, ...props }: Piece<{ line?: Children }>) => (
  <NightBox name="points" width={POINTS_WIDTH} active={false} {...props}>
    <Layout type="column" fit="content" padding={{ top: 7, bottom: 9 }} spacing={2} />
    <TrickPoints coin={<Image picture={icons.coin} />} />
    <Button press="none" onClick="onSlide" />
    {children}
    <node name="sum" width={POINTS_WIDTH} height={36}>
      <Text look="lightQuiet" string="当前牌面分数" x={-64} />
      <Text name="score" look="light" string="0分" fontSize={36} bold color={ink.score} x={82} />
    </node>
    <node name="counted" width={POINTS_WIDTH} height={34}>
      <Layout type="row" align="center" spacing={20} />
      {COUNTED.map(([name, text]) => (
        <node name={name} height={34}>
          <Layout type="row" fit="content" spacing={6} />
          <Tag text={text} height={32} />
          <Text name="points" look="light" string="0" bold />
        </node>
      ))}
    </node>
    {line}
  </NightBox>
);

/** `lines` is how many players the board tells of. A tap pushes it out of the way; the trick's points stay in sight. */
export const Boards = ({ lines = 3, x = 82 }: { lines?: number; x?: number }) => {
  const height = (lines + 1) * LINE + 12;
  return (
    <node name="boards" x={x}>
      <XWidget config={pinned({ top: 14 })} />
      <SlideAway way={() => vec(0, height + 10)} />
      <node name="scores">
        <ScoreBoard draw={(scores) => <Board {...scores} />} />
      </node>
      <Points x={-x} y={-height - 12 - 44} />
    </node>
  );
};

/** A tap moves the trick's points out of the middle: below the plays of the left player, where they can still be read. */
export const AsidePoints = () => <SlideAway way={() => vec(-330, -46)} />;

/** How much of the scores stays in sight when they are pushed away. */
const HANDLE = 26;

/**
 * The same where somebody sits at the upper edge: the scores lie below the round buttons, and the trick's points in the
 * middle. A game may have its own `points`.
 */
export const SideBoards = ({
  points = (
    <Points y={82}>
      <AsidePoints />
    </Points>
  ),
  children,
}: {
  points?: Children;
  children?: Children;
}) => (
  <node name="boards">
    <node name="scores" anchorX={1}>
      <XWidget config={pinned({ right: 14, top: 84 })} />
      <SlideAway way={({ children: [board] }) => vec(board!.width - HANDLE)} />
      <ScoreBoard draw={(scores) => <Board {...scores} x={-widthOf(scores.titles.length) / 2} />} />
    </node>
    {points}
    {children}
  </node>
);
