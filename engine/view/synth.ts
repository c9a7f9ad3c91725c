import { type Clock, wait } from "../core/clock";
import type { Synthesis, Tone } from "../sound/sound";

/** Enough for everything that a small loudspeaker can say. */
const RATE = 32_000;
/** What a tone has fallen to when it counts as gone. */
const SILENCE = 0.001;
/** How long the room answers. */
const ROOM_SECONDS = 1.2;
/** A piece of music has hundreds of tones: frames come between so many of them. */
const AT_ONCE = 20;

/** Plays a recipe into memory, faster than anybody could listen. */
export async function synthesize({ tones, room = 0, round }: Synthesis, clock: Clock): Promise<AudioBuffer> {
  const end =
    Math.max(0, ...tones.map(({ at = 0, seconds }) => at + seconds)) + (room > 0 ? ROOM_SECONDS : 0);
  const context = new OfflineAudioContext(1, Math.ceil(Math.max(end, round ?? 0, 0.01) * RATE), RATE);
  const out = context.createGain();
  out.connect(context.destination);
  if (room > 0) {
    const echo = new ConvolverNode(context, { buffer: (answer ??= noiseOf(ROOM_SECONDS, true)) });
    out
      .connect(echo)
      .connect(new GainNode(context, { gain: room }))
      .connect(context.destination);
  }
  for (const [i, tone] of tones.entries()) {
    if (i % AT_ONCE === AT_ONCE - 1) await wait(clock, 0);
    play(context, tone).connect(out);
  }
  const sound = await context.startRendering();
  return round === undefined ? sound : closed(context, sound, Math.round(round * RATE));
}

function play(context: BaseAudioContext, tone: Tone): AudioNode {
  const { at = 0, seconds, wave = "sine", pitch = 440, volume = 1, attack = 0.004, hold = 0, filter } = tone;
  const end = at + seconds;
  let source: AudioScheduledSourceNode;
  if (wave === "noise")
    source = new AudioBufferSourceNode(context, { buffer: (noise ??= noiseOf(2)), loop: true });
  else {
    const oscillator = new OscillatorNode(context, { type: wave });
    slide(oscillator.frequency, pitch, at, end);
    source = oscillator;
  }
  source.start(at);
  source.stop(end);

  const loudness = new GainNode(context, { gain: 0 });
  loudness.gain.setValueAtTime(0, at);
  loudness.gain.linearRampToValueAtTime(volume, at + attack);
  loudness.gain.setValueAtTime(volume, at + attack + hold);
  loudness.gain.exponentialRampToValueAtTime(Math.max(volume * SILENCE, 1e-5), end);
  if (!filter) return source.connect(loudness);
  const cut = new BiquadFilterNode(context, { type: filter.type, Q: filter.sharpness ?? 1 });
  slide(cut.frequency, filter.at, at, end);
  return source.connect(cut).connect(loudness);
}

function slide(value: AudioParam, way: number | readonly [number, number], at: number, end: number): void {
  const [from, to] = typeof way === "number" ? [way, way] : way;
  value.setValueAtTime(from, at);
  if (to !== from) value.exponentialRampToValueAtTime(to, end);
}

/** All sounds share them: what noises are made of, and what a room makes of a sound. */
let noise: AudioBuffer | undefined;
let answer: AudioBuffer | undefined;

function noiseOf(seconds: number, fading = false): AudioBuffer {
  const buffer = new AudioBuffer({ length: Math.ceil(seconds * RATE), sampleRate: RATE });
  const samples = buffer.getChannelData(0);
  for (let i = 0; i < samples.length; i++) {
    const left = fading ? (1 - i / samples.length) ** 3 : 1;
    samples[i] = (Math.random() * 2 - 1) * left;
  }
  return buffer;
}

/** Cuts a round to its length: what still rings at its end is heard under its beginning. */
function closed(context: BaseAudioContext, sound: AudioBuffer, length: number): AudioBuffer {
  const round = context.createBuffer(1, length, sound.sampleRate);
  const [from, to] = [sound.getChannelData(0), round.getChannelData(0)];
  to.set(from.subarray(0, length));
  for (let i = length; i < from.length; i++) to[i % length]! += from[i]!;
  return round;
}
