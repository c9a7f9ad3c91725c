import { BundleInfo } from "#client/config/bundle-info";
import { DialogHelper } from "#client/framework/dialogs/dialog-opener";
import { DrawnDialog } from "#client/framework/dialogs/drawn-dialog";
import { showToast } from "#client/framework/dialogs/tell";
import { GameSound } from "#client/framework/game-sound";
import type { Handlers } from "#client/online/handlers";
import { platform } from "#client/platform/platform";
import { director, type Node, type Timer, type Toggle } from "#engine";
import type { BodyOf } from "#protocol/bodies";
import type { VoiceSwitches } from "#protocol/bodies/rooms";
import { NetId } from "#protocol/const";
import { GameAPI } from "../game-api";
import { Seats } from "../seats";
import { type Operations, TablePart } from "../table-part";

/** What is left of the music while the player can be heard. */
const QUIET = 0.4;

export interface VoicePanel extends VoiceSwitches {
  button: Node;
}

/** The player's microphone and earphone. */
export class VoIPChat extends DrawnDialog<VoicePanel> {
  static override __path = "res/prefabs/dialog/VoIPChat/VoIPChat";
  static override __bundle = BundleInfo.GAME;

  override hangs = true;

  #change: (changes: Partial<VoiceSwitches>) => void = () => {};

  override setData(panel: VoicePanel, change: (changes: Partial<VoiceSwitches>) => void): this {
    this.#change = change;
    return this.show(panel);
  }

  onClickMicrophone({ isChecked }: Toggle): void {
    GameSound.playButtonClick();
    this.#change({ onMicrophone: isChecked });
  }

  onClickEarphone({ isChecked }: Toggle): void {
    GameSound.playButtonClick();
    this.#change({ onEarphone: isChecked });
  }
}

/** A table whose players hear one another all the time, where their host can do that. */
export class VoiceRoom extends TablePart {
  override get handlers(): Handlers {
    return {
      [NetId.S2C_UPDATE_VOIP_CONFIG]: (message) => this.netUpdateVOIPConfig(message),
    };
  }

  override get operations(): Operations {
    return {
      voip: () => {
        const panel = { ...this.#switches, button: this.#button };
        DialogHelper.getDialog(VoIPChat)?.setData(panel, (changes) => this.#change(changes));
      },
    };
  }

  #switches: VoiceSwitches = { onMicrophone: false, onEarphone: true };
  #isWanted = false;
  #hasJoined = false;
  #shown: Timer | null = null;

  get #button(): Node {
    return this.table.node.need("right/chat/VoipChat");
  }

  override start(): void {
    platform().voiceRoom?.onInterrupted(() => {
      this.#hasJoined = false;
    });
    platform().voiceRoom?.onSpeakers((openids) => this.#mark(openids));
    // A call, or another program, may have taken the room away meanwhile.
    this.#shown = director.shown.add(() => this.#ask());
  }

  override end(): void {
    this.#shown?.stop();
    if (this.#hasJoined) platform().voiceRoom!.leave();
    GameSound.setMusicVolumeRate(1);
  }

  override build(): void {
    const { table } = this;
    this.#isWanted =
      !!platform().voiceRoom && table.isSrf() && !table.isReplay() && table.params.voip_chat === 1;
    this.#button.active = this.#isWanted;
    this.#ask();
  }

  /** The server has the keys to the room. */
  #ask(): void {
    if (this.#isWanted && !this.#hasJoined) GameAPI.flushWXSessionKey();
  }

  /** The mark at a seat follows who speaks. */
  #mark(openids: readonly string[]): void {
    if (!this.table.isValid) return;
    for (const { data, node } of this.table.part(Seats).players.values())
      if (data?.openid) node.need("voice").active = openids.includes(data.openid);
  }

  netUpdateVOIPConfig({ index, voip_info, ...switches }: BodyOf<typeof NetId.S2C_UPDATE_VOIP_CONFIG>): void {
    const seats = this.table.part(Seats);
    const player = seats.players.get(seats.getRelativeSelfPosition(index));
    if (player?.data) player.node.need("voice").active = switches.onMicrophone;
    if (voip_info && index === seats.self.chairID) void this.#join(voip_info, switches);
  }

  async #join(key: Readonly<Record<string, string>>, switches: VoiceSwitches): Promise<void> {
    const { recorder, voiceRoom } = platform();
    if (this.#hasJoined) return;
    if (!(await recorder?.isAllowed()) && !(await recorder?.allow())) {
      void showToast("未获得麦克风权限");
      return;
    }
    this.#switches = switches;
    this.#hasJoined = await voiceRoom!.join(key, switches);
    if (!this.table.isValid) return void (this.#hasJoined && voiceRoom!.leave());
    if (this.#hasJoined) this.#change({});
    void showToast(this.#hasJoined ? this.#greeting : "实时语音聊天开启失败");
  }

  get #greeting(): string {
    const players = [...this.table.part(Seats).players.values()];
    const isHeard = players.some(({ data, node }) => data && node.need("voice").active);
    return isHeard ? "好友正在语音输入，点击加入" : "点击开启麦克风，即可语音聊天";
  }

  #change(changes: Partial<VoiceSwitches>): void {
    this.#switches = { ...this.#switches, ...changes };
    const { onMicrophone, onEarphone } = this.#switches;
    platform().voiceRoom!.change(this.#switches);
    GameAPI.updateVoIPConfig(this.#switches);
    GameSound.setMusicVolumeRate(onMicrophone ? QUIET : 1);
    if (changes.onMicrophone !== undefined) void showToast(`麦克风已${onMicrophone ? "开启" : "关闭"}`);
    if (changes.onEarphone !== undefined) void showToast(`听筒已${onEarphone ? "开启" : "关闭"}`);
  }
}
