/** Where the player arranges: recommendations or patterns on the left, the three rows, and what to press below them. */
import { Image, Text } from "#bundles/kit/basics";
import { ActionButton, TextButton } from "#bundles/kit/buttons";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Mark, Tag } from "#bundles/kit/marks";
import { NightBox } from "#bundles/kit/night";
import { Avatar } from "#bundles/kit/players";
import { ink } from "#bundles/kit/theme";
import { Offers, Patterns, ROWS } from "#bundles/sss/choices";
import { glow, markedColor } from "#bundles/sss/pile";
import { Head } from "#client/framework/head";
import { Button, ref, Sprite } from "#engine";
import { HandLayout, RAISE } from "#games/shared/poker/table/hand-layout";
import { isSpecial, ROW_SIZES, type RowPlace } from "#games/sss/rules/groups";
import { isGreat, kindName } from "#games/sss/rules/kinds";
import { readRow } from "#games/sss/rules/rows";
import type { ArrangerView } from "#games/sss/table/arranger";
import { type Arranging, fitting, isFull } from "#games/sss/table/arranging";

/** The rows fill the panel, or leave room for the hand below them. */
const LOOKS = {
  offers: { height: 155, top: 206, step: 164, scale: 0.89, cardStep: 107 },
  byHand: { height: 121, top: 222, step: 130, scale: 0.7, cardStep: 84 },
} as const;
/**
 * Reaches from -260 to 620, which leaves the left of the table to the offers or patterns around x
 * = -456.
 */
const ROW = { x: 180, width: 880 };
/** The middle of the cards in a row. */
const CARDS_X = 208;
/** Where fingers reach the cards that lie in no row yet, raised ones too. */
export const HAND = { x: 180, y: -238, width: 880, height: CARD.height + 2 * RAISE };
/**
 * Puts all cards of the hand into one row, centred on 0, so users of these places have to add
 * HAND.x themselves, as Cards does. An empty hand gives an empty list of cards.
 */
export const handLayout = (count: number) =>
  new HandLayout(
    Array.from({ length: count }, (_, column) => ({ row: 0, column })),
    { card: CARD, width: HAND.width, anchorX: 0.5, space: CARD.width * 0.95, columnHeight: null },
  );
/**
 * Shared by the hint, the buttons of Confirm and the heads of the others, so that they stand in
 * one line. The hand lies at nearly the same height, which is one reason why Confirm waits until
 * the rows are full.
 */
const BOTTOM = -282;

/** Cards keep their names on the way, so that everybody sees them go. Larger decks have some of them twice. */
const named = () => {
  // Counts how often each code has come up so far. The first card with code 5 becomes "5 1" and
  // its twin "5 2", so no two nodes share a name.
  const seen = new Map<number, number>();
  return (code: number) => {
    seen.set(code, (seen.get(code) ?? 0) + 1);
    return `${code} ${seen.get(code)}`;
  };
};

type Look = (typeof LOOKS)[keyof typeof LOOKS];

/**
 * Centres a row on CARDS_X, whatever its size. With the look for offers, five cards start at 208 -
 * 2 * 107 = -6 and end at 422. The height follows the order of ROWS and not the value of place:
 * the second row lies at 206 - 164 = 42.
 */
const slotPlace = (look: Look, place: RowPlace, slot: number) => ({
  x: CARDS_X + (slot - (ROW_SIZES[place] - 1) / 2) * look.cardStep,
  y: look.top - ROWS.findIndex((row) => row.place === place) * look.step,
});
/**
 * Used for the card and for the light around it, which would come apart if only one of them rose.
 */
const PICKED_RISE = 12;

/** Light around the card that waits for the one to change places with. */
const Picked = ({ state: { picked } }: { state: Arranging }) => {
  if (!picked) return null;
  // Measured with the look for offers only, so the light meets its card while the player is not
  // arranging by hand.
  const { x, y } = slotPlace(LOOKS.offers, picked.place, picked.slot);
  // The card as drawn, plus 6 on each side for the light to show.
  const [width, height] = [CARD.width, CARD.height].map((side) => side * LOOKS.offers.scale + 12);
  return <Image picture={glow} width={width!} height={height!} x={x} y={y + PICKED_RISE} />;
};

const Cards = ({ view: { state, room } }: { view: ArrangerView }) => {
  const { arrangement, byHand, picked, raised } = state;
  const look = byHand ? LOOKS.byHand : LOOKS.offers;
  // A fresh counter for every drawing. If it were kept, the next drawing would go on counting and
  // call the same card "5 2" instead of "5 1", and its node could not be recognised by name.
  const name = named();
  const { hand } = arrangement;
  const { places } = handLayout(hand.length);
  return (
    <node name="cards">
      {ROWS.flatMap(({ place }) =>
        arrangement.rows[place]!.map((code, slot) => {
          // Open slots leave before name is called, so they do not disturb the counting.
          if (code === undefined) return null;
          const { x, y } = slotPlace(look, place, slot);
          // Both have to match, since the same slot number exists in every row. With nothing
          // picked the first comparison already fails.
          const isPicked = picked?.place === place && picked.slot === slot;
          // The button sends place and slot, separated by a space, to onCard. Cards in the hand
          // have no button of their own; their raised state goes by position in the hand and not
          // by code, so of two equal cards only the chosen one rises.
          return (
            <PokerCard
              name={name(code)}
              code={code}
              scale={look.scale}
              x={x}
              y={y + (isPicked ? PICKED_RISE : 0)}
              {...markedColor(code, room.marked)}
            >
              <Button onClick="onCard" data={`${place} ${slot}`} press="none" />
            </PokerCard>
          );
        }),
      )}
      {hand.map((code, i) => (
        <PokerCard
          name={name(code)}
          code={code}
          x={HAND.x + places[i]!.x}
          y={HAND.y + (raised.includes(i) ? RAISE : 0)}
          {...markedColor(code, room.marked)}
        />
      ))}
    </node>
  );
};

