import { without } from "../../cards";
import { CardGroupType, OperationType } from "../codes";
import { isSameCard, type ZipaiCardGroup } from "../groups";
import { byXi, findWaits, type Hu } from "../hu";
import { calls, makeCall, type OfferedCard, playable, type ZipaiCall, type ZipaiSeat } from "../seat";
import { type Choice, type Claim, inOrder, inQuestion, settle } from "./claims";
import type { Origin, RoundTerms } from "./terms";

/** A seat in the middle of a round. */
export interface PlayingSeat extends ZipaiSeat {
  readonly noChi: readonly number[];
  readonly noPeng: readonly number[];
  /** The cards that it has played or drawn and that nobody wanted. */
  readonly row: readonly number[];
  /** How often it has played a card. */
  readonly plays: number;
  /** 死手: it can't chi or peng any more. */
  readonly isDead: boolean;
}

/** The card in the middle, and the seat that has brought it. */
export interface Middle {
  readonly card: number;
  readonly by: number;
  readonly from: "dealt" | "drawn" | "played";
}

export interface Win {
  readonly seat: number;
  readonly card: number;
  readonly from: Origin;
  /** The seat that has brought the card. */
  readonly by: number;
  readonly hu: Hu;
  /** It is the first card that came after the deal, from the banker's hand or the deck. */
  readonly isFirst: boolean;
}

/** What a seat lays down before anybody plays, and the cards that it gets for it. */
export interface Opening {
  readonly seat: number;
  readonly made: readonly ZipaiCardGroup[];
  readonly spent: readonly number[];
  readonly drawn: readonly number[];
}

/** Is told what happens, at the moment at which it happens. */
export interface Witness {
  opened(openings: readonly Opening[]): void;
  drew(seat: number, card: number): void;
  /** `dies`: because of this card the seat can't chi or peng any more. */
  played(seat: number, card: number, dies: boolean): void;
  called(seat: number, call: ZipaiCall, made: readonly ZipaiCardGroup[], spent: readonly number[]): void;
  /** Nobody wanted the card. */
  letGo(seat: number, card: number): void;
}

const W = OperationType;
const WEI: readonly number[] = [CardGroupType.T_WEI, CardGroupType.T_CHOU_WEI];

/**
 * A round of a zipai game from the deal to its end. It goes on by itself up to the next choice: then a seat has to `play`
 * a card, or the seats in `offers` to `answer` whether they want the one in the middle. Seats count from 0.
 */
export class ZipaiRound {
  readonly seats: PlayingSeat[];
  /** The banker's extra card, which everybody sees. */
  readonly hostCard: number;
  /** The seat that gets no cards, if one rests. */
  readonly resting: number | null;
  middle: Middle | null = null;
  /** The seat that has to play a card. */
  player: number | null = null;
  win: Win | null = null;
  isOver = false;
  readonly #deck: number[];
  #drawn = 0;
  #claims: readonly Claim[] = [];
  #choices = new Map<number, Choice>();

  constructor(
    readonly terms: RoundTerms,
    deck: readonly number[],
    readonly banker: number,
    private readonly witness: Witness,
  ) {
    const { players, handSize, rests, leftOut = 0 } = terms;
    this.#deck = deck.slice(0, deck.length - leftOut);
    this.resting = rests ? (banker + players - 1) % players : null;
    this.seats = Array.from({ length: players }, (_, seat) => ({
      hand: seat === this.resting ? [] : this.#deck.splice(0, handSize),
      ...{ melds: [], noChi: [], noPeng: [], row: [], plays: 0, isDead: false },
    }));
    this.hostCard = this.#deck.shift()!;
    this.#change(banker, { hand: [...this.seats[banker]!.hand, this.hostCard] });
  }

  /** How many cards can still be drawn. */
  get left(): number {
    return this.#deck.length;
  }
  /** The cards that are still to be drawn. Nobody may see them before the end. */
  get deck(): readonly number[] {
    return this.#deck;
  }

