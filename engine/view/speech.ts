import type { Speech } from "../sound/sound";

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

/** Has the device speak. False when it can't; then `ended` is not called. */
export function speak({ words, voice }: Speech, volume: number, ended: () => void): boolean {
  const speaker = chineseVoice();
  if (!speaker) return false;
  // One call may wait for the last to end. When more come, the table has moved on: the newest is what counts.
  if (speechSynthesis.pending) speechSynthesis.cancel();
  const utterance = new SpeechSynthesisUtterance(words);
  Object.assign(utterance, { voice: speaker, lang: speaker.lang, volume, rate: 1.15 });
  utterance.pitch = voice === "man" ? 0.8 : 1.15;
  utterance.onend = utterance.onerror = ended;
  speechSynthesis.speak(utterance);
  return true;
}

export function stopSpeaking(): void {
  if (typeof speechSynthesis !== "undefined") speechSynthesis.cancel();
}
