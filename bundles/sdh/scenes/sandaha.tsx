/*
 * Lays out the table of one card game as a static 1280 by 720 scene tree; the play itself is left
 * to the table components it mounts. Those components get their looks as draw functions
 * (drawScore, drawBids and so on) and reach their nodes through ref paths and node names, so a
 * name here is part of the wiring and not a mere label. Seats are numbers from 0, the player's
 * own, and the same number picks the entry of SIDES and goes into names such as TimeClock1. Many
 * nodes start inactive, and nothing in this scene switches them on.
 */
import eye from "icon:fluent-emoji-flat/eye";
import { EarlyShuffle } from "#bundles/game/lucky-shuffle";
import { operation, type Place, TableFrame } from "#bundles/game/table";
import { FAR, Image, type Piece, type Pressed, Text } from "#bundles/kit/basics";
import { Bubble } from "#bundles/kit/bubbles";
import { ActionButton, IconButton } from "#bundles/kit/buttons";
import { pokerCards } from "#bundles/kit/cards/poker";
import { enamel } from "#bundles/kit/enamel";
import { iconPicture, icons } from "#bundles/kit/icons";
import { Call } from "#bundles/kit/moves";
import { NightBox } from "#bundles/kit/night";
import { Dial } from "#bundles/kit/players";
import { ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { OwnHand, PlayedCards, ShownHand } from "#bundles/poker/rows";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { pinned, XWidget } from "#client/framework/x-widget";
import { TimeClock } from "#client/table/time-clock";
import { Tips } from "#client/table/tips";
import { type Picture, ref } from "#engine";
import { BottomPile } from "#games/sandaha/table/bottom-pile";
import { SdhCalls } from "#games/sandaha/table/calls";
import {
  BidPanel,
  BottomPanel,
  CountMark,
  ScorePanel,
  SuitMark,
  TrumpPanel,
  VotePanel,
} from "#games/sandaha/table/panel";
import { SDHGameTable } from "#games/sandaha/table/sdh-game-table";
import { SdhSeatView } from "#games/sandaha/table/seat-view";
import { TurnClock } from "#games/sandaha/table/turn-clock";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { BottomCard, playedTrump, trumpCard } from "../cards";
import { Counter } from "../counter";
import { drawBids, drawBottom, drawCount, drawScore, drawSuits, drawTrumps, drawVote } from "../panels";
import { Fireworks, Ribbons } from "../praise";
import results from "../results";

/**
 * The position in this list is the seat number: 0 is the player, 1 sits on the right, 2 at the
 * top, 3 on the left. SIDES follows the same order, and the scene builds one Side for each entry,
 * so the two lists must be changed together. A fifth place without its entry in SIDES would make
 * Side throw as it takes undefined apart.
 */
const SEATS = ["ownAbove", "rightBelow", "top", "leftBelow"] as const satisfies readonly Place[];

/** Of cards on the table. */
const SMALL = 0.72;

/**
 * From the middle of a portrait: the seat's cards, its clock, the tip of its bubble, and what it tells of its suits. The
 * player's own cards lie in the middle, and all that they say in one place beside the portrait.
 */
const SIDES = [
  { cards: { y: -78 }, said: { left: 138 }, saidY: -46, suits: { from: "left" } },
  {
    y: 112,
    side: { right: 84 },
    cards: { x: -140, y: -60, anchorX: 1 },
    bubble: -46,
    clock: -96,
    suits: { x: -54, y: 56, from: "right" },
  },
  {
    x: -40,
    y: 300,
    cards: { x: 40, y: -124 },
    said: { top: 14 },
    bubble: 182,
    clock: 222,
    clockY: 26,
    suits: { x: -54, from: "right" },
  },
  {
    y: 112,
    side: { left: 84 },
    cards: { x: 140, y: -60, anchorX: 0 },
    bubble: 46,
    clock: 96,
    suits: { x: 54, y: 56, from: "left" },
  },
] as const;

/** As high as a portrait. */
const SAID = 92;

/**
 * All that belongs to one seat, placed around the middle of its portrait. SdhSeatView finds its
 * parts by path, so "said/call", "said/raised" and "said/suits" must match the names of the nodes
 * further down. The count hangs inside the played cards, which are drawn at 0.72; its own scale of
 * 1 / 0.72 cancels that, so it keeps its full size. The sign of bubble picks the side: at seat 1,
 * -46 opens the bubble to the left and puts the seal at -76, while seat 3 has 46 and 76.
 */
const Side = ({ seat }: { seat: number }) => {
  // The entries of SIDES have different keys, and the wider type lets the absent ones be read as
  // undefined. Missing offsets become 0, but clock has no default on purpose: without it no Dial
  // is drawn here, as for seat 0, whose clock stands among the moves. What remains in place is x
  // and y, and it is spread onto the outer node. A new key in SIDES must therefore be taken out
  // here too, or it ends up as a property of that node.
  const {
    cards,
    side,
    said,
    saidY = 0,
    bubble = 0,
    clock,
    clockY = 0,
    suits: { from, ...suits },
    ...place
  }: Partial<Record<"x" | "y" | "saidY" | "bubble" | "clock" | "clockY", number>> & {
    /**
     * Handed on to PlayedCards unread, so its exact shape does not matter here.
     */
    cards: object;
    /**
     * The direction goes to drawSuits and is split off first, so that only x and y reach the suits
     * node.
     */
    suits: { x?: number; y?: number; from: "left" | "right" };
  } & Partial<Record<"side" | "said", Parameters<typeof pinned>[0]>> = SIDES[seat]!;
  // Without a size of its own, so that the offsets in SIDES count from a single point. Only seats
  // 1 and 3 have a side to be pinned to.
  return (
    <node name={`Side${seat}`} width={0} height={0} {...place}>
      {side && <XWidget config={pinned(side)} />}
      <SdhSeatView
        cards={ref(`OutCardManager${seat}`, PokerOutCardManager)}
        call={ref("said/call")}
        raised={ref("said/raised")}
        suits={ref("said/suits", SuitMark)}
        count={ref(`OutCardManager${seat}/count`, CountMark)}
      />
      <PlayedCards seat={seat} card={playedTrump} {...cards} scale={SMALL}>
        <node name="count" scale={1 / SMALL} zIndex={FAR}>
          <CountMark draw={drawCount} />
        </node>
      </PlayedCards>
      {/* On high screens the seat above goes up, and its cards stay with the others. */}
      <node name="said" width={0} height={SAID} y={saidY}>
        {said && <XWidget config={pinned(said)} />}
        <node name="suits" {...suits}>
          <SuitMark draw={drawSuits(from)} />
        </node>
        <Bubble name="call" side={bubble < 0 ? "left" : "right"} x={bubble} active={false}>
          <Text name="best" fontSize={30} bold color={ink.chosen} />
        </Bubble>
        <Seal name="raised" text="拍" x={bubble + (bubble < 0 ? -30 : 30)} y={30} active={false} />
        {clock !== undefined && (
          <Dial name={`TimeClock${seat}`} width={62} x={clock} y={clockY}>
            <TimeClock pos={seat} />
          </Dial>
        )}
      </node>
    </node>
  );
};

/** The game's name, as if it were woven into the cloth: one table serves them all. */
const WOVEN = { font: "brush", fontSize: 62, spacing: 14, color: 0x0b2a25, opacity: 80 } as const;

/**
 * Pile and Buried both build this many card nodes up front, whatever the state of the game. They
 * share the number so that the bottom and what is buried in its place stay equally large.
 */
const BOTTOM_CARDS = 8;

/** The bottom, face down, while the players bid. */
const Pile = (props: Piece) => (
  <node name="pile" active={false} {...props}>
    <BottomPile closed={{ scale: 0.29, step: 28 }} open={{ scale: 0.6, step: 75, y: -84 }} />
    {Array.from({ length: BOTTOM_CARDS }, () => (
      <BottomCard />
    ))}
  </node>
);

/** What the banker buries, face down, on its way out of the game. */
const Buried = (props: Piece) => (
  <node name="buried" {...props}>
    {Array.from({ length: BOTTOM_CARDS }, () => (
      <Image picture={pokerCards.paimian!} anchorY={0} active={false} />
    ))}
  </node>
);

/** Beside the round buttons, while there is something to see or to give up. */
const SideButton = ({
  right,
  ...props
}: Piece<Pressed & { right: number; icon: Picture; caption: string }>) => (
  <IconButton y={-94} active={false} {...props}>
    <XWidget config={pinned({ right })} />
  </IconButton>
);

/**
 * What the player can press on a turn, handed to TableFrame as its moves. The buttons have widths
 * but no positions, so their order here is all that this component says about their arrangement,
 * with the clock after the first three. Each takes its wiring from operation, whose key must be
 * the one the game uses for that move. TimeClock0 belongs to seat 0 and completes the clocks that
 * Side draws for seats 1 to 3; giving SIDES[0] a clock as well would create a second node of that
 * name.
 */
const Moves = () => (
  <>
    <ActionButton mood="jade" text="拌禾" width={150} height={66} {...operation("banhe")} />
    <ActionButton mood="jade" text="不同意" width={180} height={66} {...operation("butongyi")} />
    <ActionButton mood="jade" text="不加倍" width={180} height={66} {...operation("bujiabei")} />
    <Dial name="TimeClock0">
      <TurnClock pos={0} />
    </Dial>
    <ActionButton text="加倍" width={170} height={66} {...operation("jiabei")} />
    <ActionButton mood="red" text="超级加倍" width={200} height={66} {...operation("chaojijiabei")} />
    <ActionButton text="加拍" width={160} height={66} {...operation("pai")} />
    <ActionButton mood="jade" text="不叫" width={190} height={66} {...operation("bujiao")} />
    <ActionButton text="提示" width={180} height={66} {...operation("tishi")} />
    <ActionButton mood="red" text="出牌" width={180} height={66} {...operation("chupai")} />
    <ActionButton mood="red" text="埋牌" width={230} height={66} {...operation("maipai")} />
    <ActionButton mood="red" text="同意" width={180} height={66} {...operation("tongyi")} />
    <EarlyShuffle />
  </>
);

/**
 * Positions hold for the designed size, and pins tie some nodes to the edges. The two agree where
 * they can: the score is 428 wide around x = -410, which leaves 640 - 410 - 214 = 16 to the left
 * edge, the same 16 as in its pin, and the bottom panel mirrors it. The cards laid down use seat
 * 4, a number that no player has. The button for peeking passes its own y, which replaces the -94
 * of SideButton because the properties are spread after it. SdhCalls refers to "words", so the
 * Call must keep that name.
 */
export default (
  <scene name="sandaha" width={1280} height={720}>
    <SDHGameTable />
    <SceneDialogs prefabs={[results]} />
    <TableFrame
      onCloth={
        <node name="woven">
          <Text name="title" {...WOVEN} y={128} />
        </node>
      }
      seats={SEATS}
      moves={<Moves />}
      movesY={-120}
    >
      <node name="score" x={-410} y={242} width={428} height={98}>
        <ScorePanel draw={drawScore} />
        <XWidget config={pinned({ left: 16, top: 68 })} />
      </node>
      <node name="bottom" x={410} y={242} width={428} height={98}>
        <BottomPanel draw={drawBottom} />
        <XWidget config={pinned({ right: 16, top: 68 })} />
      </node>
      <Counter />
      <Pile y={230} />
      <NightBox name="tips" active={false}>
        <Tips />
        <Text name="text" look="light" fontSize={22} overflow="wrap" />
      </NightBox>
      {SEATS.map((_, seat) => (
        <Side seat={seat} />
      ))}
      <ShownHand seat={1} card={trumpCard} hand={{ cardSpace: 42 }} anchorX={1} x={475} />
      <ShownHand seat={2} card={trumpCard} hand={{ cardSpace: 36 }} anchorX={0.5} y={116} />
      <ShownHand seat={3} card={trumpCard} hand={{ cardSpace: 42 }} anchorX={0} x={-475} />
      <OwnHand card={trumpCard} />
      <Buried y={30} />
      <node name="bids" y={58}>
        <BidPanel draw={drawBids} />
      </node>
      <node name="vote" y={20}>
        <VotePanel draw={drawVote} />
      </node>
      <node name="laidDown" y={20}>
        <PlayedCards seat={4} card={playedTrump} scale={SMALL} />
      </node>
      <node name="trumps" y={22}>
        <TrumpPanel draw={drawTrumps} />
      </node>
      <SideButton icon={enamel("scroll")} caption="上一轮" {...operation("history")} x={364} right={248} />
      <SideButton
        icon={icons.whiteFlag}
        caption="投降"
        {...operation("giveUp", "touxiang")}
        x={440}
        right={176}
      />
      <SideButton
        icon={iconPicture(eye)}
        caption="看底牌"
        {...operation("peek")}
        // Between the news, the bids and who sits on the right.
        x={412}
        y={246}
        right={200}
      />
      <Text name="question" look="light" fontSize={26} y={-60} />
      <Text name="late" look="lightQuiet" />
      <Text name="points" look="light" fontSize={64} bold color={ink.score} x={-190} y={40} active={false} />
      <node name="calls" y={40}>
        <SdhCalls words={ref("words")} />
        <Ribbons />
        <Fireworks />
        <Call name="words" great active={false} />
      </node>
    </TableFrame>
  </scene>
);

export { scenes as samples } from "../samples";
