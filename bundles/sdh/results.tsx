/*
 * Draws the sheet at the end of a round: the players with their gains on the left, and on the
 * right the figures that explain them. roundSummary hands the view to the sheet, which passes each
 * row on to the common player row. The figures belong to the whole round but travel with the rows,
 * so those of the first row are shown. Variants whose bids rise bring extra figures and rules, and
 * the right side moves closer together for them.
 */
import { PlayerRow, roundSummary } from "#bundles/game/results/round";
import { Fill, type Piece, Text } from "#bundles/kit/basics";
import { SuitSign } from "#bundles/kit/cards/trumps";
import { Stamp, Tag } from "#bundles/kit/marks";
import { Slip } from "#bundles/kit/slips";
import { paper, sides } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import type { RoundView } from "#client/table/results/result";
import { Layout } from "#engine";
import type { SdhFigures, SdhRow } from "#games/sandaha/table/result";
import { TrumpCards } from "./cards";

const SHEET = { width: 1100, height: 424 };
/**
 * Four rows need 4 × 84 + 3 × 5 = 351 of the 380 inside the sheet.
 */
const ROW = { width: 550, height: 84, spacing: 5 };
/**
 * Reaches from 60 to 520, to the right of the upright line at 40.
 */
const RIGHT = { x: 290, width: 460 };

/** Why the bottom counts, or why there was no last trick. Where bids rise, the room's rules stand below it. */
const WHY = { height: 66, y: -128 };
/**
 * Lower and higher up than the usual slip: it ends at -129, which leaves room for the first rules
 * at -146.
 */
const WHY_RISING = { height: 50, y: -104 };
/**
 * Two rules share a line, left and right: the first two stand at -146, the next two at -173.
 */
const RULES = { y: -146, step: 27 };

/**
 * The colour is handed on only where one is given, so that otherwise the text keeps its own.
 */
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

/**
 * With rising the figures spread out to make room for the trump and what the bid is worth. A
 * caught bottom shows how its points came about: 5 points taken 2 times are written as +10分. That
 * slip and the one with the ending stand in the same place, so a round should bring only one of
 * them.
 */
const Figures = ({
  bid,
  isRaised,
  times,
  caught,
  isBuried,
  bottom,
  catch: { name, points, times: caughtTimes },
  ending,
  rising,
}: SdhFigures) => (
  <node x={RIGHT.x}>
    <Figure caption="叫分" value={bid} x={rising ? -180 : -130} y={140}>
      {isRaised && <Seal text="拍" x={50} y={30} />}
      {times > 1 && <Tag text={`${times}倍`} mood="amber" height={34} x={62} y={-12} />}
    </Figure>
    {rising && (
      <>
        <Tag text={rising.worth} mood="amber" height={34} x={-68} y={128} />
        <Figure caption="主" value={rising.trumpName} x={38} y={140}>
          {rising.trump !== null && !rising.trumpName && <SuitSign suit={rising.trump} width={46} y={-14} />}
        </Figure>
        {rising.rules.map((rule, i) => (
          <Text
            look="note"
            string={rule}
            fontSize={22}
            x={i % 2 ? 110 : -110}
            y={RULES.y - RULES.step * Math.floor(i / 2)}
          />
        ))}
      </>
    )}
    <Figure caption="闲家得分" value={String(caught)} color={sides.won} x={rising ? 160 : 110} y={140} />
    <Fill width={RIGHT.width} height={2} color={paper.line} opacity={140} y={84} />
    <Text look="field" string={isBuried ? "庄家埋的底牌" : "底牌"} align="left" x={-RIGHT.width / 2} y={54} />
    <TrumpCards codes={bottom} scale={0.62} width={RIGHT.width} step={54} x={-RIGHT.width / 2} y={-18} />
    {caughtTimes > 0 && (
      <Slip width={RIGHT.width} {...(rising ? WHY_RISING : WHY)}>
        <Tag text={name} height={44} x={-160} />
        <Text string={`底牌 ${points} 分 × ${caughtTimes}`} x={10} />
        <Text string={`+${points * caughtTimes}分`} fontSize={32} bold color={sides.won} x={172} />
      </Slip>
    )}
    {ending !== "" && (
      <Slip width={RIGHT.width} {...(rising ? WHY_RISING : WHY)}>
        <Text string={ending} />
      </Slip>
    )}
  </node>
);

/**
 * There has to be a row, since the figures come from the first. The row's won is set anew here: it
 * holds only for the player's own row, and only with a gain above 0. A remark makes the stamp
 * smaller and moves it, so that both fit.
 */
const Sheet = ({ rows, forGold }: RoundView<SdhRow>) => (
  <node width={SHEET.width - 48} height={SHEET.height - 44}>
    <node width={ROW.width} height={SHEET.height - 44} x={-250}>
      <Layout type="column" align="center" spacing={ROW.spacing} />
      {rows.map((row) => (
        <PlayerRow
          row={{ ...row, won: row.own && row.gain > 0, forGold }}
          cards={
            row.grade !== "" && (
              <Stamp
                text={row.grade}
                fontSize={row.remark ? 28 : 34}
                x={row.remark ? 44 : 52}
                y={row.remark ? 16 : 0}
              />
            )
          }
          width={ROW.width}
          height={ROW.height}
        />
      ))}
    </node>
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
