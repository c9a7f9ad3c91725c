/** The card recorder: how many of the cards that matter nobody has shown yet, in place of the bottom. */
import { Fill, type Piece, Text } from "#bundles/kit/basics";
import { IconButton } from "#bundles/kit/buttons";
import { SuitSign } from "#bundles/kit/cards/trumps";
import { enamel } from "#bundles/kit/enamel";
import { NightBox } from "#bundles/kit/night";
import { ink } from "#bundles/kit/theme";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Mask, ref } from "#engine";
import { BIG_JOKER, FACE_NAMES, faceOf, SMALL_JOKER } from "#games/shared/poker/cards";
import { RecorderPlace } from "#games/shared/poker/table/card-recorder";

/** Where the player takes a thing that they own: before the panels, where no news run. */
const TOOL = { right: 452, y: 246 };

/** It ends above the portrait of who sits on the right. */
const BOX = { width: 428, height: 132 };
const MIDDLE = 225;
/** Trumps in every suit, the best side cards, and what counts points. */
const FACES = [7, 2, 1, 13, 10, 5];
/** What lies below doesn't shine through. */
const GROUND = 0x12372f;
const ROW = 25;
const TOP = 52;

const Count = ({ left, ...node }: Piece<{ left: number }>) => (
  <Text
    look="light"
    string={String(left)}
    fontSize={24}
    bold
    color={left === 1 ? ink.score : ink.light}
    opacity={left ? 255 : 90}
    {...node}
  />
);

const drawCounter = (deck: readonly number[], seen: readonly number[]) => {
  const count = (cards: readonly number[], card: number) => cards.filter((one) => one === card).length;
  const left = (card: number) => Math.max(0, count(deck, card) - count(seen, card));
  const faces = FACES.filter((face) => deck.some((card) => faceOf(card) === face));
  const at = (i: number) => -138 + i * 42;
  return (
    <node>
      <Fill width={BOX.width - 12} height={BOX.height - 12} color={GROUND} />
      {faces.map((face, i) => (
        <Text look="lightQuiet" string={FACE_NAMES[face - 1]!} x={at(i)} y={TOP} />
      ))}
      {[3, 2, 1, 0].map((suit, row) => (
        <node y={TOP - (row + 1) * ROW}>
          {row % 2 === 1 && <Fill width={302} height={ROW} color={0xffffff} opacity={18} x={-52} />}
          <SuitSign suit={suit} width={24} x={-184} />
          {faces.map((face, i) => (
            <Count left={left(16 * suit + face)} x={at(i)} />
          ))}
        </node>
      ))}
      <Text look="lightQuiet" string="大王" x={158} y={48} />
      <Count left={left(BIG_JOKER)} x={158} y={20} />
      <Text look="lightQuiet" string="小王" x={158} y={-16} />
      <Count left={left(SMALL_JOKER)} x={158} y={-44} />
    </node>
  );
};

export const Counter = () => (
  <node name="GameCountCard" {...BOX} x={410} y={MIDDLE} active={false}>
    <RecorderPlace cells={(deck, seen) => [drawCounter(deck, seen)]} content={ref("strip/content")} />
    <XWidget config={pinned({ right: 16, top: 68 })} />
    <node name="strip" {...BOX}>
      <Mask />
      <NightBox name="content" {...BOX} active={false} />
    </node>
    <IconButton
      name="recorder"
      icon={enamel("abacus")}
      x={BOX.width / 2 - TOOL.right - 28 + 16}
      y={TOOL.y - MIDDLE}
      onClick="onOperate"
      data="recorder"
    />
  </node>
);
