import type { Reporter } from "vitest/node";

/** A filter that finds no test is misspelt: the run fails, and says so. */
export const nothingFound: Reporter = {
  onTestRunEnd(modules, errors) {
    const tests = modules.flatMap((module) => [...module.children.allTests()]);
    if (errors.length || modules.some((module) => !module.ok()) || !tests.length) return;
    if (tests.some((test) => test.result().state !== "skipped")) return;
    console.error("No test has such a name. `npx vitest list` shows them all.");
    process.exitCode = 1;
  },
};
