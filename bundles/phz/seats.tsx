/** What lies before the seats of a zipai table. */
import { Text } from "#bundles/kit/basics";
import { Tag } from "#bundles/kit/marks";
import { Call } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { pinned, XWidget } from "#client/framework/x-widget";
import { TimeClock } from "#client/table/time-clock";
import { director, ref, Sprite } from "#engine";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { BroughtCard } from "#games/shared/zipai/table/brought-card";
import { ZipaiWords } from "#games/shared/zipai/table/calls";
import { type SeatFacts, ZipaiSeatView } from "#games/shared/zipai/table/views";
import { LAID, LaidCard, LaidGroup, wholeFace } from "./cards";

/** Units between melds and let-go cards, and from one to the next. */
const GAP = 12;
const STEP = LAID.width + 3;
const LINE = LAID.height + 3;
/** What is laid down is no larger beside an open hand. */
const OPEN = 0.8;
/** Below an open hand, let-go cards leave room for the words below the portrait. */
const ASIDE = 36;
/** Columns of an open hand are at least as high as most melds. */
const USUAL_HEIGHT = 3;

interface Room {
  /** Cards go on to the right or to the left. */
  way: 1 | -1;
  /** How far they may go. */
  room: number;
  /** The same where a host has a menu of its own in the corner. */
  besideMenu?: number;
  /** The same for let-go cards above the melds, where there is room for lines of them; otherwise they lie beside. */
  roomAbove?: number;
  /** How many lines that are, by the number of players. */
  above?: Readonly<Record<number, number>>;
  /** So far from their beginning, buttons hang into all of them but the lowest. */
  corner?: number;
  /** With so many players all cards are larger here, and let-go ones have the ground below the melds, so far. */
  wide?: { players: number; room: number; size: number };
}

/** The largest size in which so many cards fit into the lines that there are. */
function sizeOf(count: number, room: number, lines: number, corner: number): number {
  for (let size = 1; size > 0.6; size -= 0.05) {
    const line = Math.floor(room / size / STEP);
    const others = Math.floor(lines / size) - 1;
    if (line + others * (line - placesIn(corner / size)) >= count) return size;
  }
  return 0.6;
}
const placesIn = (width: number): number => Math.round(width / STEP);

interface RowProps {
  row: readonly number[];
  way: 1 | -1;
  /** How many cards are in a line. */
  line: number;
  /** Leads from one line to the next. */
  up: 1 | -1;
  /** So many places at the beginning of all lines but the first are taken. */
  taken?: number;
  scale?: number;
}

/** Cards that nobody wanted, line by line. */
const Row = ({ row, way, line, up, taken = 0, scale = 1 }: RowProps) => (
  <node scale={scale}>
    {row.map((code, i) => {
      const above = i - line;
      const [column, lines] =
        above < 0 ? [i, 0] : [taken + (above % (line - taken)), 1 + Math.floor(above / (line - taken))];
      return (
        <LaidCard
          code={code}
          x={way * (column * STEP + LAID.width / 2)}
          y={up * (LAID.height / 2 + lines * LINE)}
          opacity={215}
        />
      );
    })}
  </node>
);

/** Melds begin at the seat, and an open hand follows them. */
const Laid = ({
  melds,
  hand,
  row,
  players,
  way,
  room: most,
  besideMenu = most,
  roomAbove = most,
  above,
  corner = 0,
  wide,
}: SeatFacts & Room) => {
  const room = director.corner.width ? besideMenu : most;
  const after = melds.length ? melds.length * STEP + GAP : 0;
  const isWide = wide?.players === players;
  const open = hand.length ? Math.min(OPEN, room / (after + hand.length * STEP)) : isWide ? wide.size : 1;
  const left = (x: number) => (way > 0 ? x : -x - LAID.width);
  const lines = above?.[players] ?? 0;
  const small = lines ? sizeOf(row.length, roomAbove, lines, corner) : 1;
  const tallest = Math.max(
    USUAL_HEIGHT,
    ...[...melds.map(({ cards }) => cards), ...hand].map(({ length }) => length),
  );
  const isBelow = isWide || hand.length > 0;
  const begin = isWide ? 0 : isBelow ? ASIDE : after;
  const beginY = isBelow ? (1 - tallest) * LAID.step - LAID.height - 8 : 0;
  return (
    <node>
      <node scale={open}>
        {melds.map(({ cards, taken }, i) => (
          <LaidGroup codes={cards} taken={taken} x={left(i * STEP)} />
        ))}
        {hand.map((cards, i) => (
          <LaidGroup codes={cards} x={left(after + i * STEP)} />
        ))}
        {!lines && (
          <node x={way * begin} y={beginY}>
            <Row
              row={row}
              way={way}
              line={Math.max(3, Math.floor(((isWide ? wide.room : room) / open - begin) / STEP))}
              up={-1}
            />
          </node>
        )}
      </node>
      {lines > 0 && (
        <node y={3}>
          <Row
            row={row}
            way={way}
            line={Math.floor(roomAbove / small / STEP)}
            up={1}
            taken={placesIn(corner / small)}
            scale={small}
          />
        </node>
      )}
    </node>
  );
};

