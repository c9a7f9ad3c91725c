import { SDH_Color } from "./sdh-global";

/** Everything but the hand at the start of a round. Plays are listed by chair, chair 1 first. */
const newRound = () => ({
  mainColor: SDH_Color.SDH_MAIN_COLOR_VALUE as number,
  leader: -1,
  lead: [] as number[],
  plays: [] as number[][][],
  tip: [] as number[],
  bottom: [] as number[],
  buried: [] as number[],
});

/** The cards of the running round as the player knows them. */
export class SDH_GameCardData {
  private static instance?: SDH_GameCardData;

  /** The one that the views of the table share. */
  static getInstance(): SDH_GameCardData {
    SDH_GameCardData.instance ??= new SDH_GameCardData();
    return SDH_GameCardData.instance;
  }

  private round = newRound();
  /** The views hold on to this list and sort it in place: it is filled and emptied, never replaced. */
  private readonly hand: number[] = [];

  /** Forgets the round. */
  ClearCardData(): void {
    this.round = newRound();
    this.hand.length = 0;
  }

  /** The trump choice, a `SDH_Color`; until it is set only the permanent trumps are trumps. */
  getMainColor = () => this.round.mainColor;
  setMainColor = (colour: number) => (this.round.mainColor = colour);

  getMyHandCardData = () => this.hand;
  setMyAddHandCardData = (cards: readonly number[]) => this.hand.push(...cards);

  /** Takes out one card for each that is listed. */
  setDeleteMyHandCardData(cards: readonly number[]): void {
    for (const card of cards) {
      const at = this.hand.indexOf(card);
      if (at >= 0) this.hand.splice(at, 1);
    }
  }

  /** The chair that leads the running trick. */
  getTurnRound_TheFirstPlayer = () => this.round.leader;
  setTurnRound_TheFirstPlayer = (chair: number) => (this.round.leader = chair);

  /** The lead of the running trick, empty between tricks. */
  getPlayerFirstOutCardData = () => this.round.lead;
  setPlayerFirstOutCardData = (cards: readonly number[] | null) => (this.round.lead = [...(cards ?? [])]);

  /** Adds a play to those that the chair has made this round. */
  setAddPlayerOutCardData(chair: number, cards: readonly number[]): void {
    while (this.round.plays.length < chair) this.round.plays.push([]);
    this.round.plays[chair - 1]!.push([...cards]);
  }
  getPlayerOutCardDataTheEnd = (chair: number) => this.round.plays[chair - 1]?.at(-1) ?? [];
  getAllPlayerOutCardData = () => this.round.plays;

  /** The play that the server suggests. */
  getTipOutCardData = () => this.round.tip;
  setTipOutCardData = (cards: readonly number[] = []) => (this.round.tip = [...cards]);

  getBottomCardData = () => this.round.bottom;
  setBottomCardData = (cards: readonly number[] = []) => (this.round.bottom = [...cards]);

  /** What the banker has buried; only the banker knows. */
  getBuriedCardData = () => this.round.buried;
  setBuriedCardData = (cards: readonly number[] = []) => (this.round.buried = [...cards]);
}
