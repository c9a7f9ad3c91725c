import { execFile } from "node:child_process";
import { existsSync, mkdtempSync, renameSync, rmSync } from "node:fs";
import { delimiter, join, resolve } from "node:path";
import { promisify } from "node:util";
import { type Browser, chromium } from "playwright-core";

const run = promisify(execFile);

/** The names under which systems install it. */
const NAMES = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable", "chrome"];

/** WebGL without a graphics card, and no chatter with the browser's maker. */
const ARGUMENTS = [
  "--use-angle=swiftshader",
  "--enable-unsafe-swiftshader",
  "--disable-background-networking",
];

export interface Program {
  executablePath: string;
  env?: NodeJS.ProcessEnv;
}

/** Where the npm package's one is unpacked: in its own folder, so that it goes when another version comes. */
const UNPACKED = resolve(import.meta.dirname, "../node_modules/@sparticuz/chromium/unpacked");

/** Where a system has no font at all it dies, so it gets its own ones, too. */
const WITH_FONTS = { ...process.env, XDG_DATA_HOME: join(UNPACKED, "fonts") };

/** With the libraries of the system, or else with those that it brings for a system without them. */
const PACKAGED: readonly Program[] = [
  WITH_FONTS,
  { ...WITH_FONTS, LD_LIBRARY_PATH: join(UNPACKED, "al2023/lib") },
].map((env) => ({ executablePath: join(UNPACKED, "chromium"), env }));

/** Starts the Chromium of this machine, without a window, for the gallery and the browser tests. */
export async function launchBrowser(program?: Program, ...more: string[]): Promise<Browser> {
  const options = { ...(program ?? (await findChromium())), args: [...ARGUMENTS, ...more] };
  // On a busy machine one has died at its start. Twice is no accident.
  return chromium.launch(options).catch(() => chromium.launch(options));
}

/** The first that starts: the one that `CHROMIUM` names, one on the PATH, the one that comes as an npm package. */
export async function findChromium(): Promise<Program> {
  const folders = (process.env.PATH ?? "").split(delimiter).filter(Boolean);
  const onPath = folders.flatMap((folder) => NAMES.map((name) => join(folder, name))).filter(existsSync);
  const installed = [process.env.CHROMIUM ?? "", ...onPath].filter(Boolean);
  const found = await firstToStart([...installed.map((executablePath) => ({ executablePath })), ...PACKAGED]);
  if (found) return found;
  // What lies there is whole, and others may run from it right now.
  if (!existsSync(UNPACKED)) await unpack();
  const fresh = await firstToStart(PACKAGED);
  if (!fresh) throw new Error("No Chromium starts on this machine. Install one, or name it in CHROMIUM.");
  return fresh;
}

async function firstToStart(programs: readonly Program[]): Promise<Program | null> {
  for (const program of programs) {
    const { executablePath, env } = program;
    const starts = await run(executablePath, ["--version"], { env }).then(
      () => true,
      () => false,
    );
    if (starts) return program;
  }
  return null;
}

/**
 * The package unpacks into the temporary folder, and takes for whole what it finds there. So it gets a folder of its
 * own, which moves to its place when everything is in it: nobody ever sees half a browser.
 */
async function unpack(): Promise<void> {
  const folder = mkdtempSync(`${UNPACKED}-`);
  // It brings its libraries along when it believes to be on a system without them.
  const env = { ...process.env, TMPDIR: folder, AWS_LAMBDA_JS_RUNTIME: "nodejs22.x" };
  const code = 'import packaged from "@sparticuz/chromium"; await packaged.executablePath();';
  try {
    await run(process.execPath, ["--input-type=module", "--eval", code], { cwd: import.meta.dirname, env });
    // Whoever unpacked it at the same time may have been faster.
    if (!existsSync(UNPACKED)) renameSync(folder, UNPACKED);
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
}
