import { optionTableOf } from "#games/option-tables";
import { isChosen } from "#games/shared/options/choosing";
import { Hand } from "#games/shared/options/testing/hand";
import { type Random, seeded } from "#games/shared/random";
import type { Body } from "#protocol/codec";
import { gameOf, type MainIDGame } from "#protocol/const";

/** So often somebody changes what a new room has. */
const CHOICES = 6;
/** Some choices can be seen only beside others: so many rooms are tried for them. */
const TRIES = 200;

const tableOf = (mainType: MainIDGame, subType: number) => optionTableOf(gameOf(mainType, subType)?.subID);

function press(hand: Hand, random: Random): void {
  for (let i = 0; i < CHOICES; i++) hand.pressed(hand.choices[Math.floor(random() * hand.choices.length)]!);
}

/** The request for a room with what a dialog has now. */
function requestOf(subType: number, rounds: number, hand?: Hand): Body {
  const { params = "{}", ...fields } = hand?.fields ?? {};
  const identity = { sub_type: subType, mj_type: subType };
  return { ...identity, ...fields, params: JSON.stringify({ ...JSON.parse(params), total_ju: rounds }) };
}

/** A request for a room, with whatever somebody may choose in its dialog. */
export function wish(mainType: MainIDGame, subType: number, rounds: number, random: Random): Body {
  const table = tableOf(mainType, subType);
  const hand = table && new Hand(table);
  if (hand) press(hand, random);
  return requestOf(subType, rounds, hand);
}

/** Requests for a few rooms that have all between them: every box ticked, and every mark set. */
export function allWishes(mainType: MainIDGame, subType: number, rounds: number): Body[] {
  const table = tableOf(mainType, subType);
  if (!table) return [];
  const random = seeded(subType);
  const wishes: Body[] = [];
  const left = new Set(table.rows.flatMap(({ choices }) => choices));
  for (let i = 0; i < TRIES && left.size; i++) {
    const hand = new Hand(table);
    if (i) press(hand, random);
    // What the last choices have brought to light can be pressed too.
    for (const choice of left)
      if (hand.choices.includes(choice) && !isChosen(choice, hand.options)) hand.pressed(choice);
    const chosen = hand.choices.filter((choice) => isChosen(choice, hand.options));
    if (!chosen.some((choice) => left.has(choice))) continue;
    for (const choice of chosen) left.delete(choice);
    wishes.push(requestOf(subType, rounds, hand));
  }
  return wishes;
}
