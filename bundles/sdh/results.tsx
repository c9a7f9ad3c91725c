import { PlayerRow, roundSummary } from "#bundles/game/results/round";
import { Fill, type Piece, Text } from "#bundles/kit/basics";
import { Stamp, Tag } from "#bundles/kit/marks";
import { Slip } from "#bundles/kit/slips";
import { paper, sides } from "#bundles/kit/theme";
import type { RoundView } from "#client/table/results/result";
import type { SdhFigures, SdhRow } from "#games/sandaha/table/result";
import { TrumpCards } from "./cards";

const SHEET = { width: 1100, height: 424 };
const ROW = { width: 550, height: 88, step: 94 };
const RIGHT = { x: 290, width: 460 };

const Figure = ({
  caption,
  value,
  color,
  children,
  ...node
}: Piece<{ caption: string; value: string; color?: number }>) => (
  <node {...node}>
    <Text look="field" string={caption} y={30} />
    <Text string={value} fontSize={46} bold y={-14} {...(color !== undefined && { color })} />
    {children}
  </node>
);

const Figures = ({
  bid,
  times,
  caught,
  isBuried,
  bottom,
  catch: { name, points, times: caughtTimes },
  ending,
}: SdhFigures) => (
  <node x={RIGHT.x}>
    <Figure caption="叫分" value={bid} x={-130} y={140}>
      {times > 1 && <Tag text={`${times}倍`} mood="amber" height={34} x={62} y={-12} />}
    </Figure>
    <Figure caption="闲家得分" value={String(caught)} color={sides.won} x={110} y={140} />
    <Fill width={RIGHT.width} height={2} color={paper.line} opacity={140} y={84} />
    <Text look="field" string={isBuried ? "庄家埋的底牌" : "底牌"} align="left" x={-RIGHT.width / 2} y={54} />
    <TrumpCards codes={bottom} scale={0.62} width={RIGHT.width} step={54} x={-RIGHT.width / 2} y={-18} />
    {caughtTimes > 0 && (
      <Slip width={RIGHT.width} height={66} y={-128}>
        <Tag text={name} height={44} x={-160} />
        <Text string={`底牌 ${points} 分 × ${caughtTimes}`} x={10} />
        <Text string={`+${points * caughtTimes}分`} fontSize={32} bold color={sides.won} x={172} />
      </Slip>
    )}
    {ending !== "" && (
      <Slip width={RIGHT.width} height={66} y={-128}>
        <Text string={ending} />
      </Slip>
    )}
  </node>
);

const Sheet = ({ rows, forGold }: RoundView<SdhRow>) => (
  <node width={SHEET.width - 48} height={SHEET.height - 44}>
    {rows.map((row, i) => (
      <PlayerRow
        row={{ ...row, won: false, forGold }}
        cards={row.grade !== "" && <Stamp text={row.grade} fontSize={34} x={52} />}
        {...ROW}
        x={-250}
        y={((rows.length - 1) / 2 - i) * ROW.step}
      />
    ))}
    <Fill width={2} height={SHEET.height - 70} color={paper.line} opacity={140} x={40} />
    <Figures {...rows[0]!.figures} />
  </node>
);

/** How a round ends: what it has brought to everybody, and why. */
export default roundSummary<SdhRow>({
  rows: (view) => <Sheet {...view} />,
  sheet: SHEET,
  shuffles: true,
});

export { sheets as samples } from "./samples";