  /** What the seats are asked that haven't answered yet, each with all that it may choose. */
  get offers(): ReadonlyMap<number, readonly ZipaiCall[]> {
    const offers = new Map<number, ZipaiCall[]>();
    for (const { seat, call } of inQuestion(this.#claims))
      if (!this.#choices.has(seat)) offers.set(seat, [...(offers.get(seat) ?? []), call]);
    return offers;
  }

  // --- moves ---

  /** Begins: four equal cards are laid down, and the banker plays, if the dealt cards haven't won. */
  start(): void {
    const openings = this.#inTurn(this.banker).map((seat) => this.#open(seat));
    const made = openings.filter((opening) => opening.made.length > 0);
    if (made.length) this.witness.opened(made);
    this.#offer({ card: this.hostCard, by: this.banker, from: "dealt" });
  }

  /** Plays a card from the hand; false when the seat may not. */
  play(seat: number, card: number): boolean {
    if (seat !== this.player || !this.choicesOf(seat).includes(card)) return false;
    const { hand, noChi, plays, isDead } = this.seats[seat]!;
    const dies = this.punishedOf(seat).includes(card);
    this.#change(seat, {
      hand: without(hand, [card])!,
      ...{ noChi: [...noChi, card], plays: plays + 1, isDead: isDead || dies },
    });
    this.player = null;
    this.witness.played(seat, card, dies);
    this.#offer({ card, by: seat, from: "played" });
    return true;
  }

  /** Takes a seat's answer to its offer; false when it wasn't offered that. */
  answer(seat: number, choice: Choice): boolean {
    const offer = this.offers.get(seat);
    const call = offer?.find(({ action_id }) => action_id === choice?.action);
    if (!offer || (choice && !call)) return false;
    if (call && call.action_id !== W.WIK_HU && !makeCall(this.seats[seat]!, call, choice!.path)) return false;
    this.#choices.set(seat, choice);
    if (call?.action_id !== W.WIK_PENG && offer.some(({ action_id }) => action_id === W.WIK_PENG))
      this.#change(seat, { noPeng: [...this.seats[seat]!.noPeng, this.middle!.card] });
    this.#settle();
    return true;
  }

  /** The cards that the seat may play now. */
  choicesOf(seat: number): number[] {
    const held = this.seats[seat]!;
    const cards = playable(held.hand, this.terms.rules);
    if (!this.terms.keepsOpenCards) return cards;
    const free = cards.filter(
      (card) =>
        !this.othersWei(seat).includes(card) ||
        Object.keys(findWaits({ ...held, hand: without(held.hand, [card])! }, byXi(this.terms.rules))).length > 0,
    );
    return free.length ? free : cards;
  }

  /** The cards that other seats have as a wei: they would take a fourth one. */
  othersWei(seat: number): number[] {
    return this.seats.flatMap(({ melds }, other) =>
      other === seat ? [] : melds.filter(({ typ }) => WEI.includes(typ)).map(({ cards }) => cards[0]!),
    );
  }

  /** The cards after which the seat can't chi or peng any more. Who has no others to play is forgiven. */
  punishedOf(seat: number): number[] {
    if (!this.terms.punishesOpenCards || this.seats[seat]!.isDead) return [];
    const open = this.othersWei(seat);
    const cards = this.choicesOf(seat);
    const punished = cards.filter((card) => open.includes(card));
    return punished.length < cards.length ? punished : [];
  }

  // --- what follows from them ---

  #open(seat: number): Opening {
    const made: ZipaiCardGroup[] = [];
    const spent: number[] = [];
    const drawn: number[] = [];
    for (;;) {
      const held = this.seats[seat]!;
      const [call] = this.terms.rules.keepsTriples ? calls(held, this.terms.rules) : [];
      const called = call && makeCall(held, call);
      if (called) {
        this.#change(seat, called.seat);
        made.push(...called.made);
        spent.push(...called.spent);
        continue;
      }
      const missing = Number(seat === this.banker) - this.#surplus(seat);
      if (missing === 0) return { seat, made, spent, drawn };
      const cards = this.#deck.splice(0, (missing + 3) % 3);
      this.#change(seat, { hand: [...held.hand, ...cards] });
      drawn.push(...cards);
    }
  }

