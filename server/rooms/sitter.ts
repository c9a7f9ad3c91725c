import type { SeatRecord } from "#protocol/bodies/rooms";
import type { Profile } from "../accounts/accounts";
import type { Seat } from "../game";
import type { Player } from "../player";
import { sum } from "./gold";

/** Friends see how far apart they sit: to 100 m. Where somebody lives is nobody's business. */
const PLACE_DIGITS = 3;

/** Somebody at a table: a player, or a bot. */
export class Sitter implements Seat {
  ready = false;
  auto = false;
  /** The clock has put the player on auto-play, and they have pressed nothing since. */
  absent = false;
  /** how often in this round the server had to play because the player took too long */
  lapses = 0;
  points = 0;
  /** A friend has come to a free chair in the middle of the match, and has had no cards yet. */
  isNew = false;
  /** when they were dealt their first cards, by the server's clock */
  begun: number | null = null;
  /** the gold that the running round has brought; it comes to the purse with the round's end */
  won = 0;

  constructor(
    public chair: number,
    readonly profile: Profile,
    /** null for a bot */
    readonly player: Player | null,
    private readonly forGold: boolean,
  ) {}

  get uid(): number {
    return this.profile.uid;
  }
  get name(): string {
    return this.profile.name;
  }
  get head(): string {
    return this.profile.head;
  }
  get bot(): boolean {
    return this.player === null;
  }
  get offline(): boolean {
    return this.player?.line === null;
  }
  /** The server plays and goes on for them until they are back. */
  get isAway(): boolean {
    return this.auto && (this.offline || this.absent);
  }
  get score(): number {
    return this.forGold ? this.profile.gold + this.won : this.points;
  }

  /** Points, or gold in a gold room. */
  gain(amount: number): void {
    if (this.forGold) this.won += amount;
    else this.points = sum(this.points, amount);
  }

  /** What the round has brought is kept: players have it in their accounts, bots here. */
  roundKept(gain: number): void {
    if (this.bot) {
      this.profile.gold += this.won;
      if (gain > 0) this.profile.win++;
      if (gain < 0) this.profile.lose++;
    }
    this.won = 0;
  }

  /** Strangers, who meet at the tables for gold, see nothing. */
  #shown(degrees = 0): number {
    return this.forGold ? 0 : Number(degrees.toFixed(PLACE_DIGITS));
  }

  /** The fields that every game's seat record has. */
  record(): Omit<SeatRecord, "master"> {
    const { uid, name, head, sex, win, lose } = this.profile;
    return {
      index: this.chair,
      uid,
      name,
      head,
      sex,
      score: this.score,
      // Some tables read the gold under a name of their own.
      gold_score: this.score,
      total_score: this.score,
      ready: Number(this.ready),
      out_line: Number(this.offline),
      outline_time: 0,
      // Players' addresses are nobody else's business; a table leaves an empty one out.
      ip: "",
      lon: this.#shown(this.player?.lon),
      lat: this.#shown(this.player?.lat),
      all_ju: win + lose,
      win_ju: win,
      skin: this.profile.skin ?? "",
      openid: "",
      isrobot: this.bot,
      is_new: this.isNew,
      tuoguan: this.auto,
      onEarphone: false,
      onMicrophone: false,
    };
  }
}
