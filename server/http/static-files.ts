import { createHash } from "node:crypto";
import { readdirSync, readFileSync } from "node:fs";
import { readFile } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, join } from "node:path";
import { type Operator, withOperator } from "./operator";

const TYPES: Readonly<Record<string, string>> = {
  ".css": "text/css; charset=utf-8",
  ".html": "text/html; charset=utf-8",
  ".jpg": "image/jpeg",
  ".js": "text/javascript; charset=utf-8",
  ".json": "application/json",
  ".mp3": "audio/mpeg",
  ".ogg": "audio/ogg",
  ".png": "image/png",
  ".svg": "image/svg+xml",
  ".webp": "image/webp",
  ".woff2": "font/woff2",
};
/** How browsers may ask for a packed file, and how the build names it. The first is the smaller. */
const PACKED = [
  ["br", ".br"],
  ["gzip", ".gz"],
] as const;

/** Answers from the folder of the built page, if it can. */
export type ServeFile = (request: IncomingMessage, response: ServerResponse) => Promise<boolean>;

/** The agreements, and help. */
const SIGNED = /^\/license\/.+\.html$/;

/**
 * Serves the files that are in the folder now, and nothing else. Files below `assets/` have their content's hash in the
 * name, so browsers keep them for good.
 */
export function staticFiles(folder: string, operator: Operator = {}): ServeFile {
  const names = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => join(entry.parentPath, entry.name).slice(folder.length).replaceAll("\\", "/"));
  const known = new Set(names);
  const policy = contentPolicy(readFileSync(join(folder, "index.html"), "utf8"));
  /** What somebody has asked for. However many do so at once and read slowly, there is one of each file in memory. */
  const contents = new Map<string, Promise<Buffer>>();
  const contentOf = (name: string) => {
    const known = contents.get(name);
    if (known) return known;
    const content = readFile(join(folder, name)).then((file) =>
      SIGNED.test(name) ? Buffer.from(withOperator(file.toString(), operator)) : file,
    );
    contents.set(name, content);
    content.catch(() => contents.delete(name));
    return content;
  };

  return async (request, response) => {
    const path = request.url === "/" || request.url?.startsWith("/?") ? "/index.html" : pathOf(request.url);
    if (!known.has(path)) return false;
    const type = TYPES[extname(path)] ?? "application/octet-stream";
    const accepted = String(request.headers["accept-encoding"] ?? "");
    const packed =
      !SIGNED.test(path) &&
      PACKED.find(([name, ending]) => accepted.includes(name) && known.has(path + ending));
    const body = await contentOf(path + (packed ? packed[1] : ""));
    response.writeHead(200, {
      "Content-Type": type,
      "Content-Length": body.length,
      "Cache-Control": path.startsWith("/assets/") ? "public, max-age=31536000, immutable" : "no-cache",
      "X-Content-Type-Options": "nosniff",
      "Referrer-Policy": "same-origin",
      Vary: "Accept-Encoding",
      ...(packed && { "Content-Encoding": packed[0] }),
      ...(path.endsWith(".html") && { "Content-Security-Policy": policy }),
    });
    response.end(body);
    return true;
  };
}

function pathOf(url = ""): string {
  try {
    return decodeURIComponent(url.split("?")[0]!);
  } catch {
    return "";
  }
}

/**
 * What the page may load and run: its own files, pictures from secure places, and the styles written in it. Settings and
 * the remote configuration may name any game server.
 */
function contentPolicy(html: string): string {
  const styles = [...html.matchAll(/<style>([\s\S]*?)<\/style>/g)]
    .map(([, style = ""]) => createHash("sha256").update(style).digest("base64"))
    .map((hash) => `'sha256-${hash}'`);
  return [
    "default-src 'none'",
    "script-src 'self'",
    `style-src 'self' ${styles.join(" ")}`,
    "img-src 'self' https: data: blob:",
    "media-src 'self' https: data: blob:",
    "font-src 'self'",
    "connect-src 'self' https: ws: wss: data: blob:",
    "worker-src 'self' blob:",
    "manifest-src 'self'",
    "base-uri 'none'",
    "form-action 'none'",
    "frame-ancestors 'self'",
  ].join("; ");
}
