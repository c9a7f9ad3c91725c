import { HostConfig } from "#client/config/host-config";
import { showToast } from "#client/framework/dialogs/tell";
import { Drawing } from "#client/framework/drawing";
import { GameSound } from "#client/framework/game-sound";
import { readRecord } from "#client/framework/read-record";
import { platform } from "#client/platform/platform";
import { LoginInfo } from "#client/session/login-info";
import { director, type Node, onTouch, Sound, sounds, type Timer } from "#engine";
import type { RoomReply } from "#protocol/bodies/rooms";
import { ChatType } from "#protocol/const";
import { GameAPI } from "../game-api";
import type { GamePlayer } from "../game-player";
import { Seats } from "../seats";
import { TablePart } from "../table-part";

/** Nobody listens longer. */
const MOST_SECONDS = 60;
/** A touch that is shorter was none. */
const LEAST_MS = 200;
/** So far above the button the finger takes its words back. */
const CANCEL_HEIGHT = 40;
/** A clock that strikes every second can be a trifle early. */
const EARLY_MS = 50;
/** What is left of the music while somebody speaks. */
const QUIET = 0.1;

/** What is seen while the player speaks. */
export interface RecordingFacts {
  seconds: number;
  /** Nothing will be sent. */
  isCancelled: boolean;
}

/** Where the scene shows that the player is being recorded. */
export class RecordingSign extends Drawing<RecordingFacts> {}

/** What players say by voice: held on a button to be recorded, and heard at the seat of whoever has said it. */
export class Voice extends TablePart {
  /** The finger is on the button. */
  #isHeld = false;
  #recording: { began: number; isCancelled: boolean } | null = null;
  #seconds: Timer | null = null;
  #listeners: Timer[] = [];
  /** What is still to be heard, by player; the first is being played. */
  readonly #waiting = new Map<number, string[]>();

  get #button(): Node {
    return this.table.node.need("right/chat/Voice");
  }

  override start(): void {
    this.#listeners = [
      onTouch(this.#button, {
        start: () => void this.#press(),
        move: ({ point, start }) => this.#move(point.y - start.y),
        end: () => void this.#release(),
        // Lifted elsewhere, or taken away.
        cancel: ({ lifted }) => (lifted ? void this.#release() : this.#takeBack()),
      }),
      // No sound outlives the game's being away, and nobody speaks meanwhile.
      director.shown.add(() => this.#fallSilent()),
      director.hidden.add(() => this.#takeBack()),
    ];
  }

  override end(): void {
    for (const listener of this.#listeners) listener.stop();
    this.#takeBack();
    this.#fallSilent();
  }

  override build(_: RoomReply): void {
    const { table } = this;
    this.#button.active =
      !!platform().recorder && table.isSrf() && !table.isReplay() && table.params.close_mic !== 1;
  }

  // --- speaking ---

  async #press(): Promise<void> {
    const recorder = platform().recorder!;
    this.#isHeld = true;
    if (!(await recorder.isAllowed())) {
      // Whoever has answered the question has no finger on the button any more.
      if (!(await recorder.allow())) void showToast("未获得麦克风权限");
      return;
    }
    if (!this.#isHeld || this.#recording) return;
    const runs = await recorder.start(MOST_SECONDS);
    if (!runs) return;
    if (!this.#isHeld) return void recorder.stop();
    this.#recording = { began: director.clock.elapsed(), isCancelled: false };
    this.#seconds = director.clock.every(1000, () => this.#show());
    this.#show();
  }

  #move(height: number): void {
    if (!this.#recording || this.#recording.isCancelled || height < CANCEL_HEIGHT) return;
    this.#recording.isCancelled = true;
    this.#show();
  }

  #takeBack(): void {
    if (this.#recording) this.#recording.isCancelled = true;
    void this.#release();
  }

  async #release(): Promise<void> {
    const recording = this.#recording;
    this.#isHeld = false;
    this.#recording = null;
    this.#seconds?.stop();
    if (!recording) return;
    this.#show();
    const ms = director.clock.elapsed() - recording.began;
    const upload = await platform().recorder!.stop();
    if (recording.isCancelled || ms < LEAST_MS) return;
    const uid = String(LoginInfo.userData!.uid);
    const answer = await upload?.(HostConfig.config.uploadAudioUrl, { uid, token: LoginInfo.voiceToken });
    const { url } = readRecord(answer);
    if (typeof url === "string") GameAPI.roomChat(ChatType.Voice, url);
    else void showToast("语音发送失败，请重试");
  }

  #show(): void {
    const recording = this.#recording;
    const ms = recording ? director.clock.elapsed() - recording.began : 0;
    const seconds = Math.floor((ms + EARLY_MS) / 1000);
    const facts = recording && { seconds, isCancelled: recording.isCancelled };
    if (this.table.isValid) this.table.node.need("recording", RecordingSign).show(facts);
    this.#quieten();
    if (seconds >= MOST_SECONDS) void this.#release();
  }

  // --- listening ---

  /** Each player says one thing after the other. */
  play({ data }: GamePlayer, address: string): void {
    const file = addressOf(address);
    if (!file || !data) return;
    const waiting = this.#waiting.get(data.uid) ?? [];
    this.#waiting.set(data.uid, [...waiting, file]);
    if (!waiting.length) this.#playNext(data.uid);
  }

  #playNext(sender: number): void {
    const [file] = this.#waiting.get(sender) ?? [];
    this.#mark(sender, !!file);
    this.#quieten();
    if (!file) return;
    sounds.playEffect(Object.assign(new Sound(null), { file, path: "a voice" }), false, () => {
      this.#waiting.set(sender, (this.#waiting.get(sender) ?? []).slice(1));
      if (this.table.isValid) this.#playNext(sender);
    });
  }

  /** Wherever the player sits by now, if they are still here. */
  #mark(sender: number, speaks: boolean): void {
    const seats = this.table.part(Seats);
    const player = [...seats.playerData.values()].find(({ uid }) => uid === sender);
    if (player) seats.change(player.chairID, { speaks });
  }

  #fallSilent(): void {
    if (this.table.isValid) for (const sender of this.#waiting.keys()) this.#mark(sender, false);
    this.#waiting.clear();
    this.#quieten();
  }

  #quieten(): void {
    const speaks = !!this.#recording || [...this.#waiting.values()].some(({ length }) => length > 0);
    GameSound.setMusicVolumeRate(speaks ? QUIET : 1, this);
  }
}

/** Others say where their voice lies: only what was sent to the own server is heard. */
function addressOf(said: string): string | null {
  const { uploadAudioUrl } = HostConfig.config;
  if (!URL.canParse(said, uploadAudioUrl)) return null;
  const { href } = new URL(said, uploadAudioUrl);
  return href.startsWith(`${uploadAudioUrl}/`) ? href : null;
}
