import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";
import { brokenBench } from "./tools/vite/broken-bench.ts";
import { bundles } from "./tools/vite/bundles.ts";
import { fonts } from "./tools/vite/fonts.ts";
import { gameServer } from "./tools/vite/game-server.ts";
import { icons } from "./tools/vite/icons.ts";
import { keptModules } from "./tools/vite/kept-modules.ts";
import { LongestFirst } from "./tools/vite/longest-first.ts";
import { namesInFields } from "./tools/vite/names-in-fields.ts";
import { nothingFound } from "./tools/vite/nothing-found.ts";
import { packed } from "./tools/vite/packed.ts";
import { title } from "./tools/vite/title.ts";

const root = fileURLToPath(new URL(".", import.meta.url));

/** The rooms of the house, importable as `#room/...` from everywhere (see ARCHITECTURE.md for who may use whom). */
const alias = [
  { find: /^#engine$/, replacement: `${root}engine/index.ts` },
  ...["engine", "protocol", "client", "games", "bundles", "server", "tools"].map((room) => ({
    find: new RegExp(`^#${room}/`),
    replacement: `${root}${room}/`,
  })),
  // Here Pixi registers all that it can do. The engine registers what it uses: engine/view/pixi-parts.ts.
  { find: /^\.\/(.*\/)?(browserAll|webworkerAll|init)\.mjs$/, replacement: "data:text/javascript," },
  // For this it would open the graphics card a second time. No shader that the engine uses asks for more.
  {
    find: /^\.\/program\/getMaxFragmentPrecision\.mjs$/,
    replacement: 'data:text/javascript,export const getMaxFragmentPrecision = () => "mediump"',
  },
];

export default defineConfig({
  plugins: [
    bundles(`${root}bundles`),
    icons(),
    fonts(),
    gameServer(),
    packed(),
    title(),
    namesInFields(),
    keptModules(root),
  ],
  resolve: { alias },
  // Who starts the game wants its address, not the sizes of its files.
  logLevel: process.env.npm_config_loglevel === "silent" ? "error" : "info",
  build: {
    outDir: "dist/client",
    // The oldest that play. The styles only: scripts would have their private fields turned into slow maps.
    cssTarget: ["ios15.4", "chrome93"],
    rolldownOptions: {
      output: {
        keepNames: true,
        // What the first screen needs comes in one file: on a phone each further one costs a way there and back. The
        // page's start itself stays out of it. It waits for bundles, and these for the file that they share.
        codeSplitting: {
          groups: [{ name: "start", tags: ["$initial"], test: /^(?!.*(index\.html|client\/main\.ts)$)/ }],
        },
      },
    },
  },
  oxc: { jsx: { runtime: "automatic", importSource: "#engine" } },
  test: {
    // What a passing test says is nobody's news.
    silent: "passed-only",
    experimental: { fsModuleCache: true },
    reporters: ["default", nothingFound],
    sequence: { sequencer: LongestFirst },
    benchmark: { reporters: ["default", brokenBench] },
    // The games that only tests play have to be known before anything lists them.
    setupFiles: "tests/setup.ts",
    projects: [
      {
        extends: true,
        test: {
          name: "unit",
          // Bots that play hundreds of rounds take seconds; on a busy machine, many.
          testTimeout: 120_000,
          hookTimeout: 120_000,
          include: [
            "{engine,protocol,client,games,bundles,server,tools,tests/{road,contract}}/**/*.test.{ts,tsx}",
          ],
        },
      },
      {
        extends: true,
        test: {
          name: "contract",
          include: ["server/games.test.ts", "server/economy/ledger.test.ts", "tests/contract/**/*.test.ts"],
          env: { CONTRACT: "whole" },
          testTimeout: 600_000,
        },
      },
      {
        extends: true,
        test: {
          name: "browser",
          include: ["tests/browser/**/*.test.ts"],
          globalSetup: "tests/browser/setup.ts",
          testTimeout: 60_000,
        },
      },
    ],
  },
});
