import type { Move, Seat, Table } from "#server/game";
import { Refusal, whole } from "#server/read";
import type { TeamMessages, TeamRecord } from "../teams";

const PLACES = [1, 2, 3, 4] as const;

/** Before the first round, four players choose where they sit, and so with whom they play. */
export class TeamChoice {
  /** The places that players have chosen, by their numbers: chairs change when the choice is over. */
  readonly #memory: { places: Readonly<Record<number, number>> };

  constructor(
    private readonly table: Table,
    private readonly messages: TeamMessages,
  ) {
    this.#memory = table.memory({ places: {} });
  }

  /** For the game's `between`. */
  get moves(): Readonly<Record<string, Move>> {
    return {
      [this.messages.choose]: (chair, { selectIndex }) => this.#choose(chair, selectIndex),
      [this.messages.ask]: (chair) => this.table.tellOne(chair, this.messages.asked, this.record),
    };
  }

  get record(): TeamRecord {
    const seats = this.table.seats();
    const placeOn = (chair: number) => {
      const seat = seats.find((one) => one.chair === chair);
      return (seat && this.#memory.places[seat.uid]) ?? -1;
    };
    const chosen = PLACES.map(placeOn);
    return {
      choose_success_user: chosen,
      choose_group: PLACES.map((place) => chosen.indexOf(place) + 1 || -1),
    };
  }

  /** Whoever is ready without having chosen gets a place that is free. Bots leave the choice to the players. */
  readied(chair: number): void {
    if (this.table.round > 0) return;
    if (!this.table.seat(chair).bot) this.#takeAny(chair);
    this.#seatBots();
  }

  /** Everybody sits down where they have chosen. To be called before the first deal. */
  settle(): void {
    const { choose_group } = this.record;
    const update_user_info = this.table.reseat(choose_group);
    this.table.tellEach(this.messages.settled, (me_new_chair_id) => ({ me_new_chair_id, update_user_info }));
  }

  #choose(chair: number, wish: unknown): void {
    const place = whole(wish, PLACES[0], PLACES.length);
    const holder = this.record.choose_group[place - 1]!;
    if (this.table.round > 0 || (holder > 0 && holder !== chair)) throw new Refusal("这个位置已经有人了");
    this.#take(chair, place);
    this.#seatBots();
    // Whoever has chosen may be gone before their table hears of it.
    this.table.ready(chair);
  }

  /** When all players have chosen, the bots take what is left. */
  #seatBots(): void {
    const seats = this.table.seats();
    const hasChosen = ({ chair }: Seat) => this.record.choose_success_user[chair - 1]! > 0;
    if (seats.every((seat) => seat.bot || hasChosen(seat)))
      for (const { chair, bot } of seats) if (bot) this.#takeAny(chair);
  }

  /** A place for who has none: their own, if nobody has taken it. */
  #takeAny(chair: number): void {
    const { choose_success_user, choose_group } = this.record;
    if (choose_success_user[chair - 1]! > 0) return;
    const free = PLACES.filter((place) => choose_group[place - 1]! < 0);
    this.#take(chair, free.find((place) => place === chair) ?? free[0]!);
  }

  #take(chair: number, place: number): void {
    // Somebody may have chosen it who has left since.
    const others = Object.entries(this.#memory.places).filter(([, taken]) => taken !== place);
    this.#memory.places = { ...Object.fromEntries(others), [this.table.seat(chair).uid]: place };
    this.table.tell(this.messages.chosen, this.record);
  }
}
