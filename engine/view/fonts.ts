import files, { type FontFile, rest } from "virtual:fonts";
import { type Clock, type Timer, wait } from "../core/clock";
import { reportError } from "../core/log";
import { Signal } from "../core/signal";
import { fonts } from "../text/fonts";

/** Before a file that was lost is asked for again; from then on always the last one. */
const PAUSES_MS = [1000, 2000, 4000, 8000, 16_000, 30_000];

/** One font file. A lost one is asked for again and again, but nothing waits for it any more. */
interface Face {
  file: FontFile;
  state: "idle" | "loading" | "lost" | "there";
}

/** What is known of a family: the face that draws each character, by code point. */
interface Family {
  faces: Map<number, Face>;
  /** The list of the rare characters' files is long and comes only when a text needs one. */
  rest: "idle" | "loading" | "settled";
  /** Characters that wait for that list. */
  wanted: Set<string>;
}

let clock: Clock;
const families = new Map<string, Family>();
/** More characters can be drawn: those of this face. */
const arrived = new Signal<[Face]>();
/** Something that was waited for has come, or has failed. */
const settled = new Signal();

/** Makes the page's fonts known and starts loading those of the first screen. */
export function registerFonts(time: Clock): void {
  clock = time;
  addFaces(files);
  loadFonts("launch");
}

/** Loads all letters of a tier, for a moment when the network has nothing better to do. */
export function loadFonts(tier: FontFile["tier"]): void {
  for (const face of tierFaces(tier)) void load(face);
}

/**
 * Resolves when the first screen can be drawn: all its characters, or only those of `text`, are there. It also
 * resolves with `limit`, and when a file fails: the device's own font then stands in.
 */
export function fontsReady(
  limit: Promise<unknown>,
  text?: string,
  family: string = fonts.text,
): Promise<void> {
  return new Promise((resolve) => {
    const check = () => {
      if (text === undefined ? tierFaces("launch").every(isSettled) : hasGlyphs(family, text, isSettled))
        finish();
    };
    const listening = settled.add(check);
    const finish = () => {
      listening.stop();
      resolve();
    };
    limit.then(finish, finish);
    check();
  });
}

/** Whether a text has letters that could not be drawn until now. */
export type HasNewLetters = (family: string, text: string) => boolean;

/** Calls back each time when more characters can be drawn, so that texts with stand-ins are drawn again. */
export function onFontsLoaded(callback: (isNew: HasNewLetters) => void): Timer {
  return arrived.add((face) => {
    const faceOf = (family: string, code: number) => families.get(family)?.faces.get(code);
    callback((family, text) =>
      Array.from(text, (character) => character.codePointAt(0)!).some(
        (code) => (faceOf(family, code) ?? faceOf(fonts.text, code)) === face,
      ),
    );
  });
}

/**
 * Sees to it that the characters of `text` get loaded, unless it only `looks`. True when nothing better can come: they are
 * there, or no file has them. Cheap enough for every text that is drawn.
 */
export const needGlyphs = (family: string, text: string, looks = false): boolean =>
  hasGlyphs(family, text, isThere, looks);

function hasGlyphs(family: string, text: string, isDone: (face: Face) => boolean, looks = false): boolean {
  const known = families.get(family);
  if (!known) return true;
  let ready = true;
  for (const character of text) {
    const code = character.codePointAt(0)!;
    const face = known.faces.get(code);
    if (face) {
      if (isDone(face)) continue;
      if (!looks) void load(face);
      ready = false;
    } else if (code >= 0x20) {
      if (known.rest !== "settled") {
        if (!looks) {
          known.wanted.add(character);
          void loadRest(family, known);
        }
        ready = false;
      } else if (family !== fonts.text) {
        // What a display family lacks is drawn in the text family.
        ready = hasGlyphs(fonts.text, character, isDone, looks) && ready;
      }
    }
  }
  return ready;
}

/** The families for a canvas or a style sheet: `family`, and what stands in for glyphs that it lacks. */
export function fontStack(family: string): string {
  return [...new Set([family, fonts.text])]
    .map((name) => `"${name}"`)
    .concat("sans-serif")
    .join(", ");
}

const isThere = ({ state }: Face): boolean => state === "there";
const isSettled = (face: Face): boolean => isThere(face) || face.state === "lost";

function addFaces(list: readonly FontFile[]): void {
  for (const file of list) {
    const { family, unicodeRange } = file;
    let known = families.get(family);
    if (!known) families.set(family, (known = { faces: new Map(), rest: "idle", wanted: new Set() }));
    const face: Face = { file, state: "idle" };
    for (const run of unicodeRange.split(",")) {
      const [from = 0, to = from] = run
        .slice("U+".length)
        .split("-")
        .map((hex) => Number.parseInt(hex, 16));
      for (let code = from; code <= to; code++) known.faces.set(code, face);
    }
  }
}

function tierFaces(tier: FontFile["tier"]): Face[] {
  const faces = [...families.values()].flatMap((family) => [...new Set(family.faces.values())]);
  return faces.filter((face) => face.file.tier === tier);
}

async function load(face: Face): Promise<void> {
  if (face.state !== "idle") return;
  face.state = "loading";
  for (let failures = 0; !isThere(face); failures++) {
    if (failures) await wait(clock, PAUSES_MS[failures - 1] ?? PAUSES_MS.at(-1)!);
    try {
      await bring(face.file);
      face.state = "there";
    } catch (error) {
      if (!failures)
        reportError(`A font file of ${face.file.family} did not load, the device's font stands in`, error);
      face.state = "lost";
    }
    settled.emit();
  }
  arrived.emit(face);
}

/** The page gets to know a file only now: there are hundreds, and each costs time. */
async function bring({ family, url, unicodeRange }: FontFile): Promise<void> {
  const font = new FontFace(family, `url("${url}")`, { unicodeRange });
  document.fonts.add(font);
  try {
    await font.load();
  } catch (error) {
    // It never tries again.
    document.fonts.delete(font);
    throw error;
  }
}

async function loadRest(family: string, known: Family): Promise<void> {
  if (known.rest !== "idle") return;
  known.rest = "loading";
  try {
    addFaces((await rest[family]!()).default);
  } catch (error) {
    reportError(`The list of rare characters of ${family} did not load`, error);
  }
  known.rest = "settled";
  needGlyphs(family, [...known.wanted].join(""));
  known.wanted.clear();
  settled.emit();
}
