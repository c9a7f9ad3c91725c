/*
 * Draws the plate with the player's portrait, name and ID, and keeps it as long as the name needs.
 * SelfBaseInfo gets the labels by reference; RoomForName watches the same name label and, when
 * that has changed, sets the widths of label and plate.
 */
import prince from "icon:fluent-emoji-flat/prince";
import { Text } from "#bundles/kit/basics";
import { NightBar } from "#bundles/kit/night";
import { Avatar, portrait } from "#bundles/kit/players";
import { RedDot } from "#bundles/kit/values";
import { Head } from "#client/framework/head";
import { SelfBaseInfo } from "#client/hall/players/self-base-info";
import { Button, Component, clamp, Label, type Node, ref, Sprite, textWidth } from "#engine";
import type { UserData } from "#protocol/bodies/login";

/** Where the name begins, and what the plate needs behind it. */
const [BEFORE, BEHIND] = [88, 36];
/**
 * A longer name than `most` isn't given more room; the label shrinks it instead.
 */
const NAME = { least: 176, most: 400 };

/** Makes room for the whole name: the plate is as long as it. */
class RoomForName extends Component {
  nick: Label | null = null;

  /**
   * The state of the label that was measured last, so that text isn't measured anew in each frame.
   */
  #revision = -1;

  /**
   * A name 250 wide makes the plate 88 + 250 + 36 = 374; one of 100 still gets 176, and the plate
   * 300.
   */
  override update(): void {
    const { nick } = this;
    if (nick!.revision === this.#revision) return;
    this.#revision = nick!.revision;
    const { string, font, fontSize: size, bold, spacing } = nick!;
    const room = clamp(textWidth(string, { font, size, bold, spacing }), NAME.least, NAME.most);
    nick!.node.width = room;
    this.node.width = BEFORE + room + BEHIND;
  }
}

/**
 * Anchored at its left end, so it grows to the right only.
 */
export default (
  <NightBar name="userinfo" anchorX={0} width={BEFORE + NAME.least + BEHIND} height={76}>
    <Button onClick="onBtnCheckInfo" />
    <SelfBaseInfo head={ref("head", Head)} lbNick={ref("name", Label)} lbID={ref("id", Label)} />
    <RoomForName nick={ref("name", Label)} />
    <Avatar name="head" picture={portrait(prince)} width={76} x={38}>
      <Head spHead={ref("head/picture", Sprite)} />
      <RedDot name="dot" x={26} y={26} active={false} />
    </Avatar>
    <Text
      name="name"
      look="light"
      string="大概七个字"
      fontSize={25}
      align="left"
      x={BEFORE}
      y={14}
      width={NAME.least}
      height={34}
      overflow="shrink"
    />
    <Text name="id" look="lightQuiet" string="ID 000000" align="left" x={BEFORE} y={-17} />
  </NightBar>
);

export const samples = {
  guest: (node: Node) => {
    node.need("head/dot").active = true;
  },
  long: (node: Node) =>
    node.need("", SelfBaseInfo).refreshData({ uid: 100_002, name: "大漠孤烟直长河落日圆" } as UserData),
};