  /**
   * The cards that the hand holds beyond one that waits, by threes: 0 or 1, and 2 when one is missing. A hand with a
   * group of four ends with a pair.
   */
  #surplus(seat: number): number {
    const { hand, melds } = this.seats[seat]!;
    const hasFour = melds.some(({ cards }) => cards.length === 4);
    return (hand.length + 3 - (hasFour ? 1 : this.terms.handSize % 3)) % 3;
  }

  #draw(seat: number): void {
    const card = this.#deck.shift();
    if (card === undefined) {
      this.middle = null;
      this.isOver = true;
      return;
    }
    this.#drawn++;
    this.witness.drew(seat, card);
    this.#offer({ card, by: seat, from: "drawn" });
  }

  #offer(middle: Middle): void {
    this.middle = middle;
    this.#choices = new Map();
    const { players } = this.terms;
    const claims = this.#inTurn(middle.by).flatMap((seat) => this.#claimsOf(seat, middle));
    this.#claims = inOrder(claims, (seat) => (seat - middle.by + players) % players);
    this.#settle();
  }

  /** The card as the seat sees it; nothing for the cards that it was dealt. */
  #seenBy(seat: number, { card, by, from }: Middle): OfferedCard | undefined {
    if (from === "dealt") return seat === by ? undefined : { card, from: "turned" };
    const seen = from === "drawn" && seat !== by ? "turned" : from;
    return { card, from: seen, next: seat === this.next(by) };
  }

  #claimsOf(seat: number, middle: Middle): Claim[] {
    const { terms } = this;
    const { card, by, from } = middle;
    if (from === "played" && seat === by) return [];
    const held = this.seats[seat]!;
    const seen = this.#seenBy(seat, middle);
    const claims: Claim[] = [];
    const mayWin = from !== "dealt" || seat === by || terms.sharesHostCard;
    if (mayWin && terms.hu(held, seen)) {
      const call = { action_id: W.WIK_HU, relevant_card: card };
      claims.push({ seat, call, isForced: terms.mustWin?.(seen?.from ?? "dealt") ?? false });
    }
    if (from === "dealt") return claims;
    const usual = calls(held, terms.rules, seen);
    const found = terms.calls?.(usual, held, seen!) ?? usual;
    for (const call of found) {
      const isChoice = call.action_id === W.WIK_PENG || call.action_id === W.WIK_CHI;
      if (!isChoice || !held.isDead)
        claims.push({ seat, call, isForced: !isChoice && terms.rules.keepsTriples });
    }
    return claims;
  }

  #settle(): void {
    const claim = settle(this.#claims, this.#choices);
    if (claim === undefined) return;
    const path = claim ? (this.#choices.get(claim.seat)?.path ?? []) : [];
    const middle = this.middle!;
    this.#claims = [];
    if (!claim) this.#letGo(middle);
    else if (claim.call.action_id === W.WIK_HU) this.#end(claim.seat, middle);
    else this.#call(claim, path);
  }

  #letGo({ card, by, from }: Middle): void {
    this.middle = null;
    if (from === "dealt") {
      this.#turnOf(by);
      return;
    }
    this.#change(by, { row: [...this.seats[by]!.row, card] });
    // Whoever could have eaten it can't later.
    for (const seat of [by, this.next(by)])
      this.#change(seat, { noChi: [...this.seats[seat]!.noChi, card] });
    this.witness.letGo(by, card);
    this.#draw(this.next(by));
  }

  #call({ seat, call }: Claim, path: readonly number[]): void {
    const called = makeCall(this.seats[seat]!, call, path)!;
    this.#change(seat, called.seat);
    this.middle = null;
    this.witness.called(seat, call, called.made, called.spent);
    // After a second group of four there is no card to spare.
    if (this.#surplus(seat) === 1) this.#turnOf(seat);
    else this.#draw(this.next(seat));
  }

  /** The seat plays a card, if all that it holds aren't threes. */
  #turnOf(seat: number): void {
    if (this.choicesOf(seat).length) this.player = seat;
    else this.#draw(this.next(seat));
  }

  #end(seat: number, middle: Middle): void {
    const seen = this.#seenBy(seat, middle);
    const hu = this.terms.hu(this.seats[seat]!, seen)!;
    const isFirst = this.#drawn <= 1 && this.seats.every(({ plays }, i) => plays <= Number(i === this.banker));
    this.win = { seat, card: middle.card, by: middle.by, from: seen?.from ?? "dealt", hu, isFirst };
    this.isOver = true;
  }

  // --- seats ---

  next(seat: number): number {
    const next = (seat + 1) % this.terms.players;
    return next === this.resting ? this.next(next) : next;
  }

  /** The seats that play, from this one on. */
  #inTurn(first: number): number[] {
    const { players } = this.terms;
    const order = Array.from({ length: players }, (_, i) => (first + i) % players);
    return order.filter((seat) => seat !== this.resting);
  }

  #change(seat: number, change: Partial<PlayingSeat>): void {
    this.seats[seat] = { ...this.seats[seat]!, ...change };
  }
}

/** The groups of three and four equal cards that lie open. */
export const equalGroups = ({ melds }: ZipaiSeat): number => melds.filter(isSameCard).length;
