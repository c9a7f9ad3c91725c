import { readFileSync } from "node:fs";
import { createRequire } from "node:module";
import type { Plugin } from "vite";

/** One entry of an icon set: a drawing of its own, or another entry that it repeats, perhaps mirrored. */
interface Icon {
  body?: string;
  parent?: string;
  hFlip?: boolean;
  width?: number;
  height?: number;
}

/** The part of an Iconify JSON file that drawings need. */
export interface IconSet {
  width: number;
  height: number;
  icons: Record<string, Icon>;
  aliases?: Record<string, Icon>;
}

const PREFIX = "icon:";
const require = createRequire(import.meta.url);

/**
 * `import crown from "icon:fluent-emoji-flat/crown"` gives the icon as SVG text. The sets hold thousands of
 * icons, so they stay on the developer's machine and only the imported ones reach the player.
 */
export function icons(): Plugin {
  const sets = new Map<string, IconSet>();
  return {
    name: "icons",
    enforce: "pre",
    resolveId: (id) => (id.startsWith(PREFIX) ? `\0${id}` : undefined),
    load(id) {
      if (!id.startsWith(`\0${PREFIX}`)) return;
      const [set = "", name = ""] = id.slice(PREFIX.length + 1).split("/");
      if (!sets.has(set)) sets.set(set, readSet(set));
      return `export default ${JSON.stringify(iconSvg(sets.get(set)!, name))};`;
    },
  };
}

function readSet(set: string): IconSet {
  try {
    return JSON.parse(readFileSync(require.resolve(`@iconify-json/${set}/icons.json`), "utf8"));
  } catch (cause) {
    throw new Error(`There is no icon set "${set}": is @iconify-json/${set} installed?`, { cause });
  }
}

/** The icon as a complete SVG document; an unknown name throws and tells the nearest ones. */
export function iconSvg(set: IconSet, name: string): string {
  const find = (key: string): Icon | undefined => set.icons[key] ?? set.aliases?.[key];
  let icon = find(name);
  if (!icon) throw new Error(`There is no icon "${name}". Near it: ${nearest(set, name).join(", ")}`);

  let mirrored = false;
  while (icon?.parent) {
    mirrored = mirrored !== (icon.hFlip ?? false);
    icon = find(icon.parent);
  }
  const { width = set.width, height = set.height, body = "" } = icon!;
  const drawing = mirrored ? `<g transform="translate(${width} 0) scale(-1 1)">${body}</g>` : body;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${drawing}</svg>`;
}

function nearest(set: IconSet, name: string): string[] {
  const names = [...Object.keys(set.icons), ...Object.keys(set.aliases ?? {})];
  const cost = new Map(names.map((other) => [other, distance(name, other)]));
  return names.sort((a, b) => cost.get(a)! - cost.get(b)!).slice(0, 5);
}

/** How many letters differ; names that share a whole word count as close however long the rest is. */
function distance(a: string, b: string): number {
  const words = new Set(a.split("-"));
  const shared = b.split("-").some((word) => words.has(word));
  let row = Array.from({ length: b.length + 1 }, (_, i) => i);
  for (let i = 1; i <= a.length; i++) {
    const next = [i];
    for (let j = 1; j <= b.length; j++) {
      next[j] = Math.min(next[j - 1]! + 1, row[j]! + 1, row[j - 1]! + Number(a[i - 1] !== b[j - 1]));
    }
    row = next;
  }
  return row[b.length]! / (shared ? 4 : 1);
}
