import type { Clock, Timer } from "../core/clock";
import type { Speech } from "../sound/sound";

/** No call takes so long. It has ended, then, and the device hasn't told. */
const LONGEST_MS = 6000;
/** Some devices leave out what they get right after they were silenced. */
const PAUSE_MS = 100;

/** The device's Chinese voice, or null where it has none. */
function chineseVoice(): SpeechSynthesisVoice | null {
  if (typeof speechSynthesis === "undefined") return null;
  const voices = speechSynthesis
    .getVoices()
    .filter(({ lang }) => /^(zh|cmn)\b/i.test(lang.replace("_", "-")));
  // Mandarin before the others, and a voice in the device before one that has to be asked for over the network.
  const rank = ({ lang, localService }: SpeechSynthesisVoice) =>
    (/CN|Hans/i.test(lang) ? 2 : 0) + (localService ? 1 : 0);
  return voices.sort((a, b) => rank(b) - rank(a))[0] ?? null;
}

interface Call {
  utterance: SpeechSynthesisUtterance;
  ended: () => void;
}

/**
 * Has the device speak, one call after the other. One may wait for the last to end. When more come, the table has moved
 * on: the newest is what counts. It waits here, since a device that drops what waits breaks off what it says, too.
 */
export class Speaker {
  #said: Call | null = null;
  #waiting: Call | null = null;
  /** Until it is stopped or over, the device is told nothing else. */
  #busy: Timer | null = null;
  #isOpen = false;

  constructor(private readonly clock: Clock) {}

  /** Phones let a page speak only after it has done so within a touch. */
  open(): void {
    if (this.#isOpen || typeof speechSynthesis === "undefined") return;
    // Some browsers look for their voices when they are first asked, and know none until then.
    speechSynthesis.getVoices();
    const nothing = new SpeechSynthesisUtterance("");
    nothing.onend = () => {
      this.#isOpen = true;
    };
    speechSynthesis.speak(nothing);
    // iPhones are done with it by now. Others may never be, and would keep the first call waiting.
    if (!speechSynthesis.speaking && !speechSynthesis.pending) return;
    this.#isOpen = true;
    this.#breakOff();
  }

  /** Null when the device can't say it; then `ended` is not called. */
  say({ words, voice }: Speech, volume: number, ended: () => void): Timer | null {
    const speaker = chineseVoice();
    if (!speaker) return null;
    const utterance = new SpeechSynthesisUtterance(words);
    Object.assign(utterance, { voice: speaker, lang: speaker.lang, volume, rate: 1.15 });
    utterance.pitch = voice === "man" ? 0.8 : 1.15;
    // Some devices refuse at once, which is too early for whoever has just asked.
    const call: Call = { utterance, ended: () => void this.clock.after(0, ended) };
    this.#waiting?.ended();
    this.#waiting = call;
    if (!this.#busy) this.#sayNext();
    return {
      stop: () => {
        if (this.#waiting === call) this.#waiting = null;
        if (this.#said === call) this.#breakOff();
      },
    };
  }

  /** Says no more, neither now nor later. */
  stop(): void {
    this.#waiting?.ended();
    this.#waiting = null;
    if (this.#said) this.#breakOff();
  }

  #sayNext(): void {
    const call = this.#waiting;
    this.#said = call;
    this.#waiting = this.#busy = null;
    if (!call) return;
    call.utterance.onend = call.utterance.onerror = () => {
      // Of what was broken off, devices may tell when the next is being said.
      if (this.#said !== call) return;
      this.#busy?.stop();
      call.ended();
      this.#sayNext();
    };
    this.#busy = this.clock.after(LONGEST_MS, () => this.#breakOff());
    speechSynthesis.speak(call.utterance);
  }

  /** What waits comes next. */
  #breakOff(): void {
    this.#said?.ended();
    this.#said = null;
    this.#busy?.stop();
    this.#busy = this.clock.after(PAUSE_MS, () => this.#sayNext());
    speechSynthesis.cancel();
  }
}
