/*
 * Shows the sample table under a faint veil, with the card of one seated player opened on top and
 * a row of things to throw inside it. The card finds its seat by the path GameTable/Player2/head,
 * whose names SampleTable and Seat give out. SampleTable puts FOX on Player2, so the person spread
 * into the card must stay the same one.
 */
import bomb from "icon:fluent-emoji-flat/bomb";
import bucket from "icon:fluent-emoji-flat/bucket";
import beer from "icon:fluent-emoji-flat/clinking-beer-mugs";
import gorilla from "icon:fluent-emoji-flat/gorilla";
import kiss from "icon:fluent-emoji-flat/kiss-mark";
import rooster from "icon:fluent-emoji-flat/rooster";
import tomato from "icon:fluent-emoji-flat/tomato";
import { ref } from "#engine";
import { Veil } from "../basics";
import { iconPicture } from "../icons";
import { PlayerCard, Throwable, Throwables } from "../player-card";
import { FOX, SampleTable } from "./sample";

/**
 * Icon and caption in pairs, drawn in this order.
 */
const THINGS = [
  [kiss, "飞吻"],
  [tomato, "西红柿"],
  [rooster, "捉鸡"],
  [bomb, "炸弹"],
  [beer, "干杯"],
  [bucket, "冰桶"],
  [gorilla, "猩猩"],
] as const;

/** What a press on somebody's seat tells. */
export default (
  <scene name="PlayerScreen" width={1280} height={720}>
    <SampleTable />
    <Veil opacity={70} />
    <PlayerCard
      {...FOX}
      target={ref("../GameTable/Player2/head")}
      id="ID:125***9"
      ip="IP：113.247.22.9"
      rounds="1286"
      wins="702"
    >
      <Throwables>
        {THINGS.map(([icon, text]) => (
          <Throwable icon={iconPicture(icon, 62)} text={text} />
        ))}
      </Throwables>
    </PlayerCard>
  </scene>
);
