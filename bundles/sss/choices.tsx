/** Left of the rows while the player arranges: recommendations, or patterns that the hand still holds. */
import { type Piece, Text } from "#bundles/kit/basics";
import { ActionButton } from "#bundles/kit/buttons";
import { NightBox } from "#bundles/kit/night";
import { Slip } from "#bundles/kit/slips";
import { ink } from "#bundles/kit/theme";
import { Button } from "#engine";
import { isSpecial, Place, type RowPlace, type SSSCardGroup } from "#games/sss/rules/groups";
import { isGreat, kindNames } from "#games/sss/rules/kinds";
import { SSSLogicType } from "#games/sss/rules/rows";
import { typeScore } from "#games/sss/rules/special";
import type { ArrangerView } from "#games/sss/table/arranger";
import { type Arranging, specialOffer } from "#games/sss/table/arranging";

/** From the top of the table to its edge. */
export const ROWS: readonly { place: RowPlace; name: string }[] = [
  { place: Place.front, name: "头道" },
  { place: Place.middle, name: "中道" },
  { place: Place.back, name: "尾道" },
];
/** The middle of this side. */
const LEFT = -456;

/**
 * One recommendation to click. A special hand shows a single name and its points per player, read
 * from the type of the back row, which stands for the whole hand. Other hands show three names,
 * 100 apart, so that they line up with the headings in Offers; each shrinks to 98 to stay within
 * its column.
 */
const Offer = ({
  groups,
  chosen,
  ...node
}: Piece<{ groups: readonly SSSCardGroup[]; chosen: boolean; index: number }>) => {
  // Taken out so that only layout properties reach the Slip; the index itself travels to onOffer
  // as text.
  const { index, ...place } = node;
  const names = kindNames(groups);
  const special = isSpecial(groups);
  return (
    <Slip look={chosen ? "won" : "plain"} width={322} height={78} {...place}>
      <Button onClick="onOffer" data={String(index)} />
      {special ? (
        <>
          <Text look="heading" string={names[0]!} color={ink.chosen} x={-60} />
          <Text string={`${typeScore[groups[Place.back]!.cardsType]}分/人`} x={95} />
        </>
      ) : (
        ROWS.map(({ place: row }, i) => (
          <Text
            look="heading"
            fontSize={28}
            width={98}
            height={40}
            overflow="shrink"
            string={names[i]!}
            color={
              groups[row]!.cardsType >= SSSLogicType.SHUN || isGreat(groups[row]!.cardsType, row)
                ? ink.chosen
                : ink.field
            }
            x={(i - 1) * 100}
          />
        ))
      )}
    </Slip>
  );
};

/**
 * The slips are 78 high and 90 apart, at 200, 110, 20 and so on, which leaves 12 between them. The
 * index is both what onOffer receives and what is compared with state.offer, so the offers must be
 * drawn in the order of the state.
 */
export const Offers = ({ state }: { state: Arranging }) => (
  <>
    {ROWS.map(({ name }, i) => (
      <Text look="light" string={name} color={ink.number} x={LEFT + (i - 1) * 100} y={262} />
    ))}
    {state.offers.map((groups, i) => (
      <Offer groups={groups} index={i} chosen={i === state.offer} x={LEFT} y={200 - i * 90} />
    ))}
  </>
);

/**
 * The position is the key: it selects the entry of arrangement.patterns, is compared with
 * arrangement.pattern and goes to onPattern. Reordering the names alone would put them on the
 * wrong patterns, and a name without its list would throw when the length is read.
 */
const PATTERNS = ["对子", "两对", "三条", "顺子", "同花", "葫芦", "铁支", "同花顺", "五同"];

/** What the hand still holds is lit. */
export const Patterns = ({ view: { state, room } }: { view: ArrangerView }) => {
  // An index outside the offers gives undefined here, and the button for the special hand is then
  // left out.
  const special = state.offers[specialOffer(state)];
  // If room.byHand is set, the way back to the recommendations is missing, and the button for the
  // special hand moves up from -118 to -34 into its place.
  return (
    <>
      {PATTERNS.map((text, i) => {
        // Three in a row, filled from the top left. For i = 5 this gives x = -456 + 112 = -344 and
        // y = 237 - 86 = 151.
        const place = { x: LEFT + ((i % 3) - 1) * 112, y: 237 - Math.floor(i / 3) * 86 };
        // A pattern that the hand cannot form becomes a dim box of the same size without a
        // handler, so the grid keeps its shape.
        return state.arrangement.patterns[i]!.length ? (
          <ActionButton
            mood={state.arrangement.pattern === i ? "red" : "amber"}
            text={text}
            width={104}
            height={74}
            fontSize={28}
            {...place}
            onClick="onPattern"
            data={String(i)}
          />
        ) : (
          <NightBox width={104} height={74} opacity={110} {...place}>
            <Text look="lightQuiet" font="title" string={text} fontSize={26} />
          </NightBox>
        );
      })}
      {state.arrangement.rows.flat().some((card) => card !== undefined) && (
        <ActionButton
          mood="jade"
          name="clearAll"
          text="全部收回"
          width={328}
          x={LEFT}
          y={-202}
          onClick="onByHand"
        />
      )}
      {!room.byHand && (
        <ActionButton
          mood="jade"
          name="recommended"
          text="看推荐"
          width={328}
          x={LEFT}
          y={-34}
          onClick="onRecommended"
        />
      )}
      {special && (
        <ActionButton
          mood="red"
          text={`${kindNames(special)[0]} ${typeScore[special[Place.back]!.cardsType]}分/人`}
          fontSize={28}
          width={328}
          x={LEFT}
          y={room.byHand ? -34 : -118}
          onClick="onSpecial"
        />
      )}
    </>
  );
};
