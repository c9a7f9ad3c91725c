import { Text, Veil } from "../basics";
import { ActionButton } from "../buttons";
import { enamel } from "../enamel";
import { icons } from "../icons";
import { Stamp, Tag } from "../marks";
import { MoneyChip } from "../night";
import { PeekButton, ResultRow, ResultSheet } from "../results";
import { LEFT, MANY } from "./RoundResultScreen";
import { Cards, FOX, KING, PANDA, SampleTable } from "./sample";

/** A round for gold that the player has lost. */
export default (
  <scene name="GoldResultScreen" width={1280} height={720}>
    <SampleTable scores={["28.3万", "9.4万", "0"]} hand={[]} room={{ level: "初级场 • 底分 600" }} />
    <Veil opacity={140} />
    <node name="content">
      <ResultSheet verdict="lost" title="跑得快" y={-46}>
        <ResultRow
          {...KING}
          own
          total="金币 28.3万"
          score="−3,000"
          cards={
            <>
              <Cards codes={LEFT} small step={52} x={88} />
              <Text look="note" string="余牌 5" fontSize={22} x={240} />
            </>
          }
        />
        <ResultRow
          {...FOX}
          won
          total="金币 9.4万"
          score="+12,600"
          tags={<Tag text="赢牌 21 张" mood="amber" height={44} />}
        />
        <ResultRow
          {...PANDA}
          banker
          bankrupt
          total="金币 0"
          score="−9,600"
          cards={
            <>
              <Cards codes={MANY} small step={38} x={202} />
              <Stamp text="被关" fontSize={30} x={380} y={-20} />
            </>
          }
        />
      </ResultSheet>
      <ActionButton mood="jade" text="离开" width={168} x={-300} y={-306} />
      <ActionButton
        mood="red"
        icon={enamel("film")}
        text="本局免输"
        width={248}
        height={74}
        x={-66}
        y={-306}
      />
      <ActionButton text="继续游戏" width={254} height={74} x={214} y={-306} />
    </node>
    <MoneyChip icon={icons.coin} amount="28.3万" width={210} x={330} y={323} />
    <PeekButton hides="../content" x={570} y={-284} />
  </scene>
);
