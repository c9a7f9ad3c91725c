/** How a match's result looks. */
import { FAR, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Petals, Rays } from "#bundles/kit/festive";
import { BetweenPairs, FEW, MatchSheet } from "#bundles/kit/matches";
import { PointsInk } from "#bundles/kit/results";
import { River } from "#bundles/kit/scenery";
import { RoomBar } from "#bundles/kit/table-bars";
import type { MoodName } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { GlobalFunc } from "#client/framework/global-func";
import { Head } from "#client/framework/head";
import { withMinus } from "#client/framework/score-text";
import { pinned, XWidget } from "#client/framework/x-widget";
import { platform } from "#client/platform/platform";
import { signed } from "#client/table/results/amounts";
import type { MatchView } from "#client/table/results/result";
import { spaced } from "#client/table/room-line";
import { Button, Layout, Mask, ref, ScrollView, Sprite } from "#engine";

type Row = MatchView["rows"][number];
interface Line {
  name: string;
  value: string;
  /** won or lost, in its colour */
  isGain: boolean;
}

/** The room for all sheets. A big winner's is wider than the others. */
const ROOM = 1232;
const WIDEST = 330;
const WIDER = 20;
/** Teams have the colours that they have at the table. */
const TEAMS: Readonly<Record<string, MoodName>> = { A: "jade", B: "red" };
/** What the lines on a sheet leave free at its sides. */
const EDGES = 36;
/** How wide the lines' characters are, and what must be free beside them. */
const [HAN, OTHER, AIR] = [22, 13, 22];
const widthOf = (text: string): number =>
  [...text].reduce((sum, letter) => sum + (/\p{Script=Han}/u.test(letter) ? HAN : OTHER), 0);

/** Whether two lines have room beside each other. */
const fitInPairs = (lines: readonly Line[], width: number): boolean =>
  lines.every(({ name, value }) => widthOf(name + value) + AIR <= width / 2);

/** The rounds on a narrow sheet, or what else is counted. */
const Lines = ({ lines, width, inPairs }: { lines: readonly Line[]; width: number; inPairs: boolean }) => {
  const isShort = lines.length <= FEW;
  const columns = inPairs && !isShort ? 2 : 1;
  const room = width / columns;
  const fontSize = isShort ? 26 : 24;
  return (
    <node name="list" width={width} height={164} y={104}>
      {columns > 1 && <BetweenPairs />}
      <Mask />
      <ScrollView content={ref("content")} />
      <node name="content" width={width}>
        <Layout type="grid" columns={columns} fit="content" />
        {lines.map(({ name, value, isGain }) => (
          <node width={room} height={isShort || columns > 1 ? 40 : 32}>
            <Text
              look="note"
              string={name}
              fontSize={isShort ? fontSize : 22}
              align="left"
              x={6 - room / 2}
            />
            <Text string={value} fontSize={fontSize} bold align="right" x={room / 2 - 8}>
              {isGain && <PointsInk />}
            </Text>
          </node>
        ))}
      </node>
    </node>
  );
};

const roundText = (gain: number | null): string => (gain === null ? "—" : signed(gain));

const linesOf = ({ rounds = [], counts = [], extras = [] }: Row): Line[] => [
  ...extras.map(([name, gain]) => ({ name, value: signed(gain), isGain: true })),
  ...rounds.map((gain, i) => ({ name: `${i + 1}局`, value: roundText(gain), isGain: true })),
  ...counts.map(([name, times]) => ({ name, value: withMinus(times), isGain: false })),
];

const Sheet = ({
  row,
  width,
  inPairs,
  isAlone,
}: {
  row: Row;
  width: number;
  inPairs: boolean;
  isAlone: boolean;
}) => {
  const { player, total, remark = "", title = "", seal, rounds = [], extras = [], counts, best, own } = row;
  const full = best && isAlone ? width + WIDER : width;
  const hasLines = width < WIDEST || counts !== undefined;
  return (
    <MatchSheet
      nick={GlobalFunc.seatName(player.nick)}
      id={`ID ${player.uid}`}
      score={signed(total)}
      remark={remark}
      title={title}
      rounds={hasLines ? [] : rounds.map(roundText)}
      extras={hasLines ? [] : extras.map(([name, gain]) => [name, signed(gain)])}
      won={best ? (isAlone ? "alone" : "shared") : null}
      owner={player.master}
      width={full}
      head={
        <>
          <Head spHead={ref("head/picture", Sprite)} headUrl={player.head} />
          {own && <Seal text="我" mood="amber" x={-36} y={-22} />}
          {seal && <Seal text={seal} mood={TEAMS[seal] ?? "amber"} x={36} y={-22} />}
        </>
      }
    >
      {hasLines && <Lines lines={linesOf(row)} width={full - EDGES} inPairs={inPairs} />}
    </MatchSheet>
  );
};

