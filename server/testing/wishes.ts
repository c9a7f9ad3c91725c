import { optionTableOf } from "#games/option-tables";
import { Hand } from "#games/shared/options/testing/hand";
import type { Random } from "#games/shared/random";
import type { Body } from "#protocol/codec";
import { gameOf, type MainIDGame } from "#protocol/const";

/** So often somebody changes what a new room has. */
const CHOICES = 6;

/** A request for a room, with whatever somebody may choose in its dialog. Not all of that can be played yet. */
export function wish(mainType: MainIDGame, subType: number, rounds: number, random: Random): Body {
  const options = optionTableOf(gameOf(mainType, subType)?.subID);
  const hand = options && new Hand(options);
  for (let i = 0; hand && i < CHOICES; i++)
    hand.pressed(hand.choices[Math.floor(random() * hand.choices.length)]!);
  const { params = "{}", ...fields } = hand?.fields ?? {};
  const identity = { sub_type: subType, mj_type: subType };
  return { ...identity, ...fields, params: JSON.stringify({ ...JSON.parse(params), total_ju: rounds }) };
}
