/**
 * Where the engine reports what went wrong. One broken component, callback or tween never stops the frame:
 * it is caught at the place where the engine calls it, told here, and the game goes on.
 */
export type ErrorReport = (what: string, error: unknown) => void;

const toConsole: ErrorReport = (what, error) => console.error(what, error);
let report = toConsole;

/** Replaces the report (tests listen here); without an argument the console is used again. */
export function onError(listener: ErrorReport = toConsole): void {
  report = listener;
}

/** Tells what went wrong, for failures that were caught elsewhere. */
export function reportError(what: string, error: unknown): void {
  report(what, error);
}

/** Calls `run`; a failure is reported with `what` (a function where the text costs something) and gives undefined. */
export function guarded<T>(what: string | (() => string), run: () => T): T | undefined {
  try {
    return run();
  } catch (error) {
    report(typeof what === "string" ? what : what(), error);
    return undefined;
  }
}
