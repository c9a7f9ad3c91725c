import { redact } from "#protocol/redact";

/** One line of the server's log. Passwords and other secrets in the details are hidden. */
export function log(what: string, ...details: unknown[]): void {
  console.info(what, ...details.map(redact));
}

export function logError(what: string, error: unknown, ...details: unknown[]): void {
  console.error(what, ...[error, ...details].map(redact));
}

/** For what is no reason to stop: when it fails, as it does with a full disk, the log tells it and all else goes on. */
export function tryTo(doIt: string, run: () => void): void {
  try {
    run();
  } catch (error) {
    logError(`Can't ${doIt}`, error);
  }
}
