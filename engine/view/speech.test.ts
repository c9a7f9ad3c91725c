import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { speak } from "./speech";

const voice = (lang: string, localService = true) => ({ lang, localService });
let device: {
  voices: unknown[];
  pending: boolean;
  spoken: { text: string; voice: unknown }[];
  cancelled: number;
};

beforeEach(() => {
  device = { voices: [], pending: false, spoken: [], cancelled: 0 };
  vi.stubGlobal("speechSynthesis", {
    getVoices: () => device.voices,
    get pending() {
      return device.pending;
    },
    cancel: () => void device.cancelled++,
    speak: (words: { text: string; voice: unknown }) => void device.spoken.push(words),
  });
  vi.stubGlobal(
    "SpeechSynthesisUtterance",
    class {
      constructor(readonly text: string) {}
    },
  );
});

afterEach(() => void vi.unstubAllGlobals());

const call = (words: string) => speak({ words, voice: "man" }, 0.5, () => {});

it("speaks with the best Chinese voice, and not at all without one", () => {
  device.voices = [voice("en-US")];
  expect(call("碰")).toBe(false);
  const [remote, local, cantonese] = [voice("zh-CN", false), voice("zh_CN"), voice("zh-HK")];
  device.voices = [cantonese, remote, local];
  expect(call("碰")).toBe(true);
  expect(device.spoken).toMatchObject([{ text: "碰", voice: local, volume: 0.5 }]);
});

it("drops calls that pile up behind one another", () => {
  device.voices = [voice("zh-CN")];
  call("碰");
  device.pending = true;
  call("胡");
  expect([device.spoken.length, device.cancelled]).toEqual([2, 1]);
});
