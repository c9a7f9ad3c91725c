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
        DialogHelper.getDialog(VoIPChat)?.setData(this.#panel, (changes) => this.#change(changes));
      },
    };
  }

  #switches: VoiceSwitches = { onMicrophone: false, onEarphone: true };
  /** What the player wants to switch as soon as they are in the room. */
  #wishes: Partial<VoiceSwitches> = {};
  #isWanted = false;
  #isJoining = false;
  #hasJoined = false;
  #shown: Timer | null = null;

  get #panel(): VoicePanel {
    return { ...this.#switches, button: this.#button };
  }

  get #button(): Node {
    return this.table.node.need("right/chat/VoipChat");
  }

  override start(): void {
    platform().voiceRoom?.onInterrupted(() => {
      this.#hasJoined = false;
      GameSound.setMusicVolumeRate(1, this);
    });
    platform().voiceRoom?.onSpeakers((openids) => this.#mark(openids));
    // A call, or another program, may have taken the room away meanwhile.
    this.#shown = director.shown.add(() => void this.#ask());
  }

  override end(): void {
    this.#shown?.stop();
    if (this.#hasJoined) platform().voiceRoom!.leave();
    GameSound.setMusicVolumeRate(1, this);
  }

  override build(): void {
    const { table } = this;
    this.#isWanted =
      !!platform().voiceRoom && table.isSrf() && !table.isReplay() && table.params.voip_chat === 1;
    this.#button.active = this.#isWanted;
    void this.#ask();
  }

  /** The server has the keys to the room. It gets them from the host, for a word of the host's that is still new. */
  async #ask(): Promise<void> {
    const isNeeded = () => this.#isWanted && !this.#hasJoined;
    if (!isNeeded()) return;
    const code = await platform().voiceRoom!.code();
    if (this.table.isValid && isNeeded()) GameAPI.flushWXSessionKey(code);
  }

  /** The mark of a player follows who speaks. */
  #mark(openids: readonly string[]): void {
    if (!this.table.isValid) return;
    const seats = this.table.part(Seats);
    for (const { chairID, openid } of seats.playerData.values())
      if (openid) seats.change(chairID, { speaks: openids.includes(openid) });
  }

  netUpdateVOIPConfig({ index, voip_info, ...switches }: BodyOf<typeof NetId.S2C_UPDATE_VOIP_CONFIG>): void {
    const seats = this.table.part(Seats);
    seats.change(index, { speaks: switches.onMicrophone, deaf: !switches.onEarphone });
    if (voip_info && index === seats.self.chairID) void this.#join(voip_info, switches);
  }

  async #join(key: Readonly<Record<string, string>>, switches: VoiceSwitches): Promise<void> {
    if (this.#hasJoined || this.#isJoining) return;
    this.#isJoining = true;
    const wishes = this.#wishes;
    this.#wishes = {};
    const failure = await this.#enter(key, { ...switches, ...wishes });
    this.#isJoining = false;
    if (!this.table.isValid) return void (this.#hasJoined && platform().voiceRoom!.leave());
    if (this.#hasJoined) this.#change(wishes);
    // What the player has pressed is off again.
    else DialogHelper.find(VoIPChat)?.show(this.#panel);
    if (failure || !Object.keys(wishes).length) void showToast(failure || this.#greeting);
  }

  /** Gives back why not, if so. */
  async #enter(key: Readonly<Record<string, string>>, switches: VoiceSwitches): Promise<string> {
    const { recorder, voiceRoom } = platform();
    if (!(await recorder?.isAllowed()) && !(await recorder?.allow())) return "未获得麦克风权限";
    this.#hasJoined = await voiceRoom!.join(key, switches);
    if (!this.#hasJoined) return "实时语音聊天开启失败";
    this.#switches = switches;
    return "";
  }

  get #greeting(): string {
    const isHeard = [...this.table.part(Seats).playerData.values()].some(({ speaks }) => speaks);
    return isHeard ? "好友正在语音输入，点击加入" : "点击开启麦克风，即可语音聊天";
  }

  /** Nobody hears who is not in the room: then the press asks to be let in. */
  #change(changes: Partial<VoiceSwitches>): void {
    if (!this.#hasJoined) {
      this.#wishes = changes;
      void this.#ask();
      return;
    }
    this.#switches = { ...this.#switches, ...changes };
    const { onMicrophone, onEarphone } = this.#switches;
    platform().voiceRoom!.change(this.#switches);
    GameAPI.updateVoIPConfig(this.#switches);
    GameSound.setMusicVolumeRate(onMicrophone ? QUIET : 1, this);
    if (changes.onMicrophone !== undefined) void showToast(`麦克风已${onMicrophone ? "开启" : "关闭"}`);
    if (changes.onEarphone !== undefined) void showToast(`听筒已${onEarphone ? "开启" : "关闭"}`);
  }
}
