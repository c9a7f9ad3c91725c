import type { Clock, Timer } from "../core/clock";
import type { Director } from "../core/director";
import { reportError } from "../core/log";
import { knocks } from "../sound/knocks";
import { type Channel, SilentOutput, type SoundOutput } from "../sound/player";
import type { Sound } from "../sound/sound";
import { Speaker } from "./speech";
import { synthesize } from "./synth";

/** Longer sounds are not kept in memory: a minute of music takes ten megabytes. */
const KEPT_SECONDS = 15;

/**
 * The loudspeaker. Browsers open it with the first touch or key: music that was asked for before begins then, effects
 * are over by then. In the background everything pauses, and no effect is saved up for the return.
 */
export class AudioOutput implements SoundOutput {
  #context: AudioContext | null = null;
  /** Whether an effect that starts now is heard now. */
  #audible = false;
  #opened: Promise<AudioContext>;
  #open!: (context: AudioContext) => void;
  #channels: Partial<Record<Channel, GainNode>> = {};
  #volumes: Record<Channel, number> = { music: 1, effects: 1 };
  #buffers = new WeakMap<Sound, Promise<AudioBuffer>>();
  #unheard = new SilentOutput();
  #speaker: Speaker;

  constructor(private readonly director: Director) {
    this.#speaker = new Speaker(director.clock);
    this.#opened = new Promise((resolve) => {
      this.#open = resolve;
    });
    // These count as a wish to hear something; a finger that lands does not yet, the mouse button does.
    for (const event of ["mousedown", "pointerup", "touchend", "keydown"])
      addEventListener(event, () => this.#wake(), { capture: true, passive: true });
    director.hidden.add(() => {
      this.#audible = false;
      this.#speaker.stop();
      void this.#context?.suspend();
    });
    director.shown.add(() => void this.#context?.resume().catch(() => {}));
  }

  start(sound: Sound, channel: Channel, loop: boolean, ended: () => void): Timer {
    if (channel === "effects" && !loop && !this.#audible)
      return this.#unheard.start(sound, channel, loop, ended);
    if (sound.recipe && "words" in sound.recipe && !sound.file) {
      return (
        this.#speaker.say(sound.recipe, this.#volumes[channel], ended) ??
        this.start(knocks[sound.recipe.voice], channel, false, ended)
      );
    }
    let stopped = false;
    let source: AudioBufferSourceNode | null = null;
    const play = async () => {
      const context = await this.#opened;
      // Music that nobody has heard yet may have been replaced long ago: it is not worth its memory.
      if (stopped) return;
      const buffer = await this.#bufferOf(sound);
      if (stopped) return;
      source = new AudioBufferSourceNode(context, { buffer, loop });
      source.connect(this.#channels[channel]!);
      source.onended = ended;
      source.start();
    };
    play().catch((error) => {
      reportError(`The sound "${sound.path}" can't be played`, error);
      ended();
    });
    return {
      stop: () => {
        stopped = true;
        source?.stop();
      },
    };
  }

  setVolume(channel: Channel, volume: number): void {
    this.#volumes[channel] = volume;
    // A short slide: a jump of the volume is heard as a click.
    const [context, gain] = [this.#context, this.#channels[channel]?.gain];
    if (context) gain?.setTargetAtTime(volume, context.currentTime, 0.02);
  }

  /** Opens the loudspeaker, and again when a phone call or another program had taken it. */
  #wake(): void {
    if (this.director.inBackground || this.#context?.state === "running") return;
    if (!this.#context) {
      const context = new AudioContext();
      this.#context = context;
      context.onstatechange = () => {
        this.#audible = context.state === "running" && !this.director.inBackground;
      };
      for (const channel of ["music", "effects"] as const) {
        const gain = new GainNode(context, { gain: this.#volumes[channel] });
        gain.connect(context.destination);
        this.#channels[channel] = gain;
      }
      this.#open(context);
    }
    // The effect of this very touch comes before the context tells that it runs.
    this.#audible = true;
    // A refusal means that this touch did not count; the next one will.
    this.#context.resume().catch(() => {});
    this.#speaker.open();
  }

  #bufferOf(sound: Sound): Promise<AudioBuffer> {
    const known = this.#buffers.get(sound);
    if (known) return known;
    const loading = load(sound, this.director.clock);
    this.#buffers.set(sound, loading);
    const forget = () => void this.#buffers.delete(sound);
    loading.then((buffer) => buffer.duration > KEPT_SECONDS && forget(), forget);
    return loading;
  }
}

async function load({ file, recipe }: Sound, clock: Clock): Promise<AudioBuffer> {
  if (!file && recipe && "tones" in recipe) return synthesize(recipe, clock);
  const answer = await fetch(file!);
  if (!answer.ok) throw new Error(`${answer.status} ${answer.statusText}`);
  return new OfflineAudioContext(2, 1, 44_100).decodeAudioData(await answer.arrayBuffer());
}
