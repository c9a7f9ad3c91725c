import type { Plugin, ResolvedConfig } from "vite";
import { type EditionKey, editions, usualEdition } from "../../protocol/editions.ts";

/** What the edition that is built calls itself: see client/config/settings.ts. */
export const titleOf = (env: ResolvedConfig["env"]): string =>
  editions[(env.VITE_EDITION ?? usualEdition) as EditionKey].title;

/** The page has the game's title. */
export function title(): Plugin {
  let config: ResolvedConfig;
  return {
    name: "title",
    configResolved: (resolved) => void (config = resolved),
    transformIndexHtml: () => [{ tag: "title", children: titleOf(config.env), injectTo: "head-prepend" }],
  };
}
