/** The scene of a game in which players get rid of their cards: what each seat does, the player's hand and the buttons. */
import { OwnClock, operation, type Place, TableFrame } from "#bundles/game/table";
import { type Piece, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { Glow } from "#bundles/kit/festive";
import { Tag } from "#bundles/kit/marks";
import { Call } from "#bundles/kit/moves";
import { Dial } from "#bundles/kit/players";
import { pinned, XWidget } from "#client/framework/x-widget";
import { seated } from "#client/table/fixtures";
import { GamePlayer } from "#client/table/game-player";
import { TimeClock } from "#client/table/time-clock";
import { type Children, ClipPlayer, generalClips, Label, type Node, ref } from "#engine";
import type { CardOrder } from "#games/shared/poker/table/hand-groups";
import type { NamedLook } from "#games/shared/poker/table/named-seat-view";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { SheddingSeatView } from "#games/shared/poker/table/shedding-seat-view";
import { Recorder } from "./recorder";
import { OwnHand, PlayedCards, ShownHand } from "./rows";

/**
 * Where a seat's cards lie, and where a replay shows its hand. Where there is no room for it, a replay can be seen from that
 * seat instead, and `count` says where the player reads how many cards are left; else it stands on the portrait.
 */
const SIDES = {
  own: { played: { y: 20 } },
  overHand: { played: { y: -26 } },
  middleRight: {
    played: { anchorX: 1, y: 38, side: { right: 206 } },
    count: { x: 58, y: -26 },
  },
  middleLeft: {
    played: { anchorX: 0, y: 164, side: { left: 206 } },
    count: { x: -58, y: -6 },
  },
  besideButtons: {
    // Right of the tag below the portrait.
    played: { anchorX: 0, x: -98, y: 206, side: { top: 153 } },
    count: { x: -50, y: 46 },
  },
  right: {
    played: { anchorX: 1, y: 134, side: { right: 180 }, isCentered: true },
    hand: { anchorX: 1, y: 30, side: { right: 160 } },
  },
  left: {
    played: { anchorX: 0, y: 134, side: { left: 180 }, isCentered: true },
    hand: { anchorX: 0, y: 30, side: { left: 160 } },
  },
} satisfies Partial<Record<Place, unknown>>;

/** The parts that every seat's view shows. A game with a view of its own spreads them into it. */
export const seatParts = (seat: number) => ({
  cards: ref(`OutCardManager${seat}`, PokerOutCardManager),
  pass: ref("pass"),
  left: ref("left/text", Label),
  jingbao: ref("jingbao"),
  glow: ref("glow"),
});

interface SideProps {
  seat: number;
  side?: Parameters<typeof pinned>[0];
  /** the component that shows the seat; the plain one if not given */
  view?: Children;
  count?: { x: number; y: number } | undefined;
  isCentered?: boolean;
  lines?: Lines | undefined;
}

/** How long the lines of a play beside a player may be, in units of a whole card, and how many cards they hold. */
type Lines = Partial<Pick<PokerOutCardManager, "room" | "lineLength">>;

/** What a seat has done: its cards begin or end at this place, or have their middle there. */
const Side = ({
  seat,
  anchorX = 0.5,
  side,
  view,
  count,
  isCentered = false,
  lines = {},
  children,
  ...node
}: Piece<SideProps>) => {
  const inwards = 1 - 2 * anchorX;
  // At its lower edge, where it covers neither the name nor what hangs above the table.
  const onPortrait = { x: inwards * -97, y: 3 };
  return (
    <node name={`Side${seat}`} width={2} height={2} {...node}>
      {side && <XWidget config={pinned(side)} />}
      <Glow name="glow" width={300} height={190} active={false} />
      {view ?? <SheddingSeatView {...seatParts(seat)} />}
      <PlayedCards seat={seat} anchorX={anchorX} isCentered={isCentered} {...lines} />
      <Call name="pass" text="不要" x={inwards * 70} active={false} />
      {seat > 0 && (
        <Dial name={`TimeClock${seat}`} width={62} x={inwards * 36}>
          <TimeClock pos={seat} />
        </Dial>
      )}
      <Tag name="left" mood="night" height={32} {...(count ?? onPortrait)} active={false} />
      <Tag name="jingbao" text="报单" {...(count ? { x: inwards * 40, y: 90 } : onPortrait)} active={false}>
        <ClipPlayer clips={{ warn: generalClips.pulse }} autoPlay="warn" />
      </Tag>
      {children}
    </node>
  );
};

/** Cards lie beside the seats. */
const GAINS = { belowNames: true };

/**
 * The frame of such a table. `marks` is what the game shows beside a seat's cards, with `inwards` the way to the middle;
 * `view` is its own component for them, and `portraits` what stands on the players' portraits. `before` and `after` are
 * buttons beside those of a turn, left and right; `hand` is how the player's cards lie, and `own` where their plays do.
 * What is `below` may be covered by plays.
 */
export const SheddingScene = ({
  seats = ["own", "right", "left"],
  order,
  calls,
  view,
  marks,
  portraits,
  before,
  after,
  hand = {},
  shown = {},
  own = {},
  callsY = 128,
  notesY,
  notes = notesY === undefined
    ? { advice: { y: -134 }, late: { y: -166 } }
    : { advice: { y: notesY }, late: { align: "left", x: -384, y: notesY } },
  lines,
  below,
  children,
  ...table
}: Omit<Parameters<typeof TableFrame>[0], "seats" | "moves" | "marks"> & {
  /** where each seat stands, the player's own first */
  seats?: readonly (keyof typeof SIDES)[];
  order: CardOrder;
  /** what players say: the game's `SheddingCalls` */
  calls: Children;
  view?: (seat: number) => Children;
  marks?: (inwards: number) => Children;
  portraits?: Parameters<typeof TableFrame>[0]["marks"];
  before?: Children;
  after?: Children;
  hand?: Parameters<typeof OwnHand>[0];
  /** how replays show the hands of the others */
  shown?: Omit<Parameters<typeof ShownHand>[0], "seat">;
  own?: { x?: number; y?: number };
  /** Where words burst in. */
  callsY?: number;
  /** Where the player reads that nothing beats the last play, or for whom all wait, when cards lie below the buttons. */
  notesY?: number;
  /** The same two, where they have places of their own. */
  notes?: Record<"advice" | "late", Omit<Parameters<typeof Text>[0], "name" | "string">>;
  lines?: Lines;
  below?: Children;
}) => (
  <TableFrame
    gains={GAINS}
    {...table}
    marks={portraits}
    seats={seats}
    moves={
      <>
        <ActionButton mood="jade" text="不出" width={150} height={62} {...operation("buyao")} />
        {before}
        <OwnClock />
        <ActionButton text="提示" width={150} height={62} {...operation("tishi")} />
        <ActionButton mood="red" text="出牌" width={150} height={62} {...operation("chupai")} />
        {after}
      </>
    }
  >
    <node name="blasts" />
    {below}
    {seats.map((place, seat) => {
      const look = SIDES[place];
      if (!("hand" in look)) return null;
      const { side, ...at } = look.hand;
      return (
        <ShownHand seat={seat} order={order} {...at} {...shown}>
          {side && <XWidget config={pinned(side)} />}
        </ShownHand>
      );
    })}
    {seats.map((place, seat) => {
      const { played, count }: { played: Piece; count?: { x: number; y: number } } = SIDES[place];
      const { anchorX = 0.5 } = played;
      return (
        <Side
          seat={seat}
          {...played}
          {...(seat === 0 && own)}
          count={count}
          view={view?.(seat)}
          lines={seat ? lines : undefined}
        >
          {marks?.(1 - 2 * anchorX)}
        </Side>
      );
    })}
    <OwnHand order={order} {...hand} />
    <Text name="advice" look="light" fontSize={26} {...notes.advice} />
    <Text name="late" look="lightQuiet" fontSize={22} {...notes.late} />
    <node name="calls" y={callsY}>
      {calls}
      <Call name="words" great active={false} />
    </node>
    <Recorder />
    {children}
  </TableFrame>
);

/** For samples in the gallery: so many players sit around the table. */
export const seatPlayers = (scene: Node, count: number): void => {
  for (const [seat, player] of seated(count).entries())
    scene.need(`Player${seat}`, GamePlayer).data = Object.assign(player, { score: 12 - 9 * seat });
};

/** For samples in the gallery: what the seats of a scene show. */
export const showSeats = (scene: Node, looks: readonly Partial<NamedLook>[]): void => {
  seatPlayers(scene, looks.length);
  const hasBest = looks.some(({ isBest }) => isBest);
  for (const [seat, look] of looks.entries())
    scene.need(`Side${seat}`, SheddingSeatView).show({
      last: null,
      left: null,
      isLast: false,
      isBest: false,
      isBeaten: hasBest && !look.isBest,
      ...look,
    });
};
