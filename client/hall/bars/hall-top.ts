import { HostConfig } from "#client/config/host-config";
import { GameSound } from "#client/framework/game-sound";
import { SDK } from "#client/platform/sdk";
import { Component, type Node } from "#engine";

/** The editions that ask their players to tell friends of them. */
const SHARED: readonly string[] = ["otsdh", "otphz"];

/** The bar with the player and what they have. */
export class HallTop extends Component {
  btnShare!: Node;

  override onLoad(): void {
    this.btnShare.active = SHARED.includes(HostConfig.s_gameName);
  }

  onBtnGameshare(): void {
    GameSound.playButtonClick();
    void SDK.sdkShare({ des: "随时随地，享受棋牌乐趣！" });
  }
}
