import type { Random } from "#games/shared/random";
import { HEADS, headAddress } from "#protocol/heads";
import type { Profile } from "../accounts/accounts";
import { NICKNAMES } from "../accounts/names";
import type { GoldLevel } from "./gold";

/** Below every player's number. */
const FIRST_UID = 50_000;
/** How much gold a bot brings to a level without an upper bound. */
const RICH = 4;

const headOf = (index: number): string => headAddress(index % HEADS);

/** A bot for a table where nobody of the `company` is the same, looks the same, or is called the same. */
export function botProfile(company: readonly Profile[], { min, max }: GoldLevel, random: Random): Profile {
  const isNew = (index: number) =>
    company.every(
      ({ uid, head, name }) =>
        uid !== FIRST_UID + index && head !== headOf(index) && name !== NICKNAMES[index],
    );
  const free = [...NICKNAMES.keys()].filter(isNew);
  const index = free[Math.floor(random() * free.length)]!;
  const most = max > 0 ? max : min * RICH;
  const win = Math.floor(random() * 400);
  return {
    uid: FIRST_UID + index,
    name: NICKNAMES[index]!,
    head: headOf(index),
    sex: 1 + (index % 2),
    gold: Math.floor(min + (0.3 + 0.6 * random()) * (most - min)),
    win,
    lose: Math.floor(win * (0.8 + 0.6 * random())),
  };
}
