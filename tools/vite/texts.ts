import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import { join } from "node:path";
import { parseSync, Visitor } from "vite";

/** One source file and the texts in it that a player may come to read. */
export interface Source {
  code: string;
  texts: readonly string[];
}

/** All sources in these places, folders or files, that hold more than plain ASCII; tests are left out. */
export function readSources(root: string, places: readonly string[]): Source[] {
  return places
    .map((place) => join(root, place))
    .filter(existsSync)
    .flatMap((place) =>
      (statSync(place).isFile() ? [""] : readdirSync(place, { recursive: true, encoding: "utf8" }))
        .map((file) => join(place, file))
        .filter((file) => /\.(tsx?|json|svg)$/.test(file) && !/\.test\.tsx?$/.test(file))
        .map((file) => ({ file, code: readFileSync(file, "utf8") }))
        .filter(({ code }) => /[^\0-\x7f]|\\[ux]/.test(code))
        .map(({ file, code }) => ({ code, texts: textsOf(file, code) })),
    );
}

/** The texts of one file. Comments are for developers and don't count. */
export function textsOf(file: string, code: string): string[] {
  if (file.endsWith(".json")) return jsonTexts(code);
  if (file.endsWith(".svg")) return code.replace(/<!--.*?-->/gs, "").split(/[<>]/);

  const { program, errors } = parseSync(file, code);
  // Half-written code is no reason to stop the page that its developer looks at.
  if (errors.length > 0) return [code];
  const texts: string[] = [];
  new Visitor({
    Literal: (node) => void (typeof node.value === "string" && texts.push(node.value)),
    TemplateElement: (node) => void texts.push(node.value.cooked ?? node.value.raw),
    JSXText: (node) => void texts.push(node.value),
    // Tables like { 碰: ..., 胡: ... } show their keys.
    Identifier: (node) => void texts.push(node.name),
  }).visit(program);
  return texts;
}

function jsonTexts(code: string): string[] {
  const texts: string[] = [];
  try {
    JSON.parse(code, (key, value) => {
      texts.push(key);
      if (typeof value === "string") texts.push(value);
      return value;
    });
    return texts;
  } catch {
    return [code];
  }
}
