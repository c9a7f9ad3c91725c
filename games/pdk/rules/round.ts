import { afterMove, openTricks, type Tricks } from "../../shared/poker/rules/tricks";
import { type Random, shuffled } from "../../shared/random";
import { Kind, rankOf, readPlay } from "./plays";
import { FirstLead, type PdkRoom } from "./room";
import { beats, canPlay, isLastCardOpen, legalPlay, offersFor, stoppingOffersFor, type Turn } from "./turn";

/** A round as it stands. */
export interface Round extends Tricks {
  readonly room: PdkRoom;
  /** Cards that nobody got. */
  readonly rest: readonly number[];
  /** Whoever led the round. */
  readonly banker: number;
  /** The card that the first play must contain. */
  readonly must: number | undefined;
  /** How often each has played. Whoever never did is shut out at the end. */
  readonly plays: readonly number[];
  /** The bombs that nobody has beaten. */
  readonly bombs: readonly number[];
  /** The last one to act could have kept the next player's last card in, and did not. */
  readonly isCareless: boolean;
}

/** The lowest card that anybody holds, spades first: the three of spades, if it was dealt. */
function lowestOf(cards: readonly number[]): number {
  const rank = Math.min(...cards.map(rankOf));
  return Math.max(...cards.filter((card) => rankOf(card) === rank));
}

/** Deals a round. The first one of a match names no banker: the room's options find him. */
export function deal(
  room: PdkRoom,
  random: Random,
  banker?: number,
  cards: readonly number[] = shuffled(room.deck, random),
): Round {
  const { handSize, players, firstLead } = room;
  const hands = Array.from({ length: players }, (_, seat) =>
    cards.slice(seat * handSize, (seat + 1) * handSize),
  );
  const three = lowestOf(hands.flat());
  const holdsThree = firstLead === FirstLead.WITH_THREE || firstLead === FirstLead.HOLDS_THREE;
  const anybody = firstLead === FirstLead.RANDOM ? Math.floor(random() * players) : 0;
  const leader = banker ?? (holdsThree ? hands.findIndex((hand) => hand.includes(three)) : anybody);
  return {
    ...openTricks(hands, leader),
    room,
    rest: cards.slice(players * handSize),
    banker: leader,
    must: banker === undefined && firstLead === FirstLead.WITH_THREE ? three : undefined,
    plays: hands.map(() => 0),
    bombs: hands.map(() => 0),
    isCareless: false,
  };
}

/** Who leads the round after this one. */
export const nextBanker = ({ room, banker, seat }: Round): number =>
  room.leadGoesRound ? (banker + 1) % room.players : seat;

/** What the seat to act has before it. */
export const turnOf = ({ room, hands, seat, standing, must }: Round): Turn => ({
  hand: hands[seat]!,
  standing,
  room,
  must,
});

/** Whether the seat to act may pass: not as a leader, and where the room asks for it not while it can beat. */
export const mayPass = (round: Round): boolean =>
  round.standing.length > 0 && !(round.room.mustBeat && canPlay(turnOf(round)));

export const isBomb = (cards: readonly number[], room: PdkRoom) =>
  (readPlay(cards, room)?.kind ?? 0) >= Kind.BOMB;

/** The next player holds one card, and a single could let them go out. */
const mindsLastCard = ({ room, hands, seat, standing }: Round): boolean =>
  isLastCardOpen(room.players, hands[(seat + 1) % room.players]!.length, standing);

/** What a player does who thinks of nothing but the rules: passes where that's allowed, and pays for nobody else. */
export function plainMove(round: Round): readonly number[] {
  const isMinded = mindsLastCard(round);
  if (mayPass(round) && !(isMinded && canPlay(turnOf(round)))) return [];
  return (isMinded ? stoppingOffersFor : offersFor)(turnOf(round))[0]!.cards;
}

/**
 * 报单: the next player holds one card, and the seat passes on a single that it could beat, or plays a single that is
 * not its highest.
 */
export function holdsBack(round: Round, cards: readonly number[]): boolean {
  if (!mindsLastCard(round) || cards.length > 1) return false;
  const played = cards.length > 0 ? rankOf(cards[0]!) : 0;
  return offersFor(turnOf(round)).some(
    ({ kind, rank }) => played === 0 || (kind === Kind.SINGLE && rank > played),
  );
}

/** Whether the seat had anything that keeps the next player's last card in. */
function couldStop(round: Round): boolean {
  const { room, hands, seat } = round;
  const last = readPlay(hands[(seat + 1) % room.players]!, room)!;
  return offersFor(turnOf(round)).some((offer) => !beats(last, offer));
}

/** The round after the seat has played these cards, or passed with none; nothing when it may not. */
export function play(round: Round, cards: readonly number[]): Round | undefined {
  const { room, seat } = round;
  const passes = cards.length === 0;
  if (round.isOver || (passes ? !mayPass(round) : !legalPlay(cards, turnOf(round)))) return undefined;

  const count = (list: readonly number[], one: number) => list.map((n, i) => (i === one ? n + 1 : n));
  const after = afterMove(round, cards, { isOver: ({ length }) => length > 0 });
  const { won, isOver } = after;
  return {
    ...round,
    ...after,
    ...(!passes && { must: undefined, plays: count(round.plays, seat) }),
    bombs: won && isBomb(won.best, room) ? count(round.bombs, won.winner) : round.bombs,
    // Whoever goes out was let go by the one before.
    isCareless: isOver ? round.isCareless : holdsBack(round, cards) && couldStop(round),
  };
}
