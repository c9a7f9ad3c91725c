/** What was said before the first card, beside the players. */
import { Bubble } from "#bundles/kit/bubbles";
import { PokerCard } from "#bundles/kit/cards/shown";
import { Glow } from "#bundles/kit/festive";
import { Tag } from "#bundles/kit/marks";
import { ink, type MoodName } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { pinned, XWidget } from "#client/framework/x-widget";
import { Layout } from "#engine";
import { JOKER } from "#games/bbtz/rules/room";
import { SeatStakes, SeatWords, type Stakes, type Words } from "#games/bbtz/table/bbtz-game-table";

/** From the edge of a portrait on. What the others say stands above their clocks. */
const PLACES = [
  { y: -88, inwards: 1, side: { left: 132 }, above: 0 },
  { y: 164, inwards: -1, side: { right: 132 }, above: 42 },
  { y: 164, inwards: 1, side: { left: 132 }, above: 42 },
] as const;

/** The joker stands between portrait and plays, below the seals on both. */
const HELD = { scale: 0.38, x: 22, y: -12 };

const drawWords =
  (inwards: 1 | -1, above: number) =>
  ({ text, isBold, king }: Words) => (
    <node>
      {king === "shown" && (
        <node x={inwards * 212}>
          <Glow width={220} height={260} />
          <PokerCard code={JOKER} scale={0.86} />
        </node>
      )}
      {(king === "held" || king === "out") && (
        <PokerCard code={JOKER} {...HELD} x={inwards * HELD.x} opacity={king === "out" ? 110 : 255} />
      )}
      {text !== "" && (
        <Bubble
          side={inwards > 0 ? "right" : "left"}
          text={text}
          color={isBold ? ink.red : ink.quiet}
          y={above}
        />
      )}
    </node>
  );

export const WordPlaces = () => (
  <>
    {PLACES.map(({ y, inwards, side, above }, seat) => (
      <node name={`Words${seat}`} width={2} height={2} y={y}>
        <SeatWords draw={drawWords(inwards, above)} />
        <XWidget config={pinned(side)} />
      </node>
    ))}
  </>
);

const MOODS: Readonly<Record<string, MoodName>> = { 锤: "amber", 枪: "red", 陡: "jade", 反: "red" };

const STAKES = { width: 170, height: 38 };

/**
 * Below the name: a seal for each yes, and how many times the stake the player settles with the banker. On the right they
 * end before the round buttons.
 */
export const StakePlace = ({ isRight }: { isRight: boolean }) => {
  const row = <Layout type="row" align={isRight ? "end" : "center"} spacing={2} />;
  return (
    <node name="stakes" x={isRight ? 10 - STAKES.width / 2 : 0} y={-128}>
      <SeatStakes
        draw={({ seals, times }: Stakes) => (
          <node>
            <node {...STAKES}>
              {row}
              {seals.map((seal) => (
                <Seal text={seal} mood={MOODS[seal]!} />
              ))}
            </node>
            {times > 1 && (
              <node {...STAKES} y={seals.length ? -38 : 0}>
                {row}
                <Tag text={`×${times}`} mood="night" height={36} />
              </node>
            )}
          </node>
        )}
      />
    </node>
  );
};
