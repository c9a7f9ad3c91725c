import { join, resolve } from "node:path";
import { createServer, type ViteDevServer } from "vite";

const ROOT = resolve(import.meta.dirname, "..");

/** Serves the project's pages to a tool: beside a running `npm run dev`, and not disturbed by files that change meanwhile. */
export async function startDevServer(): Promise<{ server: ViteDevServer; address: string }> {
  const server = await createServer({
    root: ROOT,
    configFile: join(ROOT, "vite.config.ts"),
    cacheDir: join(ROOT, "node_modules/.vite-tools"),
    server: { port: 0, hmr: false, watch: null },
    logLevel: "error",
  });
  await server.listen();
  return { server, address: server.resolvedUrls!.local[0]! };
}