/** The words around a portrait, seen from its middle. */
const AROUND = { xi: { x: 0, y: -126 }, bet: { x: 0, y: 62 } } as const;
/** At the top they stand on the side where no cards lie, below the line of the room. */
const BESIDE = { xi: { x: -76, y: -54, align: "right" }, bet: { x: -76, y: -79, align: "right" } } as const;

/** Where the cards of each seat begin, how much room they have, and which edges hold them and the portrait beside them. */
const PLACES = {
  own: {
    cards: { way: 1, room: 400, roomAbove: 326, above: { 2: 3 } },
    at: { x: -482, y: 34 },
    held: [{ left: 158 }, { left: 22 }],
    head: { x: -556, y: -88 },
  },
  left: {
    cards: { way: 1, room: 345, above: { 3: 2 } },
    at: { x: -482, y: 204 },
    held: [{ left: 158 }, { left: 22 }],
    head: { x: -556, y: 164 },
  },
  right: {
    cards: { way: -1, room: 345, above: { 2: 3, 3: 2 }, corner: 50 },
    at: { x: 482, y: 204 },
    held: [{ right: 158 }, { right: 22 }],
    head: { x: 556, y: 164 },
  },
  // Below is what the right one has, and beside are the round buttons, on narrow screens with a host's menu close to the middle.
  topLeft: {
    cards: { way: 1, room: 460, besideMenu: 260, wide: { players: 2, room: 500, size: 1.2 } },
    at: { x: 66, y: 340, scale: 0.76 },
    held: [{ top: 20 }, { top: 60 }],
    head: { x: -124, y: 300 },
  },
} as const;

/** Where the clock hangs on the portraits of others: where nothing else is in a round. */
const CLOCKS = {
  left: { x: 42, y: -17 },
  right: { x: -42, y: -17 },
  topLeft: { x: -42, y: -17 },
  own: {},
} as const;

/** Where everybody reads what a seat says, however long it is: beside the card in the middle, or below the portrait at the top. */
const WORDS = {
  own: { x: 54, y: -50, align: "left" },
  left: { x: -54, y: 30, align: "right" },
  right: { x: 54, y: 30, align: "left" },
  topLeft: { x: -112, y: 212, align: "right" },
} as const;

export const SeatWords = ({ seat, place }: { seat: number; place: keyof typeof PLACES }) => (
  <Call name={`Words${seat}`} great {...WORDS[place]} active={false}>
    <ZipaiWords />
  </Call>
);

export const ZipaiSide = ({ seat, place }: { seat: number; place: keyof typeof PLACES }) => {
  const { cards, at, held, head } = PLACES[place];
  const words = place === "topLeft" ? BESIDE : AROUND;
  return (
    <>
      <node name={`Side${seat}`} width={2} height={2} {...at}>
        <XWidget config={pinned(held[0])} />
        <ZipaiSeatView draw={(facts) => <Laid {...facts} {...(cards satisfies Room)} />} />
      </node>
      <node name={`Head${seat}`} width={124} {...head}>
        <XWidget config={pinned(held[1])} />
        <Text name="xi" look="number" fontSize={24} {...words.xi} />
        <Text name="bet" look="number" fontSize={22} {...words.bet} />
        {seat > 0 && (
          <node name="clock">
            <Dial name={`TimeClock${seat}`} width={56} fontSize={22} {...CLOCKS[place]}>
              <TimeClock pos={seat} />
            </Dial>
          </node>
        )}
        {/* Above 托管 and 破产, which may be there, too. */}
        <Tag name="mark" mood="night" height={30} y={7} active={false} />
      </node>
      <node name={`Brought${seat}`} y={50}>
        <BroughtCard card={ref("card", HandPoker)} />
        <node name="card" width={74} height={219} active={false}>
          <Sprite />
          <HandPoker face={wholeFace} />
        </node>
      </node>
    </>
  );
};