/** Whoever has won most stands in the middle; of two, at the right, where their light leaves the notice alone. */
function winnersInside(rows: readonly Row[]): Row[] {
  const others = rows.filter(({ best }) => !best);
  others.splice(Math.ceil(others.length / 2), 0, ...rows.filter(({ best }) => best));
  return others;
}

/** What an operator owes its players at the end of a game. It lies behind the sheets. */
const Notice = () => (
  <node x={-610} y={268}>
    <XWidget config={pinned({ left: 30, top: 100 })} />
    {["绿色游戏, 禁止赌博!", "游戏仅供娱乐, 请勿他用"].map((line, i) => (
      <Text look="lightQuiet" string={line} align="left" y={14 - 28 * i} outline={0x0b2a25} />
    ))}
  </node>
);

/** What was played, at the other side. A fourth line ends above the last player's portrait only where all are closer. */
const Rules = ({ rules, letters }: Pick<MatchView, "rules"> & { letters: number }) => {
  const lines = linesWith(rules, letters);
  const step = lines.length > 3 ? 24 : 28;
  return (
    <node x={610} y={268}>
      <XWidget config={pinned({ right: 30, top: 100 })} />
      {lines.map((line, i) => (
        <Text look="lightQuiet" string={line} align="right" y={14 - step * i} outline={0x0b2a25} />
      ))}
    </node>
  );
};

/**
 * So many letters have room beside a winner's light: it's in the middle of an odd number of players, else right of it, and
 * of two farthest. Several winners have none, but the last one's crown ends right below the second line.
 */
const roomForRules = (isAlone: boolean, players: number): number =>
  !isAlone ? 30 : players % 2 ? 20 : players > 2 ? 17 : 15;

function linesWith(words: readonly string[], letters: number): string[] {
  const lines: string[] = [];
  for (const word of words) {
    const last = lines.at(-1);
    if (last === undefined || last.length + word.length >= letters) lines.push(word);
    else lines[lines.length - 1] = `${last} ${word}`;
  }
  return lines;
}

/** The players' sheets, and light from behind the winner. */
const Sheets = ({ rows, rules }: { rows: readonly Row[]; rules: MatchView["rules"] }) => {
  const gap = rows.length > 3 ? 8 : 24;
  const isAlone = rows.filter(({ best }) => best).length === 1;
  const width = Math.min(WIDEST, (ROOM - (isAlone ? WIDER : 0) - gap * (rows.length - 1)) / rows.length);
  const won = isAlone ? rows.findIndex(({ best }) => best) : -1;
  const inPairs = rows.every((row) => fitInPairs(linesOf(row), width - EDGES));
  return (
    <>
      <Rays x={won < 0 ? 0 : (won - (rows.length - 1) / 2) * (width + gap)} y={isAlone ? 230 : 40} />
      <Petals below={220} />
      <Notice />
      <Rules rules={rules} letters={roomForRules(isAlone, rows.length)} />
      <node name="ly" y={-263} width={ROOM} height={450} anchorY={0}>
        <Layout type="row" align="center" across="end" spacing={gap} />
        {rows.map((row) => (
          <Sheet row={row} width={width} inPairs={inPairs} isAlone={isAlone} />
        ))}
      </node>
    </>
  );
};

const Buttons = () => (
  <node name="buttons" y={-314} width={1100} height={74}>
    <Layout type="row" align="center" spacing={26} />
    <ActionButton name="back" mood="jade" text="返回大厅" width={204} onClick="onBack" />
    <ActionButton name="copy" mood="jade" text="复制战绩" width={204} onClick="onCopy" />
    {platform().sharesPictures && (
      <ActionButton name="share" mood="jade" text="分享" width={166} onClick="onShare" />
    )}
    <ActionButton name="again" text="再来一局" width={268} height={74} onClick="onAgain" />
  </node>
);

export const Match = ({ game, players, rounds, room, time, rules, rows }: MatchView) => (
  <node name="content">
    <River boat={false} moon={false} />
    <node width={FAR} height={FAR}>
      <Button press="none" />
    </node>
    <Sheets rows={winnersInside(rows)} rules={rules} />
    <RoomBar name="game" level={[game, players, rounds].join(" • ")} x={-624} y={323}>
      <XWidget config={pinned({ left: 16, top: 14 })} />
    </RoomBar>
    <RoomBar name="room" room={`房号 ${spaced(room)}`} time={time} anchorX={1} x={624} y={323}>
      <XWidget config={pinned({ right: 16, top: 14 })} />
    </RoomBar>
    <Buttons />
  </node>
);
