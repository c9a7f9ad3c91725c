import { UserConfig } from "#client/config/user-config";
import type { Setting } from "#client/table/game-setting";
import { Component, type Picture } from "#engine";
import type { ViewName } from "../rules/table-view";
import type { MjRound } from "./round";

/** How the player likes to see the table: from the chair, or from above. */
export const viewOfTable = (): ViewName => (UserConfig.getConfig().twoDMode ? "flat" : "deep");

/** Each view has a desk of its own; both are children of this node. */
export class DeskByView extends Component {
  override onLoad(): void {
    this.show(viewOfTable());
  }

  show(view: ViewName): void {
    for (const desk of this.node.children) desk.active = desk.name === view;
  }
}

export const viewSetting = (icon: Picture, round: MjRound): Setting => ({
  title: "牌桌视角",
  icon,
  key: "twoDMode",
  choices: [
    { text: "3D", value: false },
    { text: "2D", value: true },
  ],
  refusal: () => (round.isMoving ? "切换背景失败，请稍后重试!" : ""),
  changed: () => round.show(),
});
