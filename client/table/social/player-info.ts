import { BundleInfo } from "#client/config/bundle-info";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { GameSound } from "#client/framework/game-sound";
import { Head } from "#client/framework/head";
import { hasHostProfile, takeHostProfile } from "#client/hall/players/host-profile";
import { EmojiBlocking } from "#client/session/emoji-blocking";
import { LoginInfo } from "#client/session/login-info";
import { PropInfo } from "#client/session/prop-info";
import { type Node, Sprite, type Toggle } from "#engine";
import { ChatType } from "#protocol/const";
import { GameAPI } from "../game-api";
import type { GamePlayer } from "../game-player";
import type { GamePlayerData } from "../game-player-data";
import { innerSide, type Side } from "./inner-side";
import { playerNumber } from "./player-number";

/** What a tap on a seat tells of who sits there. */
export interface PlayerFacts {
  seat: Node;
  side: Side;
  player: GamePlayerData;
  number: string;
  /** The player looks at themselves. */
  own: boolean;
  /** All at the table play with their gold. */
  forGold: boolean;
  /** Others can be thrown at, as long as they are there. */
  throws: boolean;
  /** Whether the faces of others are blocked; null where that isn't offered. */
  blocks: boolean | null;
  /** The host knows another name and picture of the player. */
  hasHostProfile: boolean;
}

/** A player's card, which points at their seat. */
export class PlayerInfo extends DrawnDialog<PlayerFacts> {
  static override __path = "res/prefabs/dialog/PlayerInfo/PlayerInfo";
  static override __bundle = BundleInfo.GAME;

  override hangs = true;

  #shown: GamePlayer | null = null;
  #uid: number | undefined;
  #isReplay = false;
  #covers: readonly Sprite[] = [];

  override setData(shown: GamePlayer, isReplay = false): this {
    this.#shown = shown;
    this.#uid = shown.data?.uid;
    this.#isReplay = isReplay;
    return this.refresh();
  }

  /** The player has another name or picture. */
  refresh(): this {
    const { node: seat, data: player, forGold } = this.#shown!;
    if (!player) return this;
    const own = player.uid === LoginInfo.userData?.uid;
    this.show({
      seat,
      side: innerSide(seat.worldPosition),
      player,
      own,
      forGold,
      number: own ? String(player.uid) : playerNumber(player),
      throws: !own && !this.#isReplay,
      blocks: own ? EmojiBlocking.isOn : null,
      hasHostProfile: own && !this.#isReplay && hasHostProfile(),
    });
    this.content!.componentsBelow(Head)[0]!.setHeadImg(player.head);
    this.#covers = this.content!.componentsBelow(Sprite).filter(({ node }) => node.name === "node_time");
    return this;
  }

  /** Things to throw lie under a cover that goes round like a clock. They are not for who takes the seat of somebody else. */
  override update(): void {
    if (this.#shown?.data?.uid !== this.#uid) this.close();
    const { pauseLeft } = PropInfo;
    for (const cover of this.#covers) {
      cover.node.active = pauseLeft > 0;
      if (cover.node.active) cover.fillRange = -pauseLeft;
    }
  }

  onProp(_: unknown, prop: string): void {
    const to = this.#shown!.data?.chairID;
    if (!to || PropInfo.pauseLeft > 0) return;
    GameSound.playButtonClick();
    PropInfo.beginPause();
    const thrown = { to, motion: Number(prop) };
    GameAPI.roomChat(ChatType.Prop, JSON.stringify(thrown));
    this.close();
  }

  updateHeadInfoByWX(): void {
    GameSound.playButtonClick();
    void takeHostProfile();
  }

  pinBiMotions(toggle: Toggle): void {
    EmojiBlocking.change(toggle);
  }
}
