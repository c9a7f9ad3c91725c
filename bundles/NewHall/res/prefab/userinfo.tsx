import prince from "icon:fluent-emoji-flat/prince";
import { Text } from "#bundles/kit/basics";
import { NightBar } from "#bundles/kit/night";
import { Avatar, portrait } from "#bundles/kit/players";
import { Head } from "#client/hall/players/head";
import { SelfBaseInfo } from "#client/hall/players/self-base-info";
import { Button, Label, ref, Sprite } from "#engine";

export default (
  <NightBar name="userinfo" width={300} height={76}>
    <Button onClick="onBtnCheckInfo" />
    <SelfBaseInfo head={ref("head", Head)} lbNick={ref("name", Label)} lbID={ref("id", Label)} />
    <Avatar name="head" picture={portrait(prince)} width={76} x={-112}>
      <Head spHead={ref("head/picture", Sprite)} />
    </Avatar>
    <Text name="name" look="light" string="大概七个字" fontSize={24} align="left" x={-64} y={12} />
    <Text name="id" look="lightQuiet" string="ID 000000" align="left" x={-64} y={-16} />
  </NightBar>
);
