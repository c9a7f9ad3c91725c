/** The skins in use, as prop numbers; 0 is the default. */
export interface Skins {
  /** the lobby's background */
  bg: number;
  /** the tables' clock */
  clock: number;
  /** the tables' background */
  cloth: number;
  /** the frame around the head */
  headk: number;
}
