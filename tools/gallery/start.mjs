// Node 20 reads no TypeScript, so Vite loads the gallery's own code.
import { runnerImport } from "vite";

const { module } = await runnerImport(new URL("./run.ts", import.meta.url).pathname);
process.exitCode = await module.run(process.argv.slice(2));
