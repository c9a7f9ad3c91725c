import type { Reporter } from "vitest/node";

/** A bench that throws would only be missing among the times: the run fails, and names it. */
export const brokenBench: Reporter = {
  onTestRunEnd(modules) {
    for (const module of modules)
      for (const bench of module.children.allTests()) {
        if (["passed", "skipped"].includes(bench.result().state)) continue;
        console.error(`"${bench.fullName}" throws: ${module.relativeModuleId}`);
        process.exitCode = 1;
      }
  },
};
