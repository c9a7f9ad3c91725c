// Node 20 reads no TypeScript, so Vite loads the bench's own code.
import { runnerImport } from "vite";

const { module } = await runnerImport(new URL("./run.ts", import.meta.url).pathname);
await module.run();
