/** What lies before the seats of a zipai table. */
import { Text } from "#bundles/kit/basics";
import { Tag } from "#bundles/kit/marks";
import { Call } from "#bundles/kit/moves";
import { pinned, XWidget } from "#client/framework/x-widget";
import { ref, Sprite } from "#engine";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { BroughtCard } from "#games/shared/zipai/table/brought-card";
import { ZipaiWords } from "#games/shared/zipai/table/calls";
import { type SeatFacts, ZipaiSeatView } from "#games/shared/zipai/table/views";
import { LAID, LaidCard, LaidGroup, wholeFace } from "./cards";

/** Units between melds and let-go cards, and from one to the next. */
const GAP = 12;
const STEP = LAID.width + 3;
/** With open hands, all is smaller and the let-go cards lie below. */
const OPEN = { scale: 0.8, gap: 8 };

/** Melds begin at the seat; the cards that nobody wanted follow in lines. */
const Laid = ({ melds, hand, row, way, room }: SeatFacts & { way: 1 | -1; room: number }) => {
  const scale = hand.length ? OPEN.scale : 1;
  const tallest = Math.max(3, ...melds.map(({ cards }) => cards.length), ...hand.map(({ length }) => length));
  const below = (tallest - 1) * LAID.step + LAID.height + OPEN.gap;
  const after = melds.length ? melds.length * STEP + GAP : 0;
  const [begin, top] = hand.length ? [0, -below] : [after, 0];
  const line = Math.max(3, Math.floor((room / scale - begin) / STEP));
  const left = (x: number) => (way > 0 ? x : -x - LAID.width);
  return (
    <node scale={scale}>
      {melds.map(({ cards }, i) => (
        <LaidGroup codes={cards} x={left(i * STEP)} />
      ))}
      {hand.map((cards, i) => (
        <LaidGroup codes={cards} x={left(after + i * STEP)} />
      ))}
      {row.map((code, i) => (
        <LaidCard
          code={code}
          x={left(begin + (i % line) * STEP) + LAID.width / 2}
          y={top - LAID.height / 2 - Math.floor(i / line) * (LAID.height + 3)}
          opacity={215}
        />
      ))}
    </node>
  );
};

/** The words around a portrait, seen from its middle. */
const AROUND = { xi: { x: 0, y: -126 }, bet: { x: 0, y: 62 } } as const;
const BESIDE = { xi: { x: 104, y: -52 }, bet: { x: -84, y: 0 } } as const;

/** Where the cards of each seat begin, how much room they have to the side, and which edges hold them and the portrait beside them. */
const PLACES = {
  own: {
    way: 1,
    room: 340,
    at: { x: -482, y: 34 },
    held: [{ left: 158 }, { left: 22 }],
    head: { x: -556, y: -88 },
  },
  left: {
    way: 1,
    room: 340,
    at: { x: -482, y: 226 },
    held: [{ left: 158 }, { left: 22 }],
    head: { x: -556, y: 164 },
  },
  right: {
    way: -1,
    room: 340,
    at: { x: 482, y: 226 },
    held: [{ right: 158 }, { right: 22 }],
    head: { x: 556, y: 164 },
  },
  // Below is what the right one has.
  top: {
    way: 1,
    room: 420,
    at: { x: 168, y: 340, scale: 0.78 },
    held: [{ top: 20 }, {}],
    head: { x: -40, y: 300 },
  },
} as const;

/** Where the card lies that a seat has brought, and what it says. */
const MIDDLES = { own: 0, left: -80, right: 80, top: 0 } as const;

export const ZipaiSide = ({ seat, place }: { seat: number; place: keyof typeof PLACES }) => {
  const { way, room, at, held, head } = PLACES[place];
  const words = place === "top" ? BESIDE : AROUND;
  return (
    <>
      <node name={`Side${seat}`} width={2} height={2} {...at}>
        <XWidget config={pinned(held[0])} />
        <ZipaiSeatView draw={(facts) => <Laid {...facts} way={way} room={room} />} />
      </node>
      <node name={`Head${seat}`} width={124} {...head}>
        <XWidget config={pinned(held[1])} />
        <Text name="xi" look="number" fontSize={24} {...words.xi} />
        <Text name="bet" look="number" fontSize={22} {...words.bet} />
        <Tag name="mark" mood="night" height={34} active={false} />
      </node>
      <node name={`Brought${seat}`} x={MIDDLES[place]} y={50}>
        <BroughtCard card={ref("card", HandPoker)} />
        <node name="card" width={74} height={219} active={false}>
          <Sprite />
          <HandPoker face={wholeFace} />
        </node>
      </node>
      <Call name={`Words${seat}`} great x={at.x + way * 150} y={at.y - 60} active={false}>
        <ZipaiWords />
      </Call>
    </>
  );
};
