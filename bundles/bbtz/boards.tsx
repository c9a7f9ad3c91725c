/** One against two: what each side has taken, and what lies in the trick. */
import { Fill, Image, Text } from "#bundles/kit/basics";
import { PokerCard } from "#bundles/kit/cards/shown";
import { icons } from "#bundles/kit/icons";
import { NightBox } from "#bundles/kit/night";
import { gold, ink } from "#bundles/kit/theme";
import { Seal } from "#bundles/kit/values";
import { PlayedCards } from "#bundles/poker/rows";
import { Mask, ref } from "#engine";
import { TrickCards } from "#games/bbtz/table/trick-cards";
import { PokerOutCardManager } from "#games/shared/poker/table/poker-out-card-manager";
import { ScoreBoard, type Scores } from "#games/shared/poker/table/score-board";

/**
 * The board is drawn around its own middle, so x runs from -300 to 300 and each side has one half.
 */
const BOARD = { width: 600, height: 124 };
const HALF = BOARD.width / 2;
const CARD_SCALE = 0.6;
/** Only the ranks and suits of the cards are seen. */
const CARDS = { width: HALF - 24, height: 58 };
/**
 * The widest step between two cards; a side with many cards goes closer.
 */
const STEP = 36;
const CARD_WIDTH = 114 * CARD_SCALE;

/**
 * `i` is 0 for the left half with the red seal and 1 for the right one with the jade seal. There
 * is no place for a third.
 */
const Side = ({ title, row, i }: { title: string; row: Scores["rows"][number]; i: number }) => {
  const { name, numbers, cards = [] } = row;
  // The left edge of this half: -300 or 0.
  const left = (i - 1) * HALF;
  // The cards must end within 276, and one is 68.4 wide, so 207.6 is left for the steps. Up to six
  // cards keep the step of 36; thirteen get 207.6 / 12 = 17.3. With no card or a single one the
  // divisor is held at 1.
  const step = Math.min(STEP, (CARDS.width - CARD_WIDTH) / Math.max(1, cards.length - 1));
  return (
    <>
      <Seal text={name} mood={i ? "jade" : "red"} x={left + 30} y={34} />
      <Text look="lightQuiet" string={title} align="left" x={left + 58} y={34} />
      <Text
        name={`${i} 0`}
        look="light"
        string={String(numbers[0])}
        fontSize={38}
        bold
        color={ink.score}
        x={left + 142}
        y={34}
      />
      <node {...CARDS} x={left + HALF / 2} y={-28}>
        <Mask />
        {cards.map((code, k) => (
          <PokerCard
            code={code}
            scale={CARD_SCALE}
            x={(CARD_WIDTH - CARDS.width) / 2 + k * step}
            y={CARDS.height / 2 - 80 * CARD_SCALE}
          />
        ))}
      </node>
    </>
  );
};

/**
 * Both sides are shown under the first title, with the first of their numbers. Moved down by half
 * its height, the board hangs from the place of its node.
 */
const Sides = ({ titles, rows }: Scores) => (
  <NightBox {...BOARD} y={-BOARD.height / 2}>
    <Fill width={1.5} height={BOARD.height - 24} color={gold[1]} opacity={130} />
    {rows.map((row, i) => (
      <Side title={titles[0]!} row={row} i={i} />
    ))}
  </NightBox>
);

/**
 * "scores" and "points" are looked up by these names from the scene. The points start hidden. The
 * cards of the trick lie in a row of their own with the number 3, after the seats 0 to 2, and
 * TrickCards reaches it by that number.
 */
export const Boards = () => (
  <node name="boards" x={96} y={346}>
    <node name="scores">
      <ScoreBoard draw={(scores) => <Sides {...scores} />} />
    </node>
    <NightBox name="points" width={310} height={116} x={-96} y={-186} opacity={0} active={false}>
      <TrickCards coin={<Image picture={icons.coin} />} cards={ref("OutCardManager3", PokerOutCardManager)} />
      <Text look="lightQuiet" string="本轮" x={-101} y={24} />
      <Text name="score" look="light" fontSize={34} bold color={ink.score} x={-101} y={-16} />
      <PlayedCards seat={3} x={-50} anchorX={0} scale={0.44} lineLength={6} isCentered />
    </NightBox>
  </node>
);
