import { sound } from "./sound";

/** A knuckle on the wooden table. */
const knock = (pitch: number) =>
  sound({
    tones: [
      { wave: "sine", pitch: [pitch, pitch * 0.85], seconds: 0.14, volume: 0.4, attack: 0.002 },
      { wave: "sine", pitch: pitch * 2.7, seconds: 0.05, volume: 0.15, attack: 0.001 },
      {
        wave: "noise",
        seconds: 0.02,
        volume: 0.15,
        attack: 0.001,
        filter: { type: "bandpass", at: pitch * 4 },
      },
    ],
  });

/** What players are heard to say where the device can't say it. */
export const knocks = { man: knock(392), woman: knock(587) };
