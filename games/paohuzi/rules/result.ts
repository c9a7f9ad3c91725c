/** What a round brings to everybody. */
import { numberOf } from "../../shared/zipai/cards";
import { dahuType } from "../../shared/zipai/codes";
import type { ZipaiRound } from "../../shared/zipai/round/round";
import { type WonHand, wonHand } from "./names";
import type { PaohuziRoom } from "./room";
import { type HandScore, Part, scoreOf } from "./scoring";

/** What earlier rounds and bets have to do with it. */
export interface Before {
  /** How many rounds in a row nobody has won. */
  readonly drawn: number;
  /** The seat that has won the last round. */
  readonly winner: number | null;
  /** 飘: what each seat has bet on the round. */
  readonly piao: readonly number[];
}

export interface RoundResult {
  /** By seat; they add up to nothing. */
  readonly points: readonly number[];
  /** Nothing of what follows is there when nobody has won. */
  readonly hand?: WonHand;
  readonly score?: HandScore;
  /** The hu-xi that it adds to everybody's count, by seat. */
  readonly xi?: readonly number[];
  /** The seat that has played the winning card from its hand, and pays for everybody. */
  readonly discarder?: number | undefined;
  /** 爬坡: the winner has won the last round too. */
  readonly climbs?: boolean;
  /** 醒: the card that counts, and how many of its number the winner has. */
  readonly xing?: { readonly card: number; readonly value: number } | undefined;
}

/** 翻醒 turns up the next card of the deck, 随醒 takes the winning one; each card of its number brings a tun. */
function xingOf({ deck }: ZipaiRound, hand: WonHand, kind = 0): RoundResult["xing"] {
  const card = kind === 1 ? deck[0] : kind === 2 ? hand.card : undefined;
  if (card === undefined) return undefined;
  return { card, value: hand.cards.filter((other) => numberOf(other) === numberOf(card)).length };
}

const drawnTimes = ({ drawnFan }: PaohuziRoom, drawn: number): number =>
  !drawnFan || drawn === 0 ? 1 : drawnFan === "once" ? 2 : 2 ** drawn;

/** What the banker pays to who rests when nobody has won. */
const DRAWN_POINTS = 10;

/** Everybody settles the difference with everybody else. */
const differences = (counts: readonly number[]): number[] => {
  const sum = counts.reduce((total, count) => total + count, 0);
  return counts.map((count) => count * counts.length - sum);
};

export function resultOf(room: PaohuziRoom, round: ZipaiRound, before: Before): RoundResult {
  const { banker, resting } = round;
  const points = round.seats.map(() => 0);
  const partner = room.restingShares ? resting : null;
  if (!round.win) {
    if (partner === null) return { points };
    return {
      points: points.map((_, seat) => (seat === banker ? -1 : seat === partner ? 1 : 0) * DRAWN_POINTS),
    };
  }

  const hand = wonHand(round);
  const { seat: winner, by, from } = round.win;
  const xing = xingOf(round, hand, room.xing);
  const climbs = !!room.climbs && before.winner === winner;
  const drawn = drawnTimes(room, before.drawn);
  const times = drawn * (climbs ? 2 : 1);
  const hands = scoreOf(hand, room.scoring, { times, tun: xing?.value ?? 0 });
  const hu_type = room.drawnFan === "each" ? dahuType.HUANG_SHANG_HUANG : dahuType.hu_huangfan;
  const after = drawn > 1 ? [{ hu_type, p_typ: Part.FAN, value: drawn }] : [];
  const score = { ...hands, names: [...hands.names, ...after] };
  const worth = room.scoring.tun ? hand.xi : score.points;
  const xi = points.map((_, seat) => (seat === winner ? worth : seat === partner ? Math.ceil(worth / 2) : 0));
  if (partner !== null) return { points: differences(xi), hand, score, xi };
  const discarder = room.winsPlayed && from === "played" ? by : undefined;
  const factor = discarder !== undefined && room.doublesPlayed ? 2 : 1;
  for (const seat of round.seats.keys()) {
    if (seat === winner || seat === resting) continue;
    const owed = score.points * factor + (before.piao[winner] ?? 0) + (before.piao[seat] ?? 0);
    points[discarder ?? seat]! -= owed;
    points[winner]! += owed;
  }
  return { points, hand, score, xi, discarder, climbs, xing };
}