/** A row's ground: its name, what it is, and whether it stands in the right place. */
const RowGround = ({ state, line }: { state: Arranging; line: number }) => {
  const { arrangement, byHand } = state;
  const look = byHand ? LOOKS.byHand : LOOKS.offers;
  const { place, name } = ROWS[line]!;
  const size = ROW_SIZES[place];
  // Has to exist even for a row that is not full, because its type is read below in any case and
  // only shown once the row is complete.
  const group = arrangement.groups[place]!;
  // The back row of a special hand carries the name of the whole.
  const cardsType = isSpecial(arrangement.groups) ? readRow(group.cards, state.order).kind : group.cardsType;
  const isComplete = arrangement.isComplete(place);
  const isEmpty = arrangement.rows[place]!.every((card) => card === undefined);
  // Zero outside arranging by hand. Above zero it shows the invitation to put cards here; at zero
  // a row with cards offers to take them back instead. The two share the right end of the row and
  // so never appear together.
  const fits = byHand ? fitting(state, place) : 0;
  // Children count from the middle of this box, hence CARDS_X - ROW.x = 28 for the empty slots. By
  // hand, the first of five lies at 28 - 2 * 84 = -140, which is 40 on the table, just where
  // slotPlace puts its card.
  return (
    <NightBox x={ROW.x} y={look.top - line * look.step} width={ROW.width} height={look.height}>
      {byHand && <Button onClick="onRow" data={String(place)} press="none" />}
      <Text look="caption" string={name} fontSize={30} color={ink.number} x={-370} y={isComplete ? 25 : 0} />
      {isComplete && (
        <Tag
          text={kindName(cardsType, place)}
          mood={isGreat(cardsType, place) ? "red" : "jade"}
          height={42}
          x={-370}
          y={-25}
        />
      )}
      {byHand &&
        Array.from({ length: size }, (_, slot) => (
          <NightBox
            width={CARD.width * look.scale}
            height={CARD.height * look.scale}
            x={CARDS_X - ROW.x + (slot - (size - 1) / 2) * look.cardStep}
            opacity={150}
          />
        ))}
      {fits > 0 && <Text look="light" string={`点这里\n放 ${fits} 张`} lineHeight={32} x={350} />}
      {byHand && !isEmpty && fits === 0 && (
        <TextButton text="收回" width={92} x={330} onClick="onClear" data={String(place)} />
      )}
      {isComplete && <Mark sign={arrangement.outOfOrder[place] ? "no" : "yes"} x={byHand ? 404 : 392} />}
    </NightBox>
  );
};

/** What the player can press when all cards lie in rows. */
const Confirm = ({ view: { state } }: { view: ArrangerView }) => {
  const isWrong = state.arrangement.outOfOrder.includes(true);
  // The first that applies wins: rows in the wrong order, then a card waiting for its partner,
  // then the general advice, which is left empty when arranging by hand.
  const hint = isWrong
    ? "倒水了：后一道要比前一道大"
    : state.picked
      ? "再点一张，两张互换"
      : state.byHand
        ? ""
        : "点两张牌可以互换";
  // The jade button changes its name, text and handler together. By hand it swaps the middle and
  // back rows; otherwise it leads to arranging by hand.
  return (
    <>
      <Text look="light" string={hint} x={-92} y={BOTTOM} width={250} height={60} overflow="shrink" />
      <ActionButton
        name={state.byHand ? "switch" : "byHand"}
        mood="jade"
        text={state.byHand ? "中尾互换" : "手动理牌"}
        width={218}
        height={70}
        x={190}
        y={BOTTOM}
        onClick={state.byHand ? "onSwitch" : "onByHand"}
      />
      <ActionButton
        name="confirm"
        text="确定"
        width={278}
        height={78}
        x={470}
        y={BOTTOM}
        onClick="onConfirm"
      />
    </>
  );
};

const Others = ({ view: { others } }: { view: ArrangerView }) => {
  // From four others on, the heads shrink and move together: the fourth stands at -584 + 3 * 68 =
  // -380, about where the third stands in the wider spacing.
  const [step, size] = others.length > 3 ? [68, 60] : [104, 72];
  return others.map(({ player, isDone }, i) => (
    <Avatar width={size} x={-584 + i * step} y={BOTTOM}>
      <Head spHead={ref("head/picture", Sprite)} headUrl={player.head} />
      <Mark sign={isDone ? "yes" : "open"} scale={0.8} x={size * 0.36} y={-size * 0.3} />
    </Avatar>
  ));
};

export const drawArranger = (view: ArrangerView) => {
  const { state } = view;
  // Picked comes before Cards so that the light lies behind the card. The advice to raise cards
  // first shows only by hand, with rows still open and nothing raised; once the rows are full,
  // Confirm takes over.
  return (
    <node>
      {state.byHand ? <Patterns view={view} /> : <Offers state={state} />}
      {ROWS.map((_, line) => (
        <RowGround state={state} line={line} />
      ))}
      {isFull(state) && <Confirm view={view} />}
      {state.byHand && !isFull(state) && !state.raised.length && (
        <Text look="light" string="先点牌，再点要放的那一道" x={HAND.x} y={-128} />
      )}
      <Others view={view} />
      <Picked state={state} />
      <Cards view={view} />
    </node>
  );
};
