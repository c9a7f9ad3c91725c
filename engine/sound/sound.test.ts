/*
 * Checks how sounds end in the player, and how numbered notation is read and turned into tones.
 * Before each test a new stage and a silent output are put in, so sounds end by the clock that the
 * test turns. The notation tests compare plain numbers and turn no clock.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { VirtualClock } from "../core/virtual-clock";
import { recordSounds, startStage } from "../testing";
import { music, readNotes } from "./melody";
import { sounds } from "./player";
import { sound } from "./sound";

let clock: VirtualClock;

beforeEach(() => {
  ({ clock } = startStage());
  recordSounds();
});

describe("the player", () => {
  // The second tone ends last, at 0.5 + 0.5 = 1 second, so the silent output calls `ended` after
  // 1000 ms.
  const second = sound({ tones: [{ seconds: 0.4 }, { at: 0.5, seconds: 0.5 }] });

  it("tells when a sound is over, but not of one that was stopped or replaced", () => {
    const ended = vi.fn();
    sounds.playEffect(second, false, () => ended("first"));
    const stopped = sounds.playEffect(second, false, () => ended("stopped"));
    sounds.playMusic(second, false, () => ended("replaced"));
    sounds.playMusic(second, false, () => ended("music"));
    stopped.stop();
    // Still 100 ms short of the end; the next 200 go past it.
    clock.advance(900);
    expect([ended.mock.calls.length, sounds.isMusicPlaying]).toEqual([0, true]);
    clock.advance(200);
    expect([ended.mock.calls.flat(), sounds.isMusicPlaying]).toEqual([["first", "music"], false]);
  });
});

describe("numbered notation", () => {
  it("gives every note its time, length and pitch", () => {
    // The rest `0` takes the beat from 2.25 to 3.25 without a stroke, and `-` holds the 5 for a
    // second beat, up to 5.25.
    expect(readNotes("1 2'_ 3,_. | 0 5 - ")).toEqual({
      beats: 5.25,
      strokes: [
        { at: 0, beats: 1, semitones: 0 },
        { at: 1, beats: 0.5, semitones: 14 },
        { at: 1.5, beats: 0.75, semitones: -8 },
        { at: 3.25, beats: 2, semitones: 7 },
      ],
    });
    expect(() => readNotes("1 8")).toThrow('"8" is no note');
  });

  it("becomes a round as long as its longest part", () => {
    const bell = [{ seconds: 1 }, { seconds: 0.5, overtone: 2, volume: 0.5 }];
    const { recipe, seconds } = music({
      key: 300,
      beat: 0.5,
      parts: [
        { notes: "1 1'", instrument: bell },
        { notes: "1, - - -", instrument: bell },
      ],
    });
    // Four beats of 0.5 seconds in the lower part; the upper one has just two.
    expect(seconds).toBe(2);
    const tones = recipe && "tones" in recipe ? recipe.tones : [];
    expect(tones.map(({ at, pitch }) => [at, pitch])).toEqual([
      [0, 300],
      [0, 600],
      [0.5, 600],
      [0.5, 1200],
      [0, 150],
      [0, 300],
    ]);
  });
});
