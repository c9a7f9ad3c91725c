/*
 * Fills the middle of the lobby with one prefab, found at load through the host's game name and
 * its hall style, and opens the layer with more games on a press.
 */
import { HostConfig } from "#client/config/host-config";
import { openDialog } from "#client/framework/dialogs/open-dialog";
import { GameSound } from "#client/framework/game-sound";
import { GoldRoomMoreLayer } from "#client/hall/gold-room/gold-room-more-layer";
import { Component, instantiate, type Prefab } from "#engine";
import type { Edition } from "#protocol/editions";

type Style = Edition["hall"];

/** The middle of the lobby: the posters of the edition's style. */
export class HallCenter extends Component {
  styles: Readonly<Partial<Record<Style, Prefab>>> = {};

  override onLoad(): void {
    this.show(HostConfig.s_hallMap[HostConfig.s_gameName]);
  }

  show(style: Style): void {
    // The old posters go first, so another call replaces them instead of adding to them.
    this.node.destroyChildren();
    this.node.addChild(instantiate(this.styles[style]!));
  }

  moreGameClick(): void {
    GameSound.playButtonClick();
    void openDialog(GoldRoomMoreLayer);
  }
}
