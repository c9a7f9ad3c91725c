/*
 * Draws a bar near the top of the screen that invites the player to another game, with buttons to
 * refuse or join. AgainGame gets the label for the inviter and room by reference.
 */
import { Text } from "#bundles/kit/basics";
import { TextButton } from "#bundles/kit/buttons";
import { NightBar } from "#bundles/kit/night";
import { pinned, XWidget } from "#client/framework/x-widget";
import { AgainGame } from "#client/online/again-game";
import { Label, ref } from "#engine";

/**
 * The label shrinks its text to stay within 350, which keeps long names off the buttons.
 */
export default (
  <node name="AgainGame" width={760} height={72}>
    <XWidget config={pinned({ top: 10 })} />
    <AgainGame playerInfo={ref("bar/playerInfo", Label)} />
    <NightBar name="bar" width={760} height={72}>
      <Text look="number" font="title" string="再来一局" x={-346} align="left" />
      <Text
        name="playerInfo"
        look="light"
        string="衡山听雨 房间:683201"
        x={-50}
        width={350}
        height={40}
        overflow="shrink"
      />
      <TextButton name="cancel" text="拒绝" x={190} onClick="onRefuse" />
      <TextButton name="ok" mood="red" text="加入" x={308} onClick="onAccept" />
    </NightBar>
  </node>
);
