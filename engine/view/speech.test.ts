/*
 * Runs the speaker against a make-believe speech device, both on one virtual clock, so that no
 * test waits for real time. The device keeps its own queue and reports ends and errors through
 * timers, while `call` notes in `ended` which calls the speaker has let go. Comparing that with
 * what the device has begun and heard shows what was replaced, broken off or said in full, and in
 * which order.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { VirtualClock } from "../core/virtual-clock";
import { Speaker } from "./speech";

const voice = (lang: string, localService = true) => ({ lang, localService });

class Utterance {
  onend = () => {};
  onerror = () => {};
  constructor(readonly text: string) {}
}

/** Says one after the other, a second each, and drops all of them together. It tells of that when others are being said. */
class Device {
  voices: unknown[] = [voice("zh-CN")];
  /** Of what it begins now it never tells the end. */
  isForgetful = false;
  /** What was begun, and what of it was said to its end. */
  begun: Utterance[] = [];
  heard: string[] = [];
  #queue: Utterance[] = [];

  constructor(private readonly clock: VirtualClock) {}

  getVoices = () => this.voices;

  get speaking() {
    return this.#queue.length > 0;
  }

  get pending() {
    return this.#queue.length > 1;
  }

  speak(utterance: Utterance) {
    this.#queue.push(utterance);
    if (!this.pending) this.#begin(utterance);
  }

  /**
   * The queue is empty at once, but the errors come 300 ms later, when the speaker's pause of 100
   * ms is long over.
   */
  cancel() {
    for (const { onerror } of this.#queue.splice(0)) this.clock.after(300, onerror);
  }

  #begin(utterance: Utterance) {
    this.begun.push(utterance);
    if (this.isForgetful) return;
    this.clock.after(1000, () => {
      // After a cancel the timer still fires: what was dropped must neither count as heard nor
      // start the next.
      if (this.#queue[0] !== utterance) return;
      this.#queue.shift();
      this.heard.push(utterance.text);
      utterance.onend();
      if (this.#queue[0]) this.#begin(this.#queue[0]);
    });
  }
}

let clock: VirtualClock;
let device: Device;
let speaker: Speaker;
let ended: string[];

beforeEach(() => {
  clock = new VirtualClock();
  device = new Device(clock);
  speaker = new Speaker(clock);
  ended = [];
  vi.stubGlobal("speechSynthesis", device);
  vi.stubGlobal("SpeechSynthesisUtterance", Utterance);
});

afterEach(() => void vi.unstubAllGlobals());

const call = (words: string) => speaker.say({ words, voice: "man" }, 0.5, () => ended.push(words));
const begun = () => device.begun.map(({ text }) => text);

it("speaks with the best Chinese voice, and not at all without one", () => {
  device.voices = [voice("en-US")];
  expect(call("碰")).toBeNull();
  // They rank 2, 3 and 1: the underscore of `zh_CN` is read as a hyphen.
  const [remote, local, cantonese] = [voice("zh-CN", false), voice("zh_CN"), voice("zh-HK")];
  device.voices = [cantonese, remote, local];
  expect(call("碰")).not.toBeNull();
  expect(device.begun).toMatchObject([{ text: "碰", voice: local, volume: 0.5 }]);
});

it("says a call to its end, then the newest of those that came meanwhile", () => {
  for (const words of ["我只剩一张牌了", "碰", "胡"]) call(words);
  clock.advance(500);
  expect(ended).toEqual(["碰"]);
  clock.advance(2000);
  expect([device.heard, ended]).toEqual([
    ["我只剩一张牌了", "胡"],
    ["碰", "我只剩一张牌了", "胡"],
  ]);
});

it("breaks off only what is stopped, and says nothing later once all is", () => {
  const first = call("吃");
  call("碰")!.stop();
  clock.advance(1000);
  call("提");
  first!.stop();
  clock.advance(1000);
  expect(device.heard).toEqual(["吃", "提"]);

  const stopped = call("跑");
  call("胡");
  stopped!.stop();
  // 胡 begins after the pause, at 100, and ends at 1100. The late error of 跑 comes at 300 and must
  // not end it.
  clock.advance(1500);
  expect(device.heard).toEqual(["吃", "提", "胡"]);

  call("偎");
  call("歪");
  speaker.stop();
  clock.advance(10_000);
  expect(begun()).toEqual(["吃", "提", "跑", "胡", "偎"]);
  expect(ended.slice(-2)).toEqual(["歪", "偎"]);
});

it("goes on where the device never tells an end", () => {
  device.isForgetful = true;
  speaker.open();
  speaker.open();
  device.isForgetful = false;
  call("吃");
  clock.advance(1500);
  expect([begun(), device.heard]).toEqual([["", "吃"], ["吃"]]);

  device.isForgetful = true;
  call("碰");
  device.isForgetful = false;
  call("提");
  call("胡");
  // 碰 is given up after 6000 ms, 胡 begins at 6100 and is over at 7100. 提 was replaced while it
  // waited, so it ended first.
  clock.advance(7500);
  expect(device.heard).toEqual(["吃", "胡"]);
  expect(ended).toEqual(["吃", "提", "碰", "胡"]);
});
