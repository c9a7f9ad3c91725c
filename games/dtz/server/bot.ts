import type { Turn } from "../../shared/poker/rules/turn";
import type { PlayOptions } from "../rules/plays";
import { dtzRules } from "../rules/turn";

/** What a bot plays; no cards when it passes. */
export const chooseCards = (turn: Turn<PlayOptions>): readonly number[] =>
  dtzRules.offersFor(turn)[0]?.cards ?? [];
