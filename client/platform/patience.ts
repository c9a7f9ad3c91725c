import { director } from "#engine";

/** Long enough to read a question and to answer it. */
const PATIENCE_SECONDS = 30;

/** No advert is longer. A host that hasn't told the end of one by then has forgotten it, and the next one may begin. */
export const LONGEST_ADVERT_MS = 5 * 60_000;

/**
 * What a host says to a question. `otherwise` stands for a refusal, and for an answer that doesn't come in time: hosts
 * forget questions, and nobody is to wait for ever. What they say after that goes unheard.
 */
export const answered = <T, Else>(
  asked: Promise<T>,
  otherwise: Else,
  seconds = PATIENCE_SECONDS,
): Promise<T | Else> =>
  new Promise((resolve) => {
    const end = director.clock.after(seconds * 1000, () => resolve(otherwise));
    const settle = (answer: T | Else) => {
      end.stop();
      resolve(answer);
    };
    asked.then(settle, () => settle(otherwise));
  });
