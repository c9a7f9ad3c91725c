/*
 * Checks that the voice key chosen for a play exists among the keys of `pokerVoices`.
 */
import { expect, it } from "vitest";
import { cardsOf, plainRules } from "#games/pdk/rules/fixtures";
import { readPlay } from "#games/pdk/rules/plays";
import { PdkCalls } from "#games/pdk/table/calls";
import { pokerVoices } from "./voices";

class Heard extends PdkCalls {
  voiceOf(cards: string): string {
    return this.callOf(readPlay(cardsOf(cards), plainRules)!).voice;
  }
}

it("has words for every play of Paodekuai that is called by its cards", () => {
  const voices = Object.keys(pokerVoices("man"));
  const ranks = "3456789TJQKA";
  // At least five cards in a row: from "3" the first run is "34567", the last reaches the ace.
  const runs = [...ranks].flatMap((_, from) =>
    [...ranks].flatMap((_, to) => (to - from < 4 ? [] : [ranks.slice(from, to + 1)])),
  );
  const bombs = [...ranks].map((rank) => rank.repeat(4));
  // Keeps the plays without words, so a failure lists their cards.
  const silent = [...runs, ...bombs, ..."2A3"].filter(
    (cards) => !voices.includes(new Heard().voiceOf(cards)),
  );
  expect(silent).toEqual([]);
});
