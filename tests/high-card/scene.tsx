/*
 * Lays out the scene in which HighCardTable runs: four places for played cards, three for the
 * hand, and the dialogs. The table's code finds the places by node name, `played` with the seat's
 * number and `hand`, so a renamed node is lost to it. A tap on a hand card goes to `onOperate`
 * with `play 0` to `play 2`.
 */
import { roundSummary } from "#bundles/game/results/round";
import { OwnClock, TableFrame } from "#bundles/game/table";
import { Image, type Piece } from "#bundles/kit/basics";
import { pokerCards } from "#bundles/kit/cards/poker";
import { PokerCard } from "#bundles/kit/cards/shown";
import { SceneDialogs } from "#client/framework/dialogs/scene-dialogs";
import { Button } from "#engine";
import { CardPlace, HighCardTable, type ResultRow } from "./table";

/**
 * The first picture only gives the node its look; CardPlace swaps it for the right one from the
 * same atlas.
 */
const Card = (props: Piece) => (
  <Image picture={pokerCards["0x01"]!} {...props}>
    <CardPlace faces={pokerCards} />
    {props.children}
  </Image>
);

/** Where each seat lays its card. */
const PLAYED = [
  { x: 0, y: -20 },
  { x: 330, y: 120 },
  { x: 0, y: 190 },
  { x: -330, y: 120 },
];

/**
 * PLAYED and `seats` run in the same order, so `played1` lies on the right at x 330. The hand's
 * cards stand at x -130, 0 and 130.
 */
export default (
  <scene name="HighCard" width={1280} height={720}>
    <HighCardTable />
    <SceneDialogs
      prefabs={[
        roundSummary<ResultRow>({ cards: ({ card }) => <PokerCard code={card} scale={0.6} x={60} /> }),
      ]}
    />
    <TableFrame title="比大小" seats={["own", "right", "top", "left"]} moves={<OwnClock />}>
      {PLAYED.map((place, seat) => (
        <Card name={`played${seat}`} {...place} />
      ))}
      <node name="hand" y={-270}>
        {[0, 1, 2].map((i) => (
          <Card name={`card${i}`} x={(i - 1) * 130}>
            <Button onClick="onOperate" data={`play ${i}`} />
          </Card>
        ))}
      </node>
    </TableFrame>
  </scene>
);
