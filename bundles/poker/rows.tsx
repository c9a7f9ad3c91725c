/** The cards at the tables of all poker games: the player's hand, and what the seats have played. */
import { FAR, Image, type Piece } from "#bundles/kit/basics";
import { CARD, pokerEdge, pokerFace } from "#bundles/kit/cards/poker";
import { chosenEdge, RowLight, SetMark } from "#bundles/kit/cards/sets";
import { PlayLine } from "#bundles/kit/moves";
import { Seal } from "#bundles/kit/values";
import { pinned, XWidget } from "#client/framework/x-widget";
import { type Prefab, ref, type Settable, Sprite } from "#engine";
import { ButtonMargin } from "#games/shared/poker/table/button-margin";
import type { CardOrder } from "#games/shared/poker/table/hand-groups";
import { HandPoker } from "#games/shared/poker/table/hand-poker";
import { PokerHandCardManager } from "#games/shared/poker/table/poker-hand-card-manager";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";

/** Around a chosen card, where the hand has several rows. */
export const ChosenRing = () => <Image name="ring" picture={chosenEdge} active={false} />;

const plain = (
  <node {...CARD}>
    <Sprite />
    <HandPoker face={pokerFace} edge={pokerEdge} ring={ref("ring")} />
    <ChosenRing />
  </node>
);

/** The player's own hand, along the lower edge of every screen; by its `anchorX`, it begins `left` or has its middle there. */
export const OwnHand = ({
  left = 20,
  right = 20,
  bottom = 6,
  anchorX = 0.5,
  ...props
}: Partial<Settable<PokerHandCardManager>> & {
  left?: number;
  right?: number;
  bottom?: number;
  anchorX?: number;
}) => (
  <>
    <node name="ground" width={FAR} height={FAR} zIndex={-1}>
      <ButtonMargin />
    </node>
    <PlayLine name="outCardLine" y={-28} />
    <node name="HandCardManager0" {...CARD} anchorX={anchorX} y={-274}>
      <PokerHandCardManager
        card={plain}
        mark={SetMark}
        isSunk={bottom < 0}
        ground={ref("../ground")}
        outCardLine={ref("../outCardLine")}
        {...props}
      />
      <XWidget config={pinned({ left, right, bottom })} />
    </node>
  </>
);

/** Of cards beside a seat. */
const SMALL = 0.62;

/** The hand of another seat, which only replays show. By its `anchorX`, it begins at `x` or ends there. */
export const ShownHand = ({
  seat,
  card = plain,
  order = null,
  hand = {},
  children,
  ...node
}: Piece<{
  seat: number;
  card?: Prefab;
  order?: CardOrder | null;
  /** How its cards lie, where a row has no room for them. */
  hand?: Partial<Settable<PokerHandCardManager>>;
}>) => (
  <node name={`HandCardManager${seat}`} width={700} height={CARD.height} scale={SMALL} {...node}>
    <PokerHandCardManager card={card} cardSpace={60} touchEnable={false} order={order} {...hand} />
    {children}
  </node>
);

/** Over all cards of a play. */
const MOST = 99;

/** What a seat has just played. By its `anchorX`, it begins at `x`, ends there or has its middle there. */
export const PlayedCards = ({
  seat,
  card = plain,
  rises = null,
  isCentered = false,
  lineLength = 9,
  room = Number.POSITIVE_INFINITY,
  children,
  ...node
}: Piece<{ seat: number; card?: Prefab } & Partial<Settable<PokerOutCardManager>>>) => (
  <node name={`OutCardManager${seat}`} scale={SMALL} {...node}>
    <PokerOutCardManager
      card={card}
      rises={rises}
      isCentered={isCentered}
      lineLength={lineLength}
      room={room}
      light={ref("light")}
      seal={ref("seal")}
    />
    <RowLight name="light" zIndex={-2} active={false} />
    <Seal name="seal" text="大" mood="amber" scale={1 / SMALL} zIndex={MOST} active={false} />
    {children}
  </node>
);
