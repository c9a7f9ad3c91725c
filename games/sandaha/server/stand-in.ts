import { NetId } from "#protocol/const";
import type { Answer } from "#server/game";
import { NO_SUIT } from "../messages";
import { orderOf } from "../rules/order";
import { sdhRoom } from "../rules/room";
import { type Round, trickNumber } from "../rules/round";
import { choosePlay } from "./bot";

/** What a player sees who has to play cards. */
export interface Turn {
  /** Of the others' cards only the number is known. */
  readonly round: Omit<Round, "order">;
  readonly trump: number;
  /** by the player */
  readonly buried: readonly number[];
  readonly room: Parameters<typeof sdhRoom>;
}

export const answerWith = (round: Pick<Round, "tricks">, OutCardData: readonly number[]): Answer => [
  NetId.C2S_SDH_OUT_CARD,
  { OutCardData, round_num: trickNumber(round), shou_color: NO_SUIT },
];

/** What a bot plays, or the server for a player who is away. */
export function bestAnswer({ round, trump, buried, room }: Turn): Answer {
  const order = orderOf(sdhRoom(...room), trump);
  return answerWith(round, choosePlay({ ...round, order }, buried));
}
