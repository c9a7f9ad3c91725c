/*
 * Runs findToldSecret on two variants of the high-card game that show cards to every seat, and
 * expects it to report the leaking field.
 */
import { expect, it } from "vitest";
import { HighCard, highCard } from "../../tests/high-card/server";
import type { ServerGame } from "../game";
import { findToldSecret } from "./secrets";

class OpenHands extends HighCard {
  override seat(chair: number) {
    // The second chair is the one who looks: everybody gets each hand as its holder sees it.
    return super.seat(chair, chair);
  }
}

class OpenCard extends HighCard {
  override more() {
    return { ...super.more(), first: this.seat(1, 1).hand_cards[0] };
  }
}

it.each([
  ["whole hands", OpenHands, "hand_cards"],
  ["a single card", OpenCard, "first"],
])("a game that shows everybody %s is found out", async (_, Game, field) => {
  const game: ServerGame = Object.create(highCard, {
    open: { value: (table: ConstructorParameters<typeof HighCard>[0]) => new Game(table) },
  });
  // What is found quotes the JSON with the card, hence the field's name; null would fail here.
  expect(await findToldSecret(game, highCard.subTypes[0]!, 100)).toContain(field);
});
