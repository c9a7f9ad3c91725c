import type { Choice } from "../round/claims";
import type { ZipaiRound } from "../round/round";

export const chooseCard = (round: ZipaiRound, seat: number): number => round.choicesOf(seat)[0]!;

export const chooseCall = (_round: ZipaiRound, _seat: number): Choice => null;
