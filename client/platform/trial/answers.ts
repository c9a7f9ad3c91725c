import { director, wait } from "#engine";

/** What a stand-in for a host says to a question. */
export type Answer = "granted" | "refused" | "late" | "twice" | "never";

/** Whoever plays the host: a test, or the player themselves. `question` is what the host would ask them. */
export type Ask = (question: string) => Answer | Promise<Answer>;

/** Later than anybody waits. */
const LATE_MS = 60_000;

/** Does what was asked for if it is granted: in time, late, or twice. Fails if it is refused. */
export async function grant<T>(ask: Ask, question: string, give: () => T | Promise<T>): Promise<T> {
  const answer = await ask(question);
  if (answer === "refused") throw new Error("refused");
  if (answer === "never") return new Promise<never>(() => {});
  if (answer === "late") await wait(director.clock, LATE_MS);
  if (answer === "twice") await give();
  return give();
}
