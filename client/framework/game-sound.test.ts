/*
 * Plays music and effects through `GameSound` and compares the paths that `recordSounds` noted, in
 * order, with what should have started. `GameSound` and the player's config are shared by all
 * cases, so volumes, rate and last music are set back before each one. One bundle is loaded in
 * advance and plays at once; the other stays unloaded until the last case.
 */
import { beforeEach, describe, expect, it } from "vitest";
import { UserConfig } from "#client/config/user-config";
import { bundles, calls, Sound, sound, sounds } from "#engine";
import { recordSounds, startStage } from "#engine/testing";
import { GameSound } from "./game-sound";
import { SoundHelper } from "./sound-helper";

const tick = sound({ tones: [{ seconds: 0.1 }] });
const files = {
  modules: {
    "res/lobby.ts": { default: tick },
    "res/table.ts": { default: new Sound({ words: "桌", voice: "man" }) },
    "res/man.ts": { default: calls("man", { pass: "不要" }) },
    "res/sounds/audioButton1.ts": { default: sound({ tones: [{ seconds: 0.1 }] }) },
  },
  svgs: {},
  files: { "res/found.mp3": "found.mp3", "res/lobby.ogg": "lobby.ogg" },
};
bundles.register({
  NewHall: async () => ({ default: files }),
  slow: async () => ({ default: files }),
});
// The cases read `heard` straight after a call, without waiting, so the bundle has to be there
// before they run.
await bundles.load("NewHall");

let heard: string[];
/**
 * Cases change the player's volumes by writing to this object, which works because `GameSound`
 * reads the config anew at each call.
 */
const volumes = UserConfig.getConfig();

beforeEach(() => {
  startStage();
  heard = recordSounds();
  Object.assign(volumes, { musicVoice: 0.3, effectVoice: 0.5 });
  // Rate 1 removes the entry that an earlier case left. It also computes the music volume from the
  // config, so the volumes are set first.
  GameSound.setMusicVolumeRate(1);
  GameSound.beforeMusicName = "";
});

const music = (path: string) => GameSound.playMusic(path, "NewHall");

describe("music", () => {
  it("goes on when it is asked for again, and gives way to another", () => {
    music("res/lobby");
    music("res/lobby");
    // An empty path returns before the name is stored, so the lobby's music stays the remembered
    // one.
    music("");
    expect(GameSound.beforeMusicName).toBe("res/lobby");
    music("res/table");
    expect(heard).toEqual(["NewHall/res/lobby", "NewHall/res/table"]);
    GameSound.stopMusic();
    // The name is unchanged since the stop; it starts again because no music is playing.
    music("res/table");
    expect(heard.length).toBe(3);
  });

  it("is remembered while it is off, and starts when the volume is raised", () => {
    music("res/lobby");
    volumes.musicVoice = 0;
    music("res/table");
    expect([sounds.isMusicPlaying, heard.length]).toEqual([false, 1]);
    volumes.musicVoice = 0.6;
    GameSound.playMusic(GameSound.beforeMusicName, GameSound.beforBundleName);
    expect([heard.at(-1), sounds.musicVolume]).toEqual(["NewHall/res/table", 0.6]);
  });

  it("is quieter during a voice chat", () => {
    GameSound.setMusicVolumeRate(0.4);
    expect(sounds.musicVolume).toBeCloseTo(0.12);
    // Even a volume set directly is multiplied by the rate: 0.3 × 0.4 = 0.12 before, 1 × 0.4 = 0.4
    // now.
    GameSound.setMusicVolume(1);
    expect(sounds.musicVolume).toBeCloseTo(0.4);
  });

  it("is started anew only when there was one", () => {
    GameSound.replayMusic();
    expect(heard).toEqual([]);
    music("res/lobby");
    GameSound.replayMusic();
    expect(heard.length).toBe(2);
  });
});

describe("effects", () => {
  it("come from recipes, lists of calls and files, over one another", () => {
    // The first path is an entry in a list of calls, the second exists only as a file, and the
    // third is nowhere and leaves no trace in `heard`.
    for (const path of ["res/man/pass", "res/found", "res/nothing"]) GameSound.playEffect(path, "NewHall");
    GameSound.playButtonClick();
    expect(heard).toEqual(["NewHall/res/man/pass", "NewHall/res/found", "NewHall/res/sounds/audioButton1"]);
    expect([sounds.effectsVolume, tick.file]).toEqual([0.5, "lobby.ogg"]);
  });

  it("are silent at volume 0", () => {
    volumes.effectVoice = 0;
    GameSound.playButtonClick();
    expect(heard).toEqual([]);
  });
});

it("plays nothing that was stopped while its bundle was loading", async () => {
  GameSound.playMusic("res/lobby", "slow");
  GameSound.playEffect("res/lobby", "slow", true);
  // Both sounds of the slow bundle are still waiting. Other music takes the place of the first,
  // and the next line stops the looped effect, so neither may start once loading ends.
  music("res/table");
  SoundHelper.stopAllEffect();
  await bundles.load("slow");
  expect(heard).toEqual(["NewHall/res/table"]);
});
