/** The card recorder of gold tables, along their upper edge. */
import { IconButton } from "#bundles/kit/buttons";
import { enamel } from "#bundles/kit/enamel";
import { RankCell, RecorderStrip } from "#bundles/kit/recorder";
import { pinned, XWidget } from "#client/framework/x-widget";
import { ref } from "#engine";
import { RecorderPlace } from "#games/shared/poker/table/card-recorder";
import { countCards } from "#games/shared/poker/table/count-cards";

/**
 * The strip's width; the node has 60 more, and moving the strip 30 to the left leaves that room
 * for the button on the right.
 */
const WIDTH = 690;

/**
 * `cells` turns the deck and the cards seen into one cell for each counted rank. The path in
 * `content` begins with the strip's name, so the two must change together.
 */
export const Recorder = () => (
  <node name="GameCountCard" width={WIDTH + 60} height={72} active={false}>
    <RecorderPlace
      cells={(deck, seen) =>
        countCards(deck, seen).map(({ name, left }) => <RankCell rank={name} left={String(left)} />)
      }
      content={ref("strip/content")}
    />
    <XWidget config={pinned({ top: 4, right: 150 })} />
    <RecorderStrip name="strip" width={WIDTH} x={-30} />
    <IconButton name="recorder" icon={enamel("abacus")} x={WIDTH / 2} onClick="onOperate" data="recorder" />
  </node>
);
