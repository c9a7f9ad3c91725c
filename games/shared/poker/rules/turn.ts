/** A set of cards read as a pattern. Each game has its own kinds, and orders them as it likes. */
export interface Play {
  kind: number;
  /** In display order: the deciding cards first, then those that they take along. */
  cards: readonly number[];
}

/** What a player to act has before them. */
export interface Turn<Room> {
  hand: readonly number[];
  /** The play to beat; empty for a player who leads. */
  standing: readonly number[];
  /** What the room's options change about the plays. */
  room: Room;
  /** A card that the play must contain. */
  must?: number | undefined;
}

/**
 * What a game says of its plays. The server judges by it, bots and hints choose by it, and the table tells the player in
 * the same words why something can't be played. Functions, not methods: with those the compiler would let a table play by
 * the rules of another room.
 */
export interface PlayRules<Room, P extends Play = Play> {
  /** The cards as the game holds them in a hand. */
  readonly order: (cards: readonly number[]) => readonly number[];
  /** A play that lies on the table. Nothing when the cards form none. */
  readonly readPlay: (cards: readonly number[], room: Room) => P | undefined;
  /** The play that `cards` make in this turn, or the reason why they can't be played, in the words that players read. */
  readonly judge: (cards: readonly number[], turn: Turn<Room>) => P | string;
  /** What can be played, the best offer first; empty exactly when nothing can. */
  readonly offersFor: (turn: Turn<Room>) => readonly P[];
  /**
   * What a player means who has picked these cards, and `raised` some of them with the last touch; empty where they are to
   * stay as they are.
   */
  readonly playWithin?: (
    picked: readonly number[],
    turn: Turn<Room>,
    raised: readonly number[],
  ) => readonly number[];
}
