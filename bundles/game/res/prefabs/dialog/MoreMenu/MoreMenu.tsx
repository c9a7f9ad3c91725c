/*
 * Draws the menu of a table as a list of entries pointing at a button, over a clear curtain that
 * closes it on a click. An entry carries its handler's name and a `data` string telling which
 * action is meant. `MoreMenu` gets refs to the entries by name, and `setData` takes a list of
 * those same names.
 */
import { PointsAt } from "#bundles/kit/callouts";
import { Curtain } from "#bundles/kit/dialogs";
import { enamel } from "#bundles/kit/enamel";
import { cloths } from "#bundles/kit/felt";
import { icons } from "#bundles/kit/icons";
import { Menu, MenuEntry } from "#bundles/kit/menus";
import { gold } from "#bundles/kit/theme";
import { GameTable } from "#client/table/game-table";
import { MoreMenu } from "#client/table/more-menu";
import { type Node, picture, ref } from "#engine";

/** Whose operations the entries name. */
export const hosts = [GameTable];

const leave = enamel("door");

/** Cloths, one upon the other. */
const heap = picture({
  width: 42,
  height: 42,
  // Later boxes cover earlier ones, so the first cloth ends up on top. The offsets are 1, 8 and
  // 15, and the last box ends at 41, just inside the 42 wide picture.
  draw: (pen) => {
    for (const [i, { colors }] of [cloths[2]!, cloths[1]!, cloths[0]!].entries())
      pen.box(1 + i * 7, 1 + i * 7, 26, 26, {
        radius: 5,
        fill: colors.slice(0, 2),
        edge: gold[1],
        edgeWidth: 1.5,
      });
  },
});

/**
 * These must match the names of the entries below, as the refs are built from them. `Dismiss` and
 * `quit` are separate entries though both send `leave`.
 */
const ENTRIES = ["Dismiss", "quit", "wanfa", "set", "tuoguan", "change"];

export default (
  <node name="MoreMenu">
    <MoreMenu pointer={ref("content", PointsAt)} entries={ENTRIES.map((name) => ref(`content/${name}`))} />
    <Curtain opacity={0} onClick="close" />
    <Menu name="content" x={512} y={276} reach={84}>
      <MenuEntry name="Dismiss" icon={leave} text="解散房间" onClick="onEntry" data="leave" />
      <MenuEntry name="quit" icon={leave} text="退出游戏" onClick="onEntry" data="leave" />
      <MenuEntry name="wanfa" icon={enamel("scroll")} text="玩法" onClick="onEntry" data="wanfa" />
      <MenuEntry name="set" icon={icons.gear} text="游戏设置" onClick="onEntry" data="settings" />
      <MenuEntry name="tuoguan" icon={enamel("robot")} text="托管" onClick="onEntry" data="autoPlay" />
      <MenuEntry name="change" icon={heap} text="桌布" onClick="onOperate" data="cloth" />
    </Menu>
  </node>
);

/**
 * Names the entries for a friends' table, leaving out `quit` and `wanfa`.
 */
export const samples = {
  friends: (node: Node) => node.need("", MoreMenu).setData(["Dismiss", "set", "tuoguan", "change"]),
};
