import { roundSummary } from "#bundles/game/results/round";
import { Text } from "#bundles/kit/basics";
import { CARD } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Stamp } from "#bundles/kit/marks";
import type { PdkRow } from "#games/pdk/table/result";

/** Of a card among those that were left. */
const SCALE = 0.54;
const CARD_WIDTH = CARD.width * SCALE;
const STEP = 28;
/** A whole hand takes no more than this. */
const WIDTH = 250;

/** The cards that somebody still had when the round ended. */
const LeftCards = ({ cards, isShutOut }: PdkRow) => {
  const step = Math.min(STEP, WIDTH / cards.length);
  const words = (cards.length - 1) * step + CARD_WIDTH + 50;
  return (
    <>
      {cards.map((code, i) => (
        <PokerCard code={code} scale={SCALE} x={CARD_WIDTH / 2 + i * step} />
      ))}
      <Text look="note" string={`余牌 ${cards.length}`} fontSize={22} x={words} y={isShutOut ? 26 : 0} />
      {isShutOut && <Stamp text="被关" fontSize={30} x={words} y={-16} />}
    </>
  );
};

/** How a round ends: in place of cards, the winner has the number of all that the others hold. */
export default roundSummary<PdkRow>({
  cards: (row) => row.cards.length > 0 && <LeftCards {...row} />,
  shuffles: true,
});
