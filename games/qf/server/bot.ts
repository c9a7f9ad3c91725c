import type { QfRound } from "../rules/round";
import { offersFor } from "../rules/turn";

/** What a bot plays; no cards when it passes. */
export const chooseCards = ({ hands, seat, standing }: QfRound): readonly number[] =>
  offersFor({ hand: hands[seat]!, standing })[0]?.cards ?? [];
